/*
 * Links the stages of the master table into chains and works out for each whether it is cleared,
 * reached in the story and allowed by job level. The constructor adds the rows, computes the first
 * states and then subscribes to stored jobs and contents, whose changes run the update again.
 * Changes gather in a stage's pending state and reach its observable state at the end of an
 * update, so the steps between are not published.
 */
#include "features/common/unlocks/rules/stage_repository.h"

#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_character.pb.h"
#include "proto/stored_contents.pb.h"

namespace common {

StageRepositoryByStoredContext::StageRepositoryByStoredContext(const app::StoredContext& stored) : stored(stored) {
  for (const auto* const row : master::StageMaster::FindAll()) Add(*row);
  Update();
  subscriptions << stored.ObserveStoredData<proto::StoredJob>().Subscribe([this](auto) { Update(); });
  subscriptions << stored.ObserveStoredData<proto::StoredContents>().Subscribe([this](const auto& contents) {
    // Clears are marked before the update runs, because the update reads them to decide which
    // stages are reached.
    for (const auto& [id, progress] : *contents) MarkAsCleared(progress->stage_id());
    Update();
  });
}

const StageRepositoryByStoredContext::Stage* StageRepositoryByStoredContext::Find(uint32_t stageId) const {
  const auto found = stages.find(stageId);
  return found == stages.end() ? nullptr : &found->second;
}

void StageRepositoryByStoredContext::Add(const pmaster::Stage& row) {
  const auto previous = stages.find(row.previous_stage_id());
  if (row.previous_stage_id() != 0 && previous == stages.end()) {
    return engine::LogWarning(
        engine::Format("Previous stage `{0}` is not found. (current stage: {1})", row.previous_stage_id(), row.id()));
  }
  const auto area = master::FindArea(row);
  if (!area) return engine::LogWarning(engine::Format("Area `{0}` is not found.", row.area_id()));
  // A std::map never moves its nodes, so the pointer to the previous stage stays valid while more
  // are added. For a previous id of 0 nothing is found and the pointer is null, which makes the
  // stage the start of a chain.
  stages.try_emplace(row.id(), row, *area, previous == stages.end() ? nullptr : &previous->second);
}

void StageRepositoryByStoredContext::MarkAsCleared(uint32_t lastStageId) {
  if (lastStageId == 0) return;
  const auto last = stages.find(lastStageId);
  if (last == stages.end()) return engine::LogWarning(engine::Format("Stage `{0}` is not found.", lastStageId));
  // Walks back only to the first stage already cleared, since those before it were marked along
  // with it. In a chain 1, 2, 3, 4 with 2 cleared, a call for 4 marks 4 and 3 and stops.
  for (Stage* stage = &last->second; stage && !stage->next.cleared; stage = stage->previous) stage->next.cleared = true;
}

bool StageRepositoryByStoredContext::IsReached(const Stage& stage) const {
  if (!stage.previous) return true;
  if (!stage.previous->next.cleared) return false;
  if (stage.area.unlock_story_stage_id() == 0) return true;
  const Stage* const opener = Find(stage.area.unlock_story_stage_id());
  // The opening stage has to be reached, not cleared. If it was left out of the map, the area
  // stays shut.
  return opener && opener->next.scenarioAchieved;
}

void StageRepositoryByStoredContext::Update() {
  // Repeat until nothing changes: a stage that is now reached may open an area that was already checked.
  for (bool hasAdvanced = true; hasAdvanced;) {
    // Ends because each further pass needs a flag that has just turned true, and no flag is ever
    // turned back.
    hasAdvanced = false;
    for (auto& [id, stage] : stages) {
      if (stage.next.scenarioAchieved || !IsReached(stage)) continue;
      stage.next.scenarioAchieved = true;
      hasAdvanced = true;
    }
  }
  const uint32_t jobLevel = app::MaxJobLv(stored);
  for (auto& [id, stage] : stages) {
    if (jobLevel >= stage.row.min_job_lv()) stage.next.jobLevelAchieved = true;
    stage.state = stage.next;
  }
}

}  // namespace common
