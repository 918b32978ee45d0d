/*
 * Turns the result of a draw into a list of marked equipment and rolls how the reveal will hint at
 * it. The list from CreateRewardDataList goes into LotteryCast as a whole, while LotteryEffectNum
 * takes one reward at a time. Rolls come from the GachaRoll that is passed in, so a caller can
 * supply its own sequence; how many are used depends on the rewards.
 */
#include "features/economy/gacha/rules/gacha_reveal.h"

#include <ranges>

#include "engine/log.h"
#include "engine/random/random.h"
#include "engine/text/format.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "proto/reward.pb.h"

namespace economy {
namespace {

size_t LotteryFirstLineup(const RewardDataList& rewards, const GachaResultAssetsSetting& setting,
                          const GachaRoll& roll) {
  const auto count =
      std::ranges::count_if(rewards, [&](const auto& reward) { return reward.Rarity() >= setting.firstLineupRairty; });
  const auto tables = setting.listFirstLineupTables | std::views::reverse;
  // Searched from the back, so the rows must be in ascending order of `num`. With rows for 1, 3
  // and 5 and a count of 4, the row for 3 applies.
  const auto table = std::ranges::find_if(tables, [count](const LineupTable& each) { return each.num <= count; });
  if (table == tables.end()) return 0;

  int rest = roll();
  // Tries the largest number of characters first and takes each missed weight off the roll. Entry
  // 0 is never read; it is what remains when the others miss. The result is capped by the
  // positions that the line-up has.
  for (size_t characters = table->listProbability.size(); characters-- > 1;) {
    if (table->listProbability[characters] >= rest) return std::min(characters, setting.listFirstLineups.size());
    rest -= table->listProbability[characters];
  }
  return 0;
}

}  // namespace

RewardDataList CreateRewardDataList(const proto::GachaResult& result, master::Rows<pmaster::GachaPickup> pickups) {
  RewardDataList list;
  for (const common::Bonus& reward : GachaHelper::ConvertToRewards(result)) {
    if (!reward.equipment) {
      engine::LogError(engine::Format("The drawn reward {0} is no equipment.", reward.id));
      continue;
    }
    // The map may hold an id with the value false, so finding the entry isn't enough.
    const auto mark = result.new_equipment().find(reward.id);
    const auto pickup = master::First(pickups, [&](const auto& each) { return each.equipment_id() == reward.id; });
    list.push_back({.bonus = reward,
                    .isNew = mark != result.new_equipment().end() && mark->second,
                    .isPickup = bool(pickup),
                    .hasPickupBonus = pickup && pickup->reward_group_id() != 0});
  }
  return list;
}

int RollPercent() { return engine::SharedRandom().Next(100); }

GachaCast LotteryCast(const RewardDataList& rewards, const GachaResultAssetsSetting& setting, const GachaRoll& roll) {
  const auto isHigh = [&](const auto& reward) { return reward.Rarity() >= setting.highRarityCharacterLineupRairty; };
  const auto isPickup = [&](const auto& reward) { return reward.isPickup && reward.Rarity() >= setting.pickupRarity; };
  const auto isColored = [&](const auto& reward) {
    return isPickup(reward) && reward.bonus.BackgroundColor() != engine::kBlack;
  };
  const auto wins = [&](const auto& test, int percent) {
    // No roll is used up when no reward qualifies, so the rewards decide which roll the next
    // lottery gets.
    return std::ranges::any_of(rewards, test) && percent >= roll();
  };

  GachaCast cast;
  cast.firstLineupNum = LotteryFirstLineup(rewards, setting, roll);
  cast.isHighRarity = wins(isHigh, setting.highRarityCharacterLineupProbability);
  cast.isPickup = wins(isPickup, setting.pickupProbability);
  cast.isPickupAddBackgroundColor = cast.isPickup && wins(isColored, setting.pickupAddBackgroundColorProbability);
  return cast;
}

GachaSlashes LotteryEffectNum(const GachaResultEquipmentData& reward, const GachaResultAssetsSetting& setting,
                              const GachaRoll& roll) {
  const auto entries = setting.listSlashEffectProbability | std::views::reverse;
  // Needs rows in ascending order of rarity, as the last one that fits is taken. A reward below
  // all of them gets the default single slash.
  const auto entry = std::ranges::find_if(entries, [&](const auto& each) { return each.rairty <= reward.Rarity(); });
  if (entry == entries.end()) return {};

  const auto& weights = reward.isPickup ? entry->listProbabilityPickup : entry->listProbability;
  const int trigger = reward.isPickup ? entry->effectTriggerPickup : entry->effectTrigger;
  int rest = roll();
  // Starts from the most slashes. With the weights 60, 30 and 10, a roll of 5 gives three slashes,
  // 25 gives two (25 - 10 = 15, below 30) and 70 gives one. The first weight is never read, so an
  // empty list also gives one slash.
  for (size_t count = weights.size(); count > 1; --count) {
    if (rest < weights[count - 1]) return {static_cast<int>(count), trigger};
    rest -= weights[count - 1];
  }
  return {1, trigger};
}

}  // namespace economy
