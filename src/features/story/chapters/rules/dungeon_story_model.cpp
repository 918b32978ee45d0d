/*
 * Turns the scene's argument and the saved choice into the stage to open on. Select writes both,
 * and StageToOpenOn reads them when the screen opens again, so a stage cleared in between can be
 * recognized.
 */
#include "features/story/chapters/rules/dungeon_story_model.h"

#include "app/save_data/save_data.h"
#include "engine/errors.h"

namespace story {

using app::SaveData;
using app::SaveDataKey;

const StoryStageData& DungeonStoryModel::StageToOpenOn() const {
  // A locked stage in the argument is ignored, whereas the saved one below is taken even if
  // locked.
  if (const auto* asked = story->GetStoryStageData(parameter->selectId); asked && asked->IsChallenge())
    return MovedOnFrom(*asked);
  if (const auto* latest = story->GetLatestUnclearedStoryStageData()) return *latest;
  const int32_t savedId = SaveData::Instance().GetData(SaveDataKey::StorySelectStageId, 0);
  if (const auto* saved = story->GetStoryStageData(static_cast<uint32_t>(savedId))) return *saved;
  const auto stages = story->AllStages();
  if (stages.empty()) throw engine::InvalidOperation("The story has no stage that is open now.");
  return *stages.front();
}

// A cleared event stage is never shown again, even if the next stage is still locked.
const StoryStageData& DungeonStoryModel::MovedOnFrom(const StoryStageData& stage) const {
  // The flag says that the stage was open and uncleared when selected. If it is cleared now, the
  // player has just done it, and the screen moves on to the next stage if that is open.
  if (!stage.IsClear() || !(parameter->isClearChallange || stage.isEventStage)) return stage;
  const auto* const next = story->GetStoryStageDataByPreviousStageId(stage.Id());
  return next && (stage.isEventStage || next->IsChallenge()) ? *next : stage;
}

void DungeonStoryModel::Select(const StoryStageData& stage) const {
  parameter->selectId = stage.Id();
  parameter->isClearChallange = stage.IsChallenge() && !stage.IsClear();
  SaveData::Instance().SetData(SaveDataKey::StorySelectStageId, static_cast<int32_t>(stage.Id()));
}

}  // namespace story
