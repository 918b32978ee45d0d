#include "features/battle/stage/battle_stage.h"

#include "assets/cache/cache_context.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "figures/data/prefab.h"

namespace battle {

engine::Task<BattleStage> BattleStage::Load(uint32_t mapId) {
  figures::RegisterFigureComponents();
  engine::RegisterComponents<BattleCamera, BattleStageEffectView, BattleStageMapView, engine::Light>();

  const assets::CachedRequest request = assets::GetStageMapRequest(mapId);
  co_await *request;
  const std::string id = std::to_string(mapId);
  const auto file = assets::AsyncLoadingManager::Instance().GetData<engine::Asset>(id, id + ".prefab");
  if (!file) throw engine::InvalidOperation("The stage map " + id + " is missing.");
  // Its meshes make it long.
  const auto layout = co_await engine::OnWorker([file] { return engine::Layout::Parse(file->content); });
  auto& background = engine::Build<engine::SceneObject>({.name = file->name, .layout = layout});
  if (!background.Get<BattleStageMapView>() || !background.Get<BattleCamera>() ||
      !background.Get<BattleStageEffectView>()) {
    background.Destroy();
    throw engine::InvalidOperation("The stage map " + id + " lacks its areas, camera or effects.");
  }

  const BattleStage stage{&background, background.Get<BattleStageMapView>(), background.Get<BattleCamera>(),
                          background.Get<BattleStageEffectView>()};
  stage.camera->SetMapView(*stage.mapView);
  co_return stage;
}

}  // namespace battle
