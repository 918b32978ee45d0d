/*
 * Turns the weights of a random box's reward groups into chances, then into labelled rows. A group
 * first gets its part of the whole, and its rewards divide that part by their own weights. If no
 * group has a weight, the contents of all groups form one pool that shares the full chance. The
 * rows are then made by naming the rewards and summing those whose labels are equal. Entries point
 * to master rows and don't own them.
 */
#include "features/common/rewards/rules/emission_rates.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/master_cache.h"
#include "master/queries/rewards.h"
#include "pmaster/item.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace common {
namespace {

using EmissionRates = std::vector<EmissionRateData>;

// Adds the contents of a group, whose rates are set later.
void AppendContents(EmissionRates& pool, const pmaster::RewardGroup& group) {
  // Rewards of type 0 are left out before the weights are summed, so they take no share from the
  // others.
  for (const auto* reward : master::MasterCache::GetRewards(group.reward_id())) {
    if (reward->target_type() != 0) pool.push_back({0, reward, group.equipment_rarity()});
  }
}

// Divides `chance` among the pool by weight.
void AppendShares(EmissionRates& rates, const EmissionRates& pool, float chance) {
  // With a chance of 0.5, weights of 1 and 3 give 0.125 and 0.375. If all weights are 0, four
  // entries get 0.125 each. An empty pool adds nothing, and the division by its size is never
  // reached.
  uint64_t total = 0;
  for (const auto& entry : pool) total += entry.master->weight();
  for (auto entry : pool) {
    entry.emissionRate = chance * (total != 0 ? float(entry.master->weight()) / float(total) : 1 / float(pool.size()));
    rates.push_back(entry);
  }
}

// The text for a reward; none, with a logged error, for one that can't be named.
std::optional<std::string> EmissionLabel(const EmissionRateData& entry) {
  const pmaster::Reward& reward = *entry.master;
  const auto type = schema::Known<BonusType>(reward.target_type());
  if (!schema::IsMember<proto::RewardItemCategory::Enum>(reward.target_type())) {
    engine::LogError(engine::Format("target_type:{0} needs to support emission rate display!", reward.target_type()));
    return std::nullopt;
  }
  // The list helper is given a single row, so an empty result means that no bonus could be made
  // for it.
  const auto made = schema::MakeEach(std::span(&reward, 1), [&](const pmaster::Reward& row) {
    return BonusFactory::Create({.type = type, .id = row.target_id(), .rarity = entry.equipmentRarity});
  });
  if (made.empty()) return std::nullopt;
  const Bonus& bonus = made.front();
  std::string label = bonus.Name();
  const uint32_t rarity = bonus.equipment || bonus.rune ? bonus.rarity.value_or(proto::Rarity::None) : 0;
  if (rarity != 0) label += app::Term("Dialog/RarityWithParentheses", rarity).ToString();
  // The count is part of the label, so one piece and ten pieces of the same item stay separate
  // rows.
  if (reward.quantity() >= 2)
    label += app::Term("Dialog/NumberOfPieces", app::ToCommaString(reward.quantity())).ToString();
  return label;
}

}  // namespace

EmissionRates CalculateEmissionRates(const pmaster::Item& randomBox, float lowThreshold) {
  const auto groups = master::RewardGroupMaster::FindAllById(randomBox.reward_group_id());
  uint64_t total = 0;
  for (const auto* group : groups) total += group->weight();

  EmissionRates rates, pool;
  for (const auto* group : groups) {
    AppendContents(pool, *group);
    // Taking the pool's contents leaves it empty for the next group. Group weights of 3 and 1 hand
    // out 0.75 and 0.25.
    if (total != 0) AppendShares(rates, std::exchange(pool, {}), float(group->weight()) / float(total));
  }
  // After weighted groups the pool is empty and this adds nothing.
  AppendShares(rates, pool, 1);
  // The cut looks at single rewards, before equal labels are summed, and the rates that remain
  // aren't scaled up.
  std::erase_if(rates, [&](const EmissionRateData& entry) { return entry.emissionRate < lowThreshold; });
  return rates;
}

std::vector<LabelledRate> GetEmissionRates(const pmaster::Item& randomBox) {
  constexpr float kLowestShownRate = 0.00001f;
  auto rates = CalculateEmissionRates(randomBox, kLowestShownRate);
  // The stable sort keeps rewards with the same target id in master order.
  std::ranges::stable_sort(rates, {}, [](const EmissionRateData& entry) { return entry.master->target_id(); });

  std::vector<LabelledRate> rows;
  for (const auto& entry : rates) {
    const auto label = EmissionLabel(entry);
    if (!label) continue;
    const auto same = std::ranges::find(rows, *label, &LabelledRate::label);
    if (same == rows.end())
      rows.push_back({*label, entry.emissionRate});
    else
      same->rate += entry.emissionRate;
  }
  return rows;
}

}  // namespace common
