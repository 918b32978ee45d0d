/*
 * Reads and writes per-area settings in the save data, under keys made of a prefix and the area
 * id. Getter and setter must use the same prefix and value type.
 */
#include "features/dungeons/stages/rules/dungeon_prefs.h"

#include "app/save_data/save_data.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

using app::SaveData;
using app::SaveDataKey;

uint32_t DungeonSelectedStagePrefsUtil::GetSelectedStageId(uint32_t areaId) {
  // Ids are saved as int32_t; casting both ways restores even an id above 2147483647.
  return static_cast<uint32_t>(SaveData::Instance().GetData(SaveDataKey::DungeonSelectedStageIdPrefix + areaId, 0));
}

void DungeonSelectedStagePrefsUtil::SetSelectedStageId(uint32_t areaId, uint32_t stageId) {
  SaveData::Instance().SetData(SaveDataKey::DungeonSelectedStageIdPrefix + areaId, static_cast<int32_t>(stageId));
}

bool DungeonAdvSkipUtil::IsHeroAdvSkip(uint32_t areaId) {
  return SaveData::Instance().GetData(SaveDataKey::HeroAdvSkipStatePrefix + areaId, false);
}

bool DungeonAdvSkipUtil::IsHeroAdvSkipFromStage(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  // An unknown stage falls back to area id 0, which reads false unless something was saved under
  // that id.
  return IsHeroAdvSkip(stage ? stage->area_id() : 0);
}

void DungeonAdvSkipUtil::SaveHeroAdvSkip(uint32_t areaId, bool skips) {
  SaveData::Instance().SetData(SaveDataKey::HeroAdvSkipStatePrefix + areaId, skips);
}

}  // namespace dungeons
