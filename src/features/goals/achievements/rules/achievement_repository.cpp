#include "features/goals/achievements/rules/achievement_repository.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "master/master_util.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

std::vector<AchievementCategory> ByCategory(std::vector<AchievementSteps> sequences) {
  std::map<uint32_t, AchievementCategory> categories;
  for (auto& steps : sequences) {
    const AchievementCategoryDefinition definition = steps.front().category;
    AchievementCategory& category = categories[definition.id];
    category.definition = definition;
    category.sequences.emplace_back(std::move(steps));
  }
  std::vector<AchievementCategory> sorted;
  for (auto& [id, category] : categories) sorted.push_back(std::move(category));
  return sorted;
}

std::vector<const common::AssignmentDefinition*> RewardableSteps(const std::vector<AchievementCategory>& categories) {
  std::vector<const common::AssignmentDefinition*> rewardable;
  for (const auto& category : categories) {
    for (const auto& sequence : category.sequences) {
      for (size_t i = 0; i < sequence.Steps().size(); ++i)
        if (sequence.CanBeRewarded(i)) rewardable.push_back(sequence.Steps()[i].assignment);
    }
  }
  return rewardable;
}

}  // namespace

uint32_t AchievementCategory::NumberOfReceivableSequences() const {
  return static_cast<uint32_t>(std::ranges::count_if(sequences, &AchievementSequence::CanBeRewardedCurrentStep));
}

AchievementRepository::AchievementRepository()
    : categories(ByCategory(FindAchievementSequences(app::AppDateTime::Now()))) {
  Update();
  const auto concerns = [](const app::StoredContext::Delta& delta) {
    return delta->has_condition_progress() || delta->has_achievement();
  };
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Where(concerns).Subscribe(
      [this](const auto&) { Follow(); });
}

void AchievementRepository::Update() {
  const auto& taken = app::StoredContext::Instance().Get<proto::StoredAchievement>();
  uint32_t receivable = 0;
  for (auto& category : categories) {
    for (auto& sequence : category.sequences) {
      const auto& key = sequence.Steps().front().assignment->condition.progressKey;
      const auto counter = MissionUserService::GetConditionProgress(key.typeId, key.groupId);
      sequence.Update(counter ? counter->progress() : 0, [&](uint32_t id) { return taken.contains(id); });
    }
    receivable += category.NumberOfReceivableSequences();
  }
  numberOfReceivableSequences = receivable;
}

void AchievementRepository::Follow() {
  const auto before = RewardableSteps(categories);
  Update();
  changed.OnNext({});
  for (const auto* step : RewardableSteps(categories))
    if (std::ranges::count(before, step) == 0) achieved.OnNext(step);
}

rx::Observable<uint32_t> ObserveEquipmentEnhancement(const AchievementRepository& achievements) {
  const auto id = master::MasterUtil::GetConstantValue<uint32_t>("achievement_id_equipment_enhancement");
  if (id == 0) return rx::Never<uint32_t>();
  for (const auto& category : achievements.GetCategories()) {
    for (const auto& sequence : category.sequences) {
      if (sequence.Steps().front().assignment->id != id) continue;
      return achievements.ObserveChanged().StartWith({}).Select([&sequence](rx::Unit) { return sequence.Progress(); });
    }
  }
  engine::LogError(engine::Format("AchievementSequence null(id={0}).", id));
  return rx::Never<uint32_t>();
}

}  // namespace goals
