#include "features/goals/achievements/rules/enhancement_progress.h"

#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/text/format.h"
#include "features/goals/achievements/rules/achievement_repository.h"
#include "master/master_util.h"

namespace goals {
namespace {

const AchievementSequence* FindSequence(const AchievementRepository& achievements, uint32_t firstId) {
  for (const auto& category : achievements.GetCategories())
    for (const auto& sequence : category.sequences)
      if (sequence.Steps().front().assignment->id == firstId) return &sequence;
  return nullptr;
}

}  // namespace

rx::Observable<uint32_t> ObserveEnhancementProgress() {
  const auto id = master::MasterUtil::GetConstantValue<uint32_t>("achievement_id_equipment_enhancement");
  if (id == 0) return rx::Empty<uint32_t>();
  const auto achievements = std::make_shared<AchievementRepository>();
  const auto* const sequence = FindSequence(*achievements, id);
  if (!sequence) {
    engine::LogError(engine::Format("AchievementSequence null(id={0}).", id));
    return rx::Empty<uint32_t>();
  }
  const auto progress =
      achievements->ObserveChanged().StartWith({}).Select([sequence](auto) { return sequence->Progress(); });
  return progress.DistinctUntilChanged().Finally([achievements] {});  // the subscription keeps it
}

}  // namespace goals
