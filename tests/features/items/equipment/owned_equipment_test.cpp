#include "features/common/rewards/rules/bonus_equipment.h"
#include "features/items/equipment/rules/owned_repositories.h"

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/equipment/rules/equipment_filter.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/rules/stylish_position.h"
#include "support/player_data.h"

namespace items {
namespace {

using namespace support;
using Category = proto::EquipmentGroupCategory;
using EquipmentIds = std::vector<uint64_t>;

EquipmentIds IdsOf(const EquipmentList& list) {
  EquipmentIds ids;
  for (const auto& piece : list) ids.push_back(piece->Id());
  return ids;
}

struct OwnedEquipmentTest : PlayerDataTest {
  OwnedEquipmentTest() {
    Master(R"(equipment { id: 1 equipment_category: 1 member_id: 2 job_id: 3 max_rarity: 6 equipment_awakening_id: 1 }
              equipment { id: 2 equipment_category: 1 member_id: 1 }
              equipment { id: 3 equipment_category: 1 member_id: 1 job_id: 1 bg_rgb: '000000' }
              equipment { id: 8 equipment_category: 8 max_rarity: 6 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 50 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 60 limit_break: 5 }
              equipment_lv_group { equipment_category: 8 rarity: 6 lv: 1 }
              equipment_lv_group { equipment_category: 8 rarity: 6 lv: 9 limit_break: 1 }
              equipment_awakening { id: 1 lv: 1 } equipment_awakening { id: 1 lv: 2 }
              enhancement_rank { equipment_category: 1 rank: 20 }
              weapon_skill_lv { equipment_id: 1 lv: 7 })" +
           Constant("equipment_limit_break_max", "5"));
  }
};

TEST_F(OwnedEquipmentTest, ObjectSurvivesUpdatesOfItsRecord) {
  Merge(AddOwned("equipment", 10, "equipment_id: 1 level: 1"));
  const LightweightEquipmentRepository owned(stored);
  const auto piece = owned.Find(10);

  Merge(AddOwned("equipment", 10, "equipment_id: 1 level: 2"));
  EXPECT_EQ(piece->User().level(), 2u);
  Merge(Del("equipment", 10) + AddOwned("equipment", 10, "equipment_id: 1 level: 3"));
  EXPECT_EQ(owned.Find(10), piece);
  Merge(AddOwned("equipment", 10, "equipment_id: 2"));
  EXPECT_NE(owned.Find(10), piece) << "another master row is another piece";
  Merge(Del("equipment", 10));
  EXPECT_FALSE(owned.FindOrEmpty(10)->HasValue());
  EXPECT_THROW(owned.FindOrEmpty(10)->Master(), engine::InvalidOperation);
}

TEST_F(OwnedEquipmentTest, BadRecordsAreLoggedAndSkipped) {
  const LightweightEquipmentRepository owned(stored);
  const auto& weapons = Collect(owned.ObserveEquipmentsByCategory(Category::Weapon));
  const engine::LogCapture log;
  Merge(Del("equipment", 4) + AddOwned("equipment", 1, "equipment_id: 99") +
        AddOwned("equipment", 2, "equipment_id: 1") + AddOwned("equipment", 3, "equipment_id: 8"));
  EXPECT_EQ(IdsOf(weapons.back()), EquipmentIds{2});
  EXPECT_TRUE(log.Contains("Failed to remove equipment id:4."));
  EXPECT_TRUE(log.Contains("Master equipment(id=99) not found."));
}

TEST_F(OwnedEquipmentTest, PreviewsHaveTheGrowthOfTheirSource) {
  using common::BonusType;
  const auto weapon = common::BonusFactory::Create({.type = BonusType::Equipment, .id = 1, .rarity = 4});
  const auto hat = common::BonusFactory::Create({.type = BonusType::Equipment, .id = 8});

  EXPECT_EQ(LightweightEquipment::SimulateMaxGrowth(*weapon.equipment)->User().ShortDebugString(),
            "equipment_id: 1 rarity: 6 level: 60 enhancement: 20 limit_break: 5 awakening: 2 weapon_skill_level1: 7 "
            "weapon_skill_level2: 7 weapon_skill_level3: 7");
  EXPECT_EQ(LightweightEquipment::SimulateMaxGrowth(*hat.equipment)->User().level(), 1u) << "no limit breaks";
  const auto reward = common::CreateFromBonusEquipment(weapon);
  EXPECT_EQ(reward->User().level(), 1u);
  EXPECT_EQ(common::CreateFromBonusEquipment(hat)->User().rarity(), 1u) << "as the server gives it";
  EXPECT_TRUE(EquipmentFilter::CreateByGreaterRangeRarity(proto::Rarity::Hr, proto::Rarity::Hr).Apply(*reward));
  EXPECT_FALSE(EquipmentFilter::CreateByMasterId(1).Apply(*LightweightEquipment::Empty()));
}

TEST_F(OwnedEquipmentTest, SortsByTheConditionThenByTieBreaks) {
  Merge(AddOwned("equipment", 1, "equipment_id: 1 level: 5") + AddOwned("equipment", 2, "equipment_id: 1 level: 5") +
        AddOwned("equipment", 3, "equipment_id: 1 level: 1 is_protected: 1") +
        AddOwned("equipment", 4, "equipment_id: 2 level: 1") + AddOwned("equipment", 5, "equipment_id: 1 level: 9") +
        AddOwned("equipment", 6, "equipment_id: 1 level: 1") + AddOwned("equipment", 7, "equipment_id: 3 level: 1") +
        AddOwned("equipment", 8, "equipment_id: 2 level: 1") + Set("player", "job_id: 1") +
        Add("job", 1, "job_id: 1 job_deck_idx: 1") +
        AddOwned("job_deck", 1, "job_id: 1 idx: 1 line1_main_front: 6 line2_sub3_front: 5"));
  const LightweightEquipmentRepository owned(stored);
  const character::DeckEquipmentStateProvider states(stored);
  const auto isNew = [](const LightweightEquipment& piece) { return piece.Id() == 8; };

  using enum SortCondition;
  const struct {
    SortChoice choice;
    Category::Enum category;
    EquipmentIds ids;
  } cases[] = {
      {{}, Category::Weapon, {8, 6, 5, 7, 4, 3, 1, 2}},
      {{SortOrder::Ascending, Level}, Category::Weapon, {3, 4, 7, 6, 8, 1, 2, 5}},
      {{SortOrder::Descending, Kind}, Category::Weapon, {6, 5, 3, 1, 2, 7, 8, 4}},
      {{SortOrder::Descending, Job}, Category::Weapon, {8, 4, 6, 5, 3, 1, 2, 7}},
      {{SortOrder::Descending, Job}, Category::Accessory1, {8, 6, 5, 7, 4, 3, 1, 2}},
  };
  for (const auto& c : cases)
    EXPECT_EQ(IdsOf(EquipmentSort::Sort(owned.GetEquipments(), c.category, c.choice, states, isNew)), c.ids);

  const auto secondFirst = [](const LightweightEquipment& piece) { return piece.Id() != 2; };
  EXPECT_EQ(IdsOf(EquipmentSort::Sort(owned.GetEquipments(), Category::Weapon, {}, states, isNew, secondFirst)),
            (EquipmentIds{2, 8, 6, 5, 7, 4, 3, 1}));
  EXPECT_THROW(EquipmentSort::Sort({}, Category::None, {}, states), engine::ArgumentError);
}

TEST(StylishPosition, CategoriesMapBackToTheirPosition) {
  for (const auto position : figures::StylishFlag::Positions)
    EXPECT_EQ(ToStylishFlagPosition(ToEquipmentCategory(position)), position);
  EXPECT_EQ(ToStylishFlagPosition(Category::Armor), figures::StylishFlag::Position::Costume);
  EXPECT_THROW(ToStylishFlagPosition(Category::Accessory1), engine::ArgumentError);
}

}  // namespace

}  // namespace items
