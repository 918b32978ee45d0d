#include "features/items/equipment/rules/equipment_information.h"

#include "features/items/equipment/rules/enhancement_bonus.h"
#include "features/items/equipment/rules/equipment_boost.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "master/look_up.h"
#include "pmaster/all.pb.h"
#include "pmaster/equipment.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

struct EquipmentInformationRules : support::PlayerDataTest {};

TEST_F(EquipmentInformationRules, SkinsHaveNoEmptyTabs) {
  Master(R"(equipment { id: 1 equipment_category: 1 } equipment { id: 2 equipment_category: 8 }
            equipment { id: 3 equipment_category: 8 } equipment_passive_skill { equipment_id: 3 })");
  for (const auto [id, tabs] : {std::pair{1u, 4u}, {2u, 1u}, {3u, 2u}})
    EXPECT_EQ(GetInformationTabs(*master::Find<pmaster::Equipment>(id)).size(), tabs) << id;
}

TEST_F(EquipmentInformationRules, SupportSlotsShowTheirCurrentOrNextSkill) {
  Master(R"(equipment_passive_skill { equipment_id: 1 rarity: 3 passive_skill_id_1: 11 }
            equipment_passive_skill { equipment_id: 1 rarity: 4 passive_skill_id_1: 13 passive_skill_id_2: 12 }
            equipment_passive_skill { equipment_id: 1 rarity: 4 limit_break: 1 passive_skill_id_2: 14 }
            equipment_passive_skill { equipment_id: 1 rarity: 5 passive_skill_id_1: 99 }
            passive_skill { id: 11 } passive_skill { id: 12 } passive_skill { id: 13 } passive_skill { id: 14 })");
  using Shown = std::vector<std::pair<uint32_t, bool>>;
  const struct {
    const char* piece;
    Shown learned;
  } cases[] = {{"rarity: 2", {{11, false}, {12, false}}},
               {"rarity: 3", {{11, true}, {12, false}}},
               {"rarity: 4", {{13, true}, {12, true}}},
               {"rarity: 4 limit_break: 1", {{14, true}}},
               {"rarity: 5", {}}};
  for (const auto& c : cases) {
    Shown shown;
    const auto piece = Record<puser::Equipment>(std::string("equipment_id: 1 ") + c.piece);
    for (const auto& skill : EquipmentPassiveSkillInfo::Create(piece))
      shown.emplace_back(skill.passiveSkillId, skill.isLearned);
    EXPECT_EQ(shown, c.learned) << c.piece;
  }
}

TEST_F(EquipmentInformationRules, ExtraRuneSlotIsListedFirst) {
  Master("equipment { id: 1 } equipment { id: 2 rune_slot_id_ex: 13 }");
  // o: open, x: locked; capitals for the extra slot.
  for (const auto& [piece, expected] : {std::pair{"equipment_id: 1 rarity: 3", "ooxxxx"},
                                        {"equipment_id: 2 rarity: 6", "Xooooox"},
                                        {"equipment_id: 2 rarity: 6 limit_break: 5", "Ooooooo"}}) {
    std::string slots;
    for (const auto& row : RuneSlotRow::Create(Record<puser::Equipment>(piece), {}))
      slots += (row.isExRune ? "OX" : "ox")[row.isLock];
    EXPECT_EQ(slots, expected) << piece;
  }
}

TEST_F(EquipmentInformationRules, BoostsIncludeTheLastSecondOfTheirPeriod) {
  Master(R"(equipment { id: 1 } passive_skill { id: 5 } passive_skill { id: 6 } passive_skill { id: 8 }
    equipment_special_effect_area { equipment_id: 1 area_id: 7 passive_skill_id_1: 99 passive_skill_id_2: 5 open_date: "10" close_date: "20" }
    equipment_special_effect_area { equipment_id: 1 area_id: 7 seq: 1 passive_skill_id_1: 6 passive_skill_id_2: 8
                                    open_date: "20" close_date: "30" })");
  using Skills = std::vector<uint32_t>;
  for (const auto& [now, expected] :
       {std::pair{0xf, Skills{}}, {0x10, {5}}, {0x20, {5, 6, 8}}, {0x21, {6, 8}}, {0x31, {}}}) {
    EquipmentBoostRepository boosts(app::AppDateTime::FromUnixTime(now));
    Skills skills;
    for (const auto& boost : boosts.Find(7)) skills.push_back(boost.passiveSkillId);
    EXPECT_EQ(skills, expected) << now;
  }
}

TEST_F(EquipmentInformationRules, NextEnhancementBonusIsThatOfTheNextRank) {
  Master("enhancement_bonus { enhancement_value: 7 } enhancement_bonus { enhancement_value: 5 }");
  EXPECT_EQ(NextEnhancementBonusRank(0), 5u);
  EXPECT_EQ(NextEnhancementBonusRank(6), 7u);
  EXPECT_EQ(NextEnhancementBonusRank(7), std::nullopt);
}

TEST_F(EquipmentInformationRules, CharacterRuneFitsOnlyItsCharacter) {
  const auto piece = Record<pmaster::Equipment>("member_id: 4");
  for (const auto& [rune, fits] :
       {std::pair{"type: 300 member_id: 4", true}, {"type: 300 member_id: 5", false}, {"type: 1 member_id: 5", true}})
    EXPECT_EQ(RuneExtensions::IsValidatedEquippedExRune(Record<pmaster::Rune>(rune), piece), fits) << rune;
}

}  // namespace
}  // namespace items
