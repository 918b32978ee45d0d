// The player's achievements, updated from the stored data:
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
  std::vector<AchievementSequence> sequences;  // has at least one sequence
};

class AchievementRepository {
 public:
  // Achievements that open later aren't included; create a new repository for them.
  AchievementRepository();
  AchievementRepository(const AchievementRepository&) = delete;
  AchievementRepository& operator=(const AchievementRepository&) = delete;

  // Sorted by id. References to the categories and sequences remain valid.
  const std::vector<AchievementCategory>& GetCategories() const { return categories; }
  rx::Observable<uint32_t> ObserveNumberOfReceivableSequences() const { return numberOfReceivableSequences; }
  // Emits after changes of the progress or of received rewards.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }
  // Emits each step whose reward has become receivable.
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

// Emits the progress of the achievement for enhanced equipment, which the master constant
// "achievement_id_equipment_enhancement" selects; never emits without it. The repository must outlive the subscription.
rx::Observable<uint32_t> ObserveEquipmentEnhancement(const AchievementRepository& achievements);

}  // namespace goals
