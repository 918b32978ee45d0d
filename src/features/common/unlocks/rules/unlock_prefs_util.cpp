/*
 * Keeps lock states in the local save data under one key for each content, area or stage. The
 * kinds share one formula, a common prefix plus the id, which is first multiplied for areas and
 * contents. The Has functions ask only whether a key exists, whatever state it holds.
 */
#include "features/common/unlocks/rules/unlock_prefs_util.h"

#include "app/save_data/save_data.h"

namespace common {
namespace {

using app::SaveData;
using app::SaveDataKey;

// The three kinds share one range of keys; the id ranges of the master data keep them apart.
constexpr uint32_t kContentsCoefficient = 10000;
constexpr uint32_t kAreaCoefficient = 1000;

SaveDataKey StageKey(uint32_t id) { return SaveDataKey::DungeonUnlockedStatePrefix + id; }
// Area 12 lands at offset 12000. Area 10, contents 1 and stage 10000 would all share offset 10000,
// so new ids must not meet in this way.
SaveDataKey AreaKey(uint32_t id) { return StageKey(id * kAreaCoefficient); }
SaveDataKey ContentsKey(uint32_t id) { return StageKey(id * kContentsCoefficient); }

void SetState(SaveDataKey key, UnlockPrefsUtil::LockState state) {
  SaveData::Instance().SetData(key, static_cast<int32_t>(state));
}

}  // namespace

UnlockPrefsUtil::LockState UnlockPrefsUtil::GetContentsState(uint32_t id) {
  // A missing key reads as 0, which is Lock. The numbers are what is saved, so reordering the enum
  // would change the meaning of existing saves.
  return static_cast<LockState>(SaveData::Instance().GetData(ContentsKey(id), int32_t{0}));
}

bool UnlockPrefsUtil::HasContentsUnlock(uint32_t id) { return SaveData::Instance().IsExistData(ContentsKey(id)); }
void UnlockPrefsUtil::SetContentsUnlock(uint32_t id) { SetState(ContentsKey(id), LockState::Unlockable); }
void UnlockPrefsUtil::SetContentsUnlocked(uint32_t id) { SetState(ContentsKey(id), LockState::Unlocked); }

bool UnlockPrefsUtil::HasAreaUnlock(uint32_t id) { return SaveData::Instance().IsExistData(AreaKey(id)); }
void UnlockPrefsUtil::SetAreaUnlock(uint32_t id) { SetState(AreaKey(id), LockState::Unlocked); }

bool UnlockPrefsUtil::HasStageUnlock(uint32_t id) { return SaveData::Instance().IsExistData(StageKey(id)); }
void UnlockPrefsUtil::SetStageUnlock(uint32_t id) { SetState(StageKey(id), LockState::Unlocked); }

}  // namespace common
