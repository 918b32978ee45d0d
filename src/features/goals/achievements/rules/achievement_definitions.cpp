#include "features/goals/achievements/rules/achievement_definitions.h"

#include <algorithm>

#include "engine/collections/ordered_map.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/assignment_definitions.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "pmaster/achievement.pb.h"

namespace goals {
namespace {

std::map<uint32_t, AchievementCategoryDefinition> CategoriesById() {
  std::map<uint32_t, AchievementCategoryDefinition> categories;
  for (const auto* row : master::MasterRepository::Data().GetOrEmpty<pmaster::AchievementCategory>()) {
    categories[row->id()] = {row->id(), master::MasterUtil::GetText(row->text_name()),
                             engine::Format("Achievement_Category_{0:00}", row->id())};
  }
  return categories;
}

common::RewardGroupDefinition FirstRewards(uint32_t groupId) {
  constexpr size_t kShownRewards = 3;
  if (groupId == 0) return {};
  const auto group = common::RewardRepositoryByMaster::FindGroupById(groupId);
  if (!group) return {};
  return {group->begin(), group->begin() + static_cast<ptrdiff_t>(std::min(group->size(), kShownRewards))};
}

}  // namespace

std::vector<AchievementSteps> FindAchievementSequences(engine::DateTime now) {
  const auto& assignments = common::AssignmentDefinitionRepositoryForAchievements::Instance();
  const auto categories = CategoriesById();
  engine::OrderedMap<uint32_t, AchievementSteps> byCounter;
  for (const auto* row : master::MasterCache::GetAchievements()) {
    const auto category = categories.find(row->achievement_category_id());
    const auto assignment = assignments.Find(row->id());
    if (category == categories.end() || !assignment || !assignment->openingPeriod.Contains(now)) continue;
    byCounter[row->condition_category_id()].push_back({.category = category->second,
                                                       .assignment = assignment,
                                                       .exp = row->achievement_point(),
                                                       .order = row->display_priority(),
                                                       .rewards = FirstRewards(row->reward_group_id())});
  }

  std::vector<AchievementSteps> sequences;
  for (auto& [counter, steps] : byCounter) {
    std::ranges::sort(steps, {}, [](const AchievementDefinition& step) { return step.assignment->id; });
    sequences.push_back(std::move(steps));
  }
  return sequences;
}

}  // namespace goals
