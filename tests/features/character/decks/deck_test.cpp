#include "features/character/decks/rules/main_deck.h"

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "pmaster/passive_skill.pb.h"
#include "support/player_data.h"

namespace character {
namespace {

using namespace support;
using items::EquipmentState;

// Weapons 11 to 13, armours 21 and 22, accessory 61. Owned ids equal master ids.
struct MainDeckTest : PlayerDataTest {
  MainDeckTest() {
    Master(R"(equipment { id: 11 equipment_category: 1 member_id: 1 special_effect_race: 1 }
              equipment { id: 12 equipment_category: 1 member_id: 1 } equipment { id: 13 equipment_category: 1 member_id: 3 }
              equipment { id: 21 equipment_category: 2 member_id: 1 special_effect_race: 1 }
              equipment { id: 22 equipment_category: 2 member_id: 1 special_effect_race: 1 }
              equipment { id: 61 equipment_category: 6 special_effect_race: 1 }
              special_effect_race_bonus { special_effect_race: 1 equipment_count: 2 passive_skill_id_1: 2 }
              special_effect_race_bonus { special_effect_race: 1 equipment_count: 3 passive_skill_id_1: 3 })");
    for (const int id : {11, 12, 13, 21, 22, 61})
      Merge(AddOwned("equipment", id, engine::Format("equipment_id: {0}", id)));
  }

  MainDeck Deck(const std::string& text) const {
    return {std::make_shared<puser::JobDeck>(Record<puser::JobDeck>(text)), owned};
  }

  const items::LightweightEquipmentRepository owned{stored};
};

TEST_F(MainDeckTest, EditsChangeOnlyMainPositions) {
  auto deck = Deck("idx: 2 line1_main_front: 11 line1_sub1_front: 12 line2_main_rear: 21 line3_main_front: 404");
  deck.GetLine(1).Remove(proto::EquipmentGroupCategory::Armor);
  deck.GetLine(2).Equip(owned.Find(61));

  puser::JobDeck record = *deck.Source();
  deck.FillProto(record);
  EXPECT_EQ(std::tuple(record.line1_main_front(), record.line1_sub1_front(), record.line2_main_rear(),
                       record.line3_main_front(), record.line3_main_accessory1()),
            std::tuple(11, 12, 0, 0, 61));
  EXPECT_EQ(deck.GetIndex(*owned.Find(61)), 2);
  EXPECT_EQ(deck.GetIndex(*owned.Find(12)), std::nullopt);
  EXPECT_THROW(deck.GetLine(3), engine::ArgumentOutOfRange);
  EXPECT_THROW(deck.GetLine(0).Remove(proto::EquipmentGroupCategory::StylishHead), engine::ArgumentError);
}

TEST_F(MainDeckTest, ACharacterAppearsOnlyOnce) {
  auto deck = Deck("line1_main_front: 11 line2_main_rear: 21 line3_main_rear: 22");
  EXPECT_TRUE(deck.HasSameMemberFront(1, *owned.Find(12)));
  EXPECT_FALSE(deck.HasSameMemberFront(0, *owned.Find(12))) << "it replaces that front";
  EXPECT_FALSE(deck.HasSameMemberFront(1, *owned.Find(13)));
  EXPECT_FALSE(deck.HasSameMemberFront(1, *owned.Find(21))) << "no weapon";

  deck.RemoveSameMemberRear(*owned.Find(12));
  EXPECT_FALSE(deck.GetLine(1).Rear()->HasValue());
  EXPECT_TRUE(deck.GetLine(2).Rear()->HasValue());
}

TEST_F(MainDeckTest, RaceBonusCountsOnlyFightingLines) {
  auto deck = Deck("line1_main_front: 11 line1_main_rear: 21 line1_main_accessory1: 61 line2_main_rear: 22");
  EXPECT_EQ(deck.GetSpecialEffectRaceBonus().equipment_count(), 2u);
  deck.GetLine(1).Equip(owned.Find(13));
  EXPECT_EQ(deck.GetSpecialEffectRaceBonus().equipment_count(), 3u);
  EXPECT_EQ(Deck("").GetSpecialEffectRaceBonus().equipment_count(), 0u);
}

struct DeckStateTest : PlayerDataTest {
  DeckStateTest() {
    Merge(Set("player",
              "job_id: 1 favorite_equipment_id_1: 4 favorite_equipment_id_2: 7 favorite_equipment_id_3_costume: 8") +
          Add("job", 1, "job_id: 1 job_deck_idx: 2") +
          AddOwned("job_deck", 1, "job_id: 1 idx: 1 line1_sub1_front: 1 line1_main_front: 4 line1_main_costume: 5") +
          AddOwned("job_deck", 2,
                   "job_id: 1 idx: 2 line3_main_rear: 1 line3_sub21_accessory2: 2 line2_main_stylish_device: 3 "
                   "line1_stylish_flag: 9") +
          AddOwned("job_deck", 3, "job_id: 2 idx: 2 line1_main_front: 5 line1_sub2_rear: 6"));
  }

  const DeckEquipmentStateProvider provider{stored};
};

TEST_F(DeckStateTest, CurrentDeckComesBeforeOtherDecks) {
  using enum EquipmentState;
  const std::array byId{Free,
                        EquippedAsMain,
                        EquippedAsSub,
                        EquippedAsStylish,
                        EquippedAsOther,
                        EquippedAsStylish,
                        EquippedAsOther,
                        EquippedAsFavorite,
                        EquippedAsStylish,
                        Free};
  for (size_t id = 0; id < byId.size(); ++id) EXPECT_EQ(provider.GetEquipmentState(id), byId[id]) << id;
}

TEST_F(DeckStateTest, NamesTheOtherJobThatWearsAPiece) {
  const std::pair<uint64_t, uint32_t> cases[] = {{1, 0}, {4, 0}, {6, 2}, {7, 0}, {9, 0}};
  for (const auto& [id, job] : cases) EXPECT_EQ(provider.GetOtherJob(id), job) << id;
}

TEST_F(DeckStateTest, ChangeSignalListenersSeeTheNewState) {
  const auto& states =
      Collect(provider.ObserveEquipmentStateChanged().Select([&](auto) { return provider.GetEquipmentState(7); }));
  Merge(Set("player", "job_id: 1"));
  Merge(Set("player", "job_id: 1 dodo: 5"));
  Merge(AddOwned("job_deck", 1, "job_id: 1 idx: 1 line1_main_front: 7"));
  Merge(Add("job", 1, "job_id: 1 job_deck_idx: 1"));
  using enum EquipmentState;
  EXPECT_THAT(states, testing::ElementsAre(EquippedAsFavorite, Free, EquippedAsOther, EquippedAsMain));
}

}  // namespace

}  // namespace character
