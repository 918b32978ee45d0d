// The player's achievements. They follow the stored data.
//
//   const goals::AchievementRepository achievements;
//   for (const auto& category : achievements.GetCategories()) …

#pragma once

#include "engine/rx/property.h"
#include "features/goals/achievements/rules/achievement_sequence.h"

namespace goals {

struct AchievementCategory {
  uint32_t NumberOfReceivableSequences() const;

  AchievementCategoryDefinition definition;
  std::vector<AchievementSequence> sequences;  // never empty
};

class AchievementRepository {
 public:
  // What opens later is only in a repository that is made later.
  AchievementRepository();
  AchievementRepository(const AchievementRepository&) = delete;
  AchievementRepository& operator=(const AchievementRepository&) = delete;

  // By id. They and their sequences stay where they are.
  const std::vector<AchievementCategory>& GetCategories() const { return categories; }
  rx::Observable<uint32_t> ObserveNumberOfReceivableSequences() const { return numberOfReceivableSequences; }
  // After each merge that brought progress or took a reward.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }
  // Each step whose reward can be taken from now on.
  rx::Observable<const common::AssignmentDefinition*> ObserveAchieved() const { return achieved; }

 private:
  void Update();
  void Follow();

  std::vector<AchievementCategory> categories;
  rx::ReactiveProperty<uint32_t> numberOfReceivableSequences;
  rx::Subject<rx::Unit> changed;
  rx::Subject<const common::AssignmentDefinition*> achieved;
  rx::CompositeDisposable subscriptions;
};

// How far the player's equipment is enhanced, now and after each change, by the sequence that the constant
// "achievement_id_equipment_enhancement" names. Silent without one. The repository has to outlive it.
rx::Observable<uint32_t> ObserveEquipmentEnhancement(const AchievementRepository& achievements);

}  // namespace goals
