#include "features/dungeons/modes/mode_screen.h"

#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/dungeons/stages/start/dungeon_purchases.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "scene/navigation/scene.h"

namespace dungeons {

std::shared_ptr<scene::DungeonSceneParameter> DungeonArgOf(scene::Scene& scene, DungeonType type) {
  auto arg = std::dynamic_pointer_cast<scene::DungeonSceneParameter>(scene.GetArg());
  if (!arg) arg = std::dynamic_pointer_cast<scene::DungeonSceneParameter>(scene.GetHistoryArg());
  if (!arg) {
    const auto open = master::ContentsMaster::FindInPeriodByType(uint32_t(type));
    if (!open) {
      throw engine::ArgumentError(
          engine::Format("contents master is null. dungeon type: {0}", FindDungeonType(type)->name), "type");
    }
    arg = std::make_shared<scene::DungeonSceneParameter>(open->id());
  }
  scene.SetArg(arg);
  return arg;
}

void PlayMusicOf(const DungeonContent& content) {
  if (const uint32_t id = content.Master().bgm_id()) audio::Sound::Instance().PlayBGM(audio::CueName::ResolveBGM(id));
}

void PlayStagesOf(DungeonAreaDetailView& view, scene::Scene& scene,
                  const std::shared_ptr<scene::DungeonSceneParameter>& arg) {
  auto& entry = DungeonBattleEntry::For(scene);
  entry.Subscriptions() << view.AreaView().ObserveStage().Subscribe([&entry, arg](const StagePtr& stage) {
    arg->viewAreaId = stage->StageMaster().area_id();
    arg->viewStageId = stage->Id();
    DungeonSelectedStagePrefsUtil::SetSelectedStageId(arg->viewAreaId, arg->viewStageId);
    entry.SelectStage(stage);
  });
  entry.Subscriptions() << view.OnClickStartObservable().Subscribe([&entry](auto) {
    audio::SeHelper::BattleStart();
    entry.Start();
  });
  entry.Subscriptions() << view.OnClickRepeatObservable().Subscribe([&entry](auto) { entry.OpenRepeatSettings(); });
  entry.RunOn(view.OnSkipedObservable(), &DungeonSkip::ShowResult);
  entry.ContinueRun();
}

}  // namespace dungeons
