#include "features/items/equipment/rules/equipment_growth.h"

#include "features/items/equipment/requests/equipment_rune_repository.h"
#include "features/items/equipment/requests/rune_requests.h"
#include "features/items/equipment/rules/equipment_materials.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "net/api_test.h"
#include "pmaster/item.pb.h"
#include "proto/equipment.pb.h"
#include "proto/nocontent.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

using namespace support;

puser::Equipment Piece(const std::string& text) { return Record<puser::Equipment>(text); }

// Equipment ids are their categories.
struct GrowthTest : PlayerDataTest {
  GrowthTest() {
    Master(R"(equipment { id: 1 equipment_category: 1 special_effect_race: 2 equipment_awakening_id: 1
                          rune_slot_id_1: 1 rune_slot_id_2: 1 rune_slot_id_ex: 13 }
              equipment { id: 2 equipment_category: 2 } equipment { id: 8 equipment_category: 8 }
              equipment { id: 6 equipment_category: 6 equipment_awakening_id: 1 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 1 enhance_exp: 30 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 2 required_exp: 100 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 3 required_exp: 200 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 4 required_exp: 400 limit_break: 1 }
              equipment_lv_group { equipment_category: 1 rarity: 5 lv: 2 }
              equipment_lv_group { equipment_category: 6 rarity: 6 lv: 2 }
              equipment_lv_group { equipment_category: 6 rarity: 5 lv: 2 }
              enhancement_rank { equipment_category: 1 rank: 3 }
              equipment_rarity { equipment_id: 2 rarity: 3 } equipment_rarity { equipment_id: 2 rarity: 4 boss_resist_max: 1 }
              equipment_rarity { equipment_id: 2 rarity: 6 dragon_resist_min: 1 }
              rune_slot { id: 1 rune_type: 1 } rune_slot { id: 13 rune_type: 300 })" +
           Constant("equipment_limit_break_max", "1") + Constant("weapon_level_up_cost_multiple", "3"));
  }
};

TEST_F(GrowthTest, LevelPreviewStopsAtTheLevelCap) {
  const struct {
    uint32_t limitBreak, added, level;
  } cases[] = {{0, 49, 1}, {0, 50, 2}, {0, 249, 2}, {0, 250, 3}, {0, 9999, 3}, {1, 649, 3}, {1, 650, 4}};
  for (const auto& c : cases) {
    auto piece = Piece("equipment_id: 1 rarity: 6 level: 1 exp: 50");
    piece.set_limit_break(c.limitBreak);
    const auto preview = CalcLevelExpectancy(piece, c.added);
    EXPECT_EQ(preview.level(), c.level) << c.added;
    EXPECT_EQ(preview.exp(), 50 + c.added);
  }
}

TEST_F(GrowthTest, ExperienceCountsFromLevelOne) {
  const struct {
    std::string piece;
    uint32_t required, inLevel, remaining;
  } cases[] = {{"level: 2 exp: 130", 200, 30, 170},
               {"level: 3 exp: 300", 0, 0, 0},
               {"level: 3 exp: 310", 0, 10, 0},
               {"level: 3 exp: 300 limit_break: 1", 400, 0, 400},
               {"level: 4 exp: 700 limit_break: 1", 0, 0, 0}};
  for (const auto& c : cases) {
    const auto piece = Piece("equipment_id: 1 rarity: 6 " + c.piece);
    EXPECT_EQ(std::tuple(RequiredExp(piece), ExpPerLevel(piece), RemainTotalExp(piece)),
              std::tuple(c.required, c.inLevel, c.remaining))
        << c.piece;
  }
}

TEST_F(GrowthTest, CostIsComputedInSinglePrecision) {
  Merge(AddOwned("equipment", 5, "equipment_id: 1 rarity: 6 level: 1"));
  const std::vector<uint64_t> oneOwned{5, 404};
  EXPECT_EQ(CostCoin(Piece("equipment_id: 1"), 100, oneOwned), 390u);
  EXPECT_EQ(CostCoin(Piece("equipment_id: 1"), 16'777'217, {}), 50'331'648u);
  EXPECT_EQ(CostCoin(Piece("equipment_id: 8"), 100, {}), 0u);
}

TEST_F(GrowthTest, BlacksmithMenusAcceptPiecesThatCanGrow) {
  using Menu = scene::BlacksmithSceneParameter::SubTitleType;
  using enum Menu;
  const struct {
    std::string piece;
    std::vector<Menu> menus;
  } cases[] = {
      {"equipment_id: 1 rarity: 5 level: 2", {RankUp, Enhancement, UnitSynthetic, UpgradeAwakening, BatchRankUp}},
      {"equipment_id: 1 rarity: 6 level: 2 enhancement: 3 weapon_skill_level2: 1",
       {LevelUp, SkillLvUp, UpgradeAwakening}},
      {"equipment_id: 1 rarity: 6 level: 3 enhancement: 3", {LimitBreak, UpgradeAwakening}},
      {"equipment_id: 6 rarity: 6 level: 2 limit_break: 1 weapon_skill_level1: 1 param_option3: 4", {OptionChange}},
      {"equipment_id: 6 rarity: 5 level: 2", {RankUp, EquipmentSynthetic, BatchRankUp}},
  };
  for (const auto& c : cases) {
    std::vector menus{LevelUp,   RankUp,        Enhancement,        LimitBreak,       OptionChange,
                      SkillLvUp, UnitSynthetic, EquipmentSynthetic, UpgradeAwakening, BatchRankUp};
    std::erase_if(menus, [&](Menu menu) { return !CanEnableSubmenu(Piece(c.piece), menu); });
    EXPECT_EQ(menus, c.menus) << c.piece;
  }
  EXPECT_THROW(CanEnableSubmenu(Piece("equipment_id: 1"), BatchLevelUp), engine::ArgumentOutOfRange);
}

TEST_F(GrowthTest, MaterialsFitByCategoryAndSpeciality) {
  const struct {
    std::string item;
    std::vector<int> fits;
  } cases[] = {
      {"type: 13", {}},
      {"type: 5", {1, 2, 6, 8}},
      {"type: 5 sub_category: 3", {6}},
      {"type: 5 sub_category: 8", {}},
      {"type: 5 sub_category: 3 sub_category2: 1", {}},
      {"type: 7 sub_category: 1 sub_category2: 2 sub_category3: 2", {1}},
      {"type: 7 sub_category: 1 sub_category2: 2 sub_category3: 1", {}},
      {"type: 7 sub_category: 2 sub_category2: 1 sub_category3: 3", {2}},  // resisted at the next rarity
      {"type: 7 sub_category: 2 sub_category2: 2 sub_category3: 1", {}},   // only beyond a gap in the rarities
  };
  for (const auto& c : cases) {
    std::vector ids{1, 2, 6, 8};
    std::erase_if(ids, [&](int id) {
      return !CanUseMaterial(Record<pmaster::Item>(c.item), Piece(engine::Format("equipment_id: {0} rarity: 3", id)));
    });
    EXPECT_EQ(ids, c.fits) << c.item;
  }
}

TEST_F(GrowthTest, RuneGoesIntoTheFirstFreeSlotOfItsType) {
  const struct {
    std::string piece;
    proto::RuneType::Enum type;
    std::optional<int> slot;
  } cases[] = {{"rarity: 2", proto::RuneType::Hp, {}},
               {"rarity: 3", proto::RuneType::Hp, 0},
               {"rarity: 3 rune1: 9", proto::RuneType::Hp, 1},
               {"rarity: 7 limit_break: 4", proto::RuneType::Member, {}},
               {"rarity: 3 limit_break: 5", proto::RuneType::Member, 6}};
  for (const auto& c : cases)
    EXPECT_EQ(GetRuneSlotIndex(Piece("equipment_id: 1 " + c.piece), c.type), c.slot) << c.piece;
}

struct EquipmentRunesTest : net::ApiTest {};

TEST_F(EquipmentRunesTest, AnotherPlayersRunesAreFetchedOnce) {
  server.On("/equipment/detail",
            net::Replies(Record<proto::EquipmentDetail>("equipment_id: 5 runes { id: 7 level: 3 }")));
  const EquipmentRuneRepository repository(EquipmentRuneRepository::Source::OtherPlayer);
  const auto runesOf = [&](const std::string& piece) {
    std::optional<RuneTable> runes;
    subscriptions << repository.ObserveRunes(Piece(piece)).Subscribe([&](const RuneTable& table) { runes = table; });
    StepUntil([&] { return runes.has_value(); });
    return runes.value();
  };
  EXPECT_TRUE(runesOf("id: 4 player_id: 2").empty());
  EXPECT_EQ(runesOf("id: 5 player_id: 2 rune3: 7").at(7)->level(), 3u);
  EXPECT_EQ(runesOf("id: 5 player_id: 2 rune3: 7").size(), 1u);
  EXPECT_EQ(server.Calls().size(), 1u);
}

TEST_F(EquipmentRunesTest, SeventhSlotIsTheExtraOne) {
  server.On("/equipment/rune/attach", net::Replies(proto::Nocontent()));
  RuneAttachAPI(5, 77, 6).Forget();
  ASSERT_TRUE(StepUntil([&] { return !server.Calls().empty(); }));
  EXPECT_THAT(server.Calls()[0].body, testing::ContainsRegex("ex[a-z_]*=77"));
  EXPECT_THROW(RuneDetachAPI(5, 7).Forget(), engine::ArgumentOutOfRange);
}

}  // namespace

}  // namespace items
