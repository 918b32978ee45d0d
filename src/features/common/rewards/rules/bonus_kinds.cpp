/*
 * Keeps one table of pictures and texts for reward kinds and answers lookups by type from it. The
 * table is filled on the first lookup: a fixed list comes first, then an entry for each currency
 * row that has a reward category. Later lookups scan the same table from the front and return a
 * pointer into it. Nothing changes the table once it is built, so those pointers stay valid
 * between calls.
 */
#include "features/common/rewards/rules/bonus_kinds.h"

#include <algorithm>

#include "app/currency.h"
#include "proto/enum_reward.pb.h"

namespace common {

namespace {

std::vector<BonusData> CreateKinds() {
  using app::Term;
  using enum BonusType;
  std::vector<BonusData> kinds = {
      {Unknown, 712000011, Term("UnknownReward"), Term("NeedsNewerVersion")},
      {Bag, 712000004, Term("Bag"), Term("ItemDescBag")},
      {BlueSkillPoint, 712000005, Term("ItemNameSp"), Term("ItemDescSp")},
      {RedSkillPoint, 712000006, Term("RedSkillPoint"), Term("RedSkillPointDesc")},
      {ExpItemGradeLow, 712000015, Term("ExpItemGradeLow"), Term("ExpItemGradeLowDesc")},
      {ExpItemGradeHigh, 712000020, Term("ExpItemGradeHigh"), Term("ExpItemGradeHighDesc")},
      {JobExp, 712000009, Term("JobExp")},
      {Avatar, 712000009, Term("Avatar")},
      {GuildFacilityWood, 712000016, Term("ItemNameWood"), Term("ItemDescWood")},
      {GuildFacilityStone, 712000017, Term("ItemNameStone"), Term("ItemDescStone")},
      {GuildFacilityIron, 712000018, Term("ItemNameIron"), Term("ItemDescIron")},
      {GuildFacilityCrystal, 712000019, Term("ItemNameCrystal"), Term("ItemDescCrystal")},
      {VipPoint, 712000031, Term("ItemNameVipPoint"), Term("ItemDescVipPoint")},
      {SeasonPoint, 712000034, Term("ItemNameSeasonPoint"), Term("ItemDescSeasonPoint")},
      {HatenaEquipment, 712000011, Term("Dungeon/DropItemNameEquipment"), Term("Dungeon/DropItemDescEquipment")},
      {HatenaRune, 712000012, Term("Dungeon/DropItemNameRune"), Term("Dungeon/DropItemDescRune")},
      {HatenaOil, 712000025, Term("Dungeon/DropItemNameElixir"), Term("Dungeon/DropItemDescElixir")},
      {HatenaBean, 712000026, Term("Dungeon/DropItemNameBean"), Term("Dungeon/DropItemDescBean")},
      {HatenaMithril, 712000027},  // its texts depend on the rank
      {HatenaMeteorite, 712000028, Term("Dungeon/DropItemNameEnhancement"), Term("Dungeon/DropItemDescEnhancement")},
      {MissionDailyPoint, 712000029, Term("Mission/LabelMissionDailyPoint")},
      {MissionEventPoint, 712000029, Term("Mission/LabelMissionEventPoint")},
  };
  // Currencies bring their own picture and texts, so a kind that has a currency row needs no entry
  // in the list above.
  for (const app::CurrencyRow& row : app::Currencies()) {
    const app::CurrencyReward& reward = row.reward;
    // A row without a category has no reward kind under which a lookup could find it.
    if (reward.category == proto::RewardItemCategory::None) continue;
    // The cast relies on BonusType using the same numbers as proto::RewardItemCategory.
    kinds.push_back({static_cast<BonusType>(reward.category), reward.picture, reward.name, reward.description,
                     reward.colorConstant});
  }
  return kinds;
}

}  // namespace

const BonusData* FindBonusData(BonusType type) {
  static const std::vector<BonusData> kinds = CreateKinds();
  // The first match wins, so an entry of the fixed list hides a currency row of the same type.
  const auto found = std::ranges::find(kinds, type, &BonusData::type);
  return found == kinds.end() ? nullptr : &*found;
}

}  // namespace common
