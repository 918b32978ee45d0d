#include "features/common/rewards/rules/bonus_kinds.h"

#include <algorithm>

namespace common {

const BonusData* FindBonusData(BonusType type) {
  using app::Term;
  using enum BonusType;
  static const BonusData kinds[] = {
      {Unknown, 712000011, Term("UnknownReward"), Term("NeedsNewerVersion")},
      {RedOrb, 712000001, Term("ItemNameRedOrb"), Term("ItemDescRedOrb"), "currency_bg_collar_orb"},
      {BlueOrb, 712000002, Term("ItemNameBlueOrb"), Term("ItemDescBlueOrb"), "currency_bg_collar_orb"},
      {Dodo, 712000003, Term("ItemNameDodo"), Term("ItemDescDodo")},
      {Bag, 712000004, Term("Bag"), Term("ItemDescBag")},
      {BlueSkillPoint, 712000005, Term("ItemNameSp"), Term("ItemDescSp")},
      {RedSkillPoint, 712000006, Term("RedSkillPoint"), Term("RedSkillPointDesc")},
      {Topaz, 712000007, Term("ItemNameJewel"), Term("ItemDescJewel")},
      {Mileage, 712000008, Term("ItemNameMileage"), Term("ItemDescMileage")},
      {Yell, 712000009, Term("Yell")},
      {GuildCoin, 712000010, Term("Guild/GuildCoin"), Term("Guild/GuildCoinDescription")},
      {ExpItemGradeLow, 712000015, Term("ExpItemGradeLow"), Term("ExpItemGradeLowDesc")},
      {ExpItemGradeHigh, 712000020, Term("ExpItemGradeHigh"), Term("ExpItemGradeHighDesc")},
      {JobExp, 712000009, Term("JobExp")},
      {Avatar, 712000009, Term("Avatar")},
      {GuildFacilityWood, 712000016, Term("ItemNameWood"), Term("ItemDescWood")},
      {GuildFacilityStone, 712000017, Term("ItemNameStone"), Term("ItemDescStone")},
      {GuildFacilityIron, 712000018, Term("ItemNameIron"), Term("ItemDescIron")},
      {GuildFacilityCrystal, 712000019, Term("ItemNameCrystal"), Term("ItemDescCrystal")},
      {RorizCoin, 712000033, Term("ItemNameRorizCoin"), Term("ItemDescRorizCoin")},
      {VipPoint, 712000031, Term("ItemNameVipPoint"), Term("ItemDescVipPoint")},
      {SeasonPoint, 712000034, Term("ItemNameSeasonPoint"), Term("ItemDescSeasonPoint")},
      {InteriorCoin, 712000039, Term("ItemNameInteriorCoin"), Term("ItemDescInteriorCoin")},
      {HatenaEquipment, 712000011, Term("Dungeon/DropItemNameEquipment"), Term("Dungeon/DropItemDescEquipment")},
      {HatenaRune, 712000012, Term("Dungeon/DropItemNameRune"), Term("Dungeon/DropItemDescRune")},
      {HatenaOil, 712000025, Term("Dungeon/DropItemNameElixir"), Term("Dungeon/DropItemDescElixir")},
      {HatenaBean, 712000026, Term("Dungeon/DropItemNameBean"), Term("Dungeon/DropItemDescBean")},
      {HatenaMithril, 712000027},  // its texts depend on the rank
      {HatenaMeteorite, 712000028, Term("Dungeon/DropItemNameEnhancement"), Term("Dungeon/DropItemDescEnhancement")},
      {MissionDailyPoint, 712000029, Term("Mission/LabelMissionDailyPoint")},
      {MissionEventPoint, 712000029, Term("Mission/LabelMissionEventPoint")},
  };
  const auto found = std::ranges::find(kinds, type, &BonusData::type);
  return found == std::end(kinds) ? nullptr : found;
}

}  // namespace common
