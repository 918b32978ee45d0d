#include "features/battle/stage/battle_stage.h"

#include "assets/cache/cache_context.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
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
  const auto prefab = assets::AsyncLoadingManager::Instance().GetData<engine::SceneObject>(id, id + ".prefab");
  if (!prefab || !prefab->Get<BattleStageMapView>() || !prefab->Get<BattleCamera>() ||
      !prefab->Get<BattleStageEffectView>()) {
    throw engine::InvalidOperation("The stage map " + id + " is missing, or lacks its areas, camera or effects.");
  }

  engine::SceneObject& background = engine::ActivateOnInstantiated(engine::Instantiate(*prefab));
  const BattleStage stage{&background, background.Get<BattleStageMapView>(), background.Get<BattleCamera>(),
                          background.Get<BattleStageEffectView>()};
  stage.camera->SetMapView(*stage.mapView);
  co_return stage;
}

}  // namespace battle
