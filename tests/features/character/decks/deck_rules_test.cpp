#include "app/save_data/save_data.h"
#include "deck_fixture.h"
#include "features/character/decks/rules/deck_badge.h"
#include "features/character/decks/rules/deck_helper.h"
#include "pmaster/equipment.pb.h"

namespace character {
namespace {

using DeckRules = DeckFixture;
using testing::ElementsAre;

TEST_F(DeckRules, SubSlotsHaveTheirOwnFields) {
  puser::JobDeck record;
  uint64_t lastId = 0;
  ForEachSubSlot(
      [&](int line, DeckCategory category, int slot) { DeckField::Sub(line, category, slot).Set(record, ++lastId); });
  const SubDeck deck(record, [](uint64_t id) -> items::EquipmentPtr {
    const auto user = std::make_shared<puser::Equipment>();
    user->set_id(id);
    return std::make_shared<items::LightweightEquipment>(pmaster::Equipment::default_instance(), user);
  });

  puser::JobDeck written;
  EXPECT_EQ(app::SubEquipmentIds(deck.FillProto(written)).size(), 252u);
  EXPECT_FALSE(app::IsChangedAny(record, written));
  EXPECT_EQ(written.line1_sub2_rear(), 23u);
}

TEST_F(DeckRules, SubSlotsOpenByJobLevel) {
  const SubDeckSlot slots(1, 20);
  std::vector<std::optional<uint32_t>> levels;
  for (int slot = 0; slot < 5; ++slot)
    levels.push_back(slots.GetSlotLine(0).GetUnlockLevel(proto::EquipmentGroupCategory::Weapon, slot));
  EXPECT_THAT(levels, ElementsAre(5, 10, 20, std::nullopt, 40));
  EXPECT_TRUE(slots.HasUnread(19));
  EXPECT_FALSE(slots.HasUnread(20));
  EXPECT_FALSE(SubDeckSlot(1, 4).IsUnlocked());
}

TEST_F(DeckRules, DecksAreNumberedAcrossGroups) {
  struct {
    uint32_t deck, group, inGroup, previous, next;
  } cases[] = {{1, 1, 1, 8, 2}, {8, 1, 8, 7, 1}, {9, 2, 1, 16, 10}, {16, 2, 8, 15, 9}};
  for (const auto& c : cases) {
    EXPECT_EQ(std::tuple(DeckHelper::GetGroupIndex(c.deck), DeckHelper::GetDeckIndexInGroup(c.deck),
                         DeckHelper::GetNeighbour(c.deck, -1), DeckHelper::GetNeighbour(c.deck, 1)),
              std::tuple(c.group, c.inGroup, c.previous, c.next));
  }
}

TEST_F(DeckRules, CurrentDeckIsReportedOnlyWhenItChanges) {
  const auto& seen = Collect(Decks().ObserveJobDeckChanged());
  SetDeck("line1_main_front: 11");
  support::Merge(support::AddOwned("job_deck", 2, "job_id: 1 idx: 2 line1_main_front: 13"));
  ASSERT_EQ(seen.size(), 2u);
  EXPECT_EQ(std::tuple(seen[0]->idx(), seen[0]->job_id(), seen[0]->id()), std::tuple(1, 1, 0));
}

TEST_F(DeckRules, BadgeStaysUntilBothDecksWereSeen) {
  LoadSaveData(7);
  SetJobLevel(12);
  auto& badge = DeckBadge::Instance();
  const auto& shown = Collect(badge.ObserveBadge());

  badge.SyncMainDeckLastSlotNumber();
  EXPECT_THAT(shown, ElementsAre(true));
  badge.SyncSubDeckLastLevel(1);
  SetJobLevel(19);
  EXPECT_THAT(shown, ElementsAre(true, false));
  SetJobLevel(20);
  EXPECT_THAT(shown, ElementsAre(true, false, true));
  EXPECT_EQ(std::pair(badge.GetLastTotalJobLevel(), badge.GetLastJobLevel(1)), std::pair(10u, 12u));
}

}  // namespace
}  // namespace character
