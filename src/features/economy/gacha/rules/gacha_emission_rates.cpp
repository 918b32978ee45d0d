/*
 * Turns the weights in the master data into the chances that are shown for a gacha. The
 * constructor of GachaStepEmissionRate sorts a step's pools into groups, and Normal and Fixed
 * filter a copy of them and merge it by rarity. A piece's chance then comes in two stages:
 * GroupRate gives the share of its group, and GetProbability multiplies that by the piece's share
 * within the group.
 */
#include "features/economy/gacha/rules/gacha_emission_rates.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "schema/each_row.h"

namespace economy {
namespace {

// A total of 0, as for a step without weights, gives 0 instead of a division by zero.
float ShareOf(uint32_t weight, uint32_t total) { return total == 0 ? 0 : float(weight) / float(total); }

void PutInDisplayOrder(GachaGroupRates& groups) {
  for (auto& group : groups) {
    std::ranges::stable_sort(group.pools, {}, [](const GachaPoolEmissionRate& entry) {
      // False sorts before true, so pieces without a job come after those with one in their
      // category.
      const auto& row = *entry.equipment;
      return std::tuple(row.equipment_category(), row.job_id() == 0, row.job_id(), row.id());
    });
  }
  // Rarity reads a group's first piece, so the pieces of a group are taken to share one rarity.
  // The stable sort keeps groups of equal rarity in their former order.
  std::ranges::stable_sort(groups, std::greater(), &GachaGroupEmissionRate::Rarity);
}

// Merges the groups of each rarity, or lists all groups if some can't be merged.
GachaGroupRates MergedIfPossible(const GachaGroupRates& groups) {
  try {
    return MergeBySameRarity(groups);
  } catch (const engine::ArgumentError& error) {
    engine::LogWarning(error.what());
    return groups;
  }
}

}  // namespace

// A weight of 20 out of 100 in a group with a rate of 0.05 gives 0.2 * 0.05 = 0.01.
float GachaPoolEmissionRate::GetProbability(float groupRate, uint32_t totalPoolWeight) const {
  return ShareOf(pool->weight(), totalPoolWeight) * groupRate;
}

uint32_t GachaGroupEmissionRate::TotalPoolWeight() const {
  uint32_t total = 0;
  for (const auto& entry : pools) total += entry.pool->weight();
  return total;
}

GachaStepEmissionRate::GachaStepEmissionRate(const pmaster::GachaOption& step) : step(&step) {
  schema::UseEach(GachaRepository::FindPools(step.gacha_pool_id()), [&](const auto* pool) {
    const pmaster::Equipment& equipment = *master::Find<pmaster::Equipment>(pool->equipment_id());
    auto group = std::ranges::find(groups, pool->group_id(), &GachaGroupEmissionRate::group);
    // The first pool of a group creates it, and later ones join it. A group without a weight
    // column gets weight 0 from GroupWeight and so a rate of 0.
    if (group == groups.end())
      group = groups.insert(group, {pool->group_id(), GachaHelper::GroupWeight(step, pool->group_id()), {}});
    group->pools.push_back({pool, &equipment});
  });
  PutInDisplayOrder(groups);
}

std::vector<GachaStepEmissionRate> GachaStepEmissionRate::Create(const GachaModel& gacha) {
  std::vector<GachaStepEmissionRate> steps;
  for (uint32_t step = 1; step <= gacha.MaxStep(); ++step) steps.emplace_back(gacha.GetOptionByStep(step));
  return steps;
}

GachaGroupRates GachaStepEmissionRate::Normal() const {
  GachaGroupRates kept = groups;
  // Group 0 is no part of an ordinary draw. It can still appear in Fixed if the guarantee names
  // it.
  std::erase_if(kept, [](const auto& each) { return each.group == 0; });
  return MergedIfPossible(kept);
}

GachaGroupRates GachaStepEmissionRate::Fixed() const {
  GachaGroupRates kept = groups;
  // Without a guarantee this removes all groups, which gives the empty result.
  std::erase_if(kept, [this](const auto& each) { return !GachaHelper::IsGuaranteed(*step, each.group); });
  return MergedIfPossible(kept);
}

GachaGroupRates MergeBySameRarity(const GachaGroupRates& groups) {
  GachaGroupRates merged;
  for (const auto& group : groups) {
    const auto bucket = std::ranges::find(merged, group.Rarity(), &GachaGroupEmissionRate::Rarity);
    if (bucket == merged.end()) {
      merged.push_back(group);
      continue;
    }
    // Compares with the first input group of this rarity, not with the bucket, whose weight is
    // already a sum. For three groups of weight 10 the bucket holds 20 when the third one comes.
    if (std::ranges::find(groups, group.Rarity(), &GachaGroupEmissionRate::Rarity)->weight != group.weight)
      throw engine::ArgumentError("Same rarity but different weights", "groups");
    // The merged entry no longer belongs to one group of the master data, so its number is
    // replaced.
    bucket->group = GachaGroupEmissionRate::kMerged;
    bucket->weight += group.weight;
    bucket->pools.insert(bucket->pools.end(), group.pools.begin(), group.pools.end());
  }
  // The added pieces were put at the end, so the order has to be made again.
  PutInDisplayOrder(merged);
  return merged;
}

// The group should be one of `among`: a weight of 10 among 10, 30 and 60 gives 0.1.
float GroupRate(const GachaGroupEmissionRate& group, const GachaGroupRates& among) {
  uint32_t total = 0;
  for (const auto& each : among) total += each.weight;
  return ShareOf(group.weight, total);
}

// Takes a share from 0 to 1 and shows at most three decimals, so 0.05 gives "5%".
std::string EmissionRateText(float rate) { return engine::Format("{0:0.###}%", rate * 100); }

}  // namespace economy
