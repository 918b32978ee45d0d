#include "app/stored_data/stored_context.h"
#include "engine/simulation/pointer.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/equipment/sort_dialog.h"
#include "scene/back_key_event.h"
#include "support/journey_test.h"

namespace items {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct EquipmentDetailJourney : support::JourneyTest {
  void OpenDetail(uint64_t id, EquipmentDetailOptions options, EquipmentDetailDialog dialog = EquipmentDetailDialog()) {
    const LightweightEquipmentRepository owned(app::StoredContext::Instance());
    dialog.Open(owned.Find(id), std::move(options));
    Settle();
  }
  bool IsProtected(uint64_t id) { return Stored().equipment().list().at(id).is_protected() != 0; }
};

TEST_F(EquipmentDetailJourney, LocksAndUnlocks) {
  Open("settings");
  int changes = 0;
  OpenDetail(503, {.editable = true, .onProtectionChanged = [&](const auto&) { ++changes; }});
  RefuseNext("/equipment/protect/lock");
  Press("protectSwitch");
  Press("positiveButton");
  EXPECT_EQ(changes, 0);

  Press("protectSwitch");
  EXPECT_TRUE(IsProtected(503));
  Press("protectSwitch");
  EXPECT_FALSE(IsProtected(503));
  EXPECT_EQ(changes, 2);
}

TEST_F(EquipmentDetailJourney, RemovesAPieceFromAllDecks) {
  Open("settings");
  uint64_t removed = 0;
  OpenDetail(502, {.editable = true, .onDoneDeleteOrganization = [&](const auto& piece) { removed = piece->Id(); }});
  Press("Runes/buttonTab");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Rune of")));
  Press("deleteOrganizationButton");
  Press("positiveButton");
  EXPECT_EQ(removed, 502u);
  Press("EquipmentDetailDialogView(Clone)/closeButton");

  OpenDetail(503, {});
  EXPECT_THAT(Texts(), Contains("Copper ring"));
  EXPECT_THAT(Texts(), Not(Contains("Remove from all decks")));
  Press("Runes/buttonTab");
  EXPECT_THAT(Texts(), Not(Contains(HasSubstr("Rune of"))));
}

TEST_F(EquipmentDetailJourney, ListsStatsThatOnlyTheAwakeningGives) {
  Open("settings");
  OpenDetail(509, {});
  EXPECT_THAT(Texts(), Contains("Agility"));
}

TEST_F(EquipmentDetailJourney, ClosedUpgradeMenuReturnsToTheDialog) {
  Open("settings");
  OpenDetail(503, {.editable = true, .enableMenu = true});
  Press("equipmentCultivateSubMenuView/openButton");
  EXPECT_THAT(Texts(), Contains("Level up"));
  EXPECT_FALSE(engine::simulation::FindTouchablePoint(engine::simulation::FindVisible("protectSwitch")));
  Press("equipmentCultivateSubMenuView/menu/backgroundButton");
  EXPECT_THAT(Texts(), Not(Contains("Level up")));
  Press("protectSwitch");
  EXPECT_TRUE(IsProtected(503));
}

TEST_F(EquipmentDetailJourney, TellsWhyAPieceCantLeaveItsDecks) {
  Open("settings");
  bool isRemoved = false;
  // The only front of the sample player's second deck.
  OpenDetail(505, {.editable = true, .onDoneDeleteOrganization = [&](const auto&) { isRemoved = true; }});
  Press("deleteOrganizationButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains(app::Term("CharacterTop/DeleteOrganizationCanNotRemoveAllDialog").ToString()));
  EXPECT_FALSE(isRemoved);
}

TEST_F(EquipmentDetailJourney, UpgradeMenuLeadsToTheBlacksmith) {
  Open("settings");
  OpenDetail(503, {.enableMenu = true});
  Press("equipmentCultivateSubMenuView/openButton");
  scene::BackKeyEvent::Press();
  Settle();
  Press("equipmentCultivateSubMenuView/openButton");
  Press("LevelUp/button");
  EXPECT_EQ(Scene(), "blacksmith");
  EXPECT_THAT(Texts(), Contains("Copper ring"));
}

TEST_F(EquipmentDetailJourney, FetchesAnotherPlayersRunesOnce) {
  Open("settings");
  OpenDetail(501, {}, EquipmentDetailDialog(EquipmentDetailDialog::Source::OtherPlayer));
  Press("Runes/buttonTab");
  EXPECT_THAT(Texts(), Contains("Rune of precision"));
  EXPECT_EQ(Requests("/equipment/detail"), 1);
}

TEST_F(EquipmentDetailJourney, SortDialogOffersValidConditions) {
  Open("settings");
  std::optional<SortChoice> chosen;
  SortDialog::Open({SortOrder::Descending, SortCondition::Standard}, {SortCondition::Rank, SortCondition::New},
                   [&](SortChoice choice) { chosen = choice; });
  Press("Rank/button");
  EXPECT_THAT(Texts(), Contains("Standard"));
  EXPECT_THAT(Texts(), Not(Contains("Power")));
  Press("Ascending/button");
  Press("positiveButton");
  EXPECT_EQ(chosen, (SortChoice{SortOrder::Ascending, SortCondition::Rank}));
}

}  // namespace
}  // namespace items
