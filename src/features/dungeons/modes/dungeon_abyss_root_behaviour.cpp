/*
 * Adds the fever and a button for joining battles to the common mode screen. OpenAreas returns to
 * the area of the last visit and subscribes to the start conditions, and ShowStage saves the area
 * of each stage shown for the next visit. Both lead to Refresh, which works everything out anew
 * and keeps no state.
 */
#include "features/dungeons/modes/dungeon_abyss_root_behaviour.h"

#include "app/save_data/save_data.h"
#include "features/dungeons/modes/requests/dungeon_abyss_fever_extension.h"
#include "features/dungeons/modes/rules/dungeon_abyss_fever.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

using app::SaveData;
using app::SaveDataKey;

void DungeonAbyssRootBehaviour::OpenAreas() {
  // Has to come first, since the steps below scroll the area list and read the areas of the
  // dungeon.
  ModeScreen::OpenAreas();
  const auto& save = SaveData::Instance();
  // The obsolete key is only a fallback: if the current key holds nothing and the obsolete one
  // holds 12, the list moves to area 12. With neither, the id is 0.
  const int32_t lastAreaId = save.GetData(SaveDataKey::DungeonAbyssSelectAreaKey,
                                          save.GetData(SaveDataKey::DungeonAbyssSelectAreaKey_Obsolete, 0));
  areaListView->MoveToTargetId(static_cast<uint32_t>(lastAreaId));
  RememberFirstClear();

  feverExtensionButtonView->SetFeverExtension(std::make_shared<DungeonAbyssFeverExtension>());
  subscriptions << ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
  subscriptions << intrudeButton->ObserveClick().Subscribe([this](auto) {
    // The entry is held weakly, so a click after it has gone does nothing.
    if (const auto battles = entry.lock()) battles->Intrude();
  });
}

// Saves that the abyss is cleared, so that the result screen doesn't celebrate an old first clear.
void DungeonAbyssRootBehaviour::RememberFirstClear() const {
  // Once saved as true, the answer is final; while it is false, each opening checks again.
  if (SaveData::Instance().GetData(SaveDataKey::DungeonIsClearedFirstAbyss)) return;
  const auto* area = dungeon.areas.empty() ? nullptr : dungeon.areas.front().get();
  // The first stage of the first area stands for the whole abyss. Without areas or stages it
  // counts as not cleared.
  const bool isCleared = area && !area->Stages().empty() && area->Stages().front()->IsClear();
  SaveData::Instance().SetData(SaveDataKey::DungeonIsClearedFirstAbyss, isCleared);
}

void DungeonAbyssRootBehaviour::ShowStage(const StagePtr& stage) {
  messageFirstClearObj->SetActive(!stage->IsClear());
  SaveData::Instance().SetData(SaveDataKey::DungeonAbyssSelectAreaKey,
                               static_cast<int32_t>(stage->StageMaster().area_id()));
  Refresh();
}

void DungeonAbyssRootBehaviour::Refresh() {
  feverRoot->SetActive(DungeonAbyssFever::RemainTimeSeconds() > 0);
  feverRemainTimeText->SetText(DungeonAbyssFever::RemainTimeText());
  boostIcon->SetActive(DungeonAbyssFever::IsBoost());
  const auto& stage = areaDetailView->AreaView().SelectedStage();
  // A start condition can change while no stage is selected, so the stage is tested before its
  // lock is read.
  intrudeButton->SetInteractable(stage && DungeonParty::IsActiveBySingleDungeon(*stage->Lock()) &&
                                 !DungeonParty::IsAutoMatching());
}

}  // namespace dungeons
