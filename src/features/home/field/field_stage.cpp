#include "features/home/field/field_stage.h"

#include "app/settings/game_graphics.h"
#include "app/settings/graphics_settings.h"
#include "assets/cache/cache_context.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/camera/camera.h"
#include "engine/errors.h"
#include "engine/geometry/collider.h"
#include "engine/geometry/navigation.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "figures/data/prefab.h"

namespace home {

engine::Task<engine::Weak<engine::SceneObject>> LoadFieldStage(uint32_t mapId,
                                                               engine::Weak<engine::SceneObject> parent) {
  figures::RegisterFigureComponents();
  engine::RegisterComponents<engine::BoxCollider, engine::Light, engine::NavObstacle>();

  const assets::CachedRequest request = assets::GetStageMapRequest(mapId);
  co_await *request;
  if (!parent) throw engine::Cancelled();
  const auto prefab = request->GetData<engine::SceneObject>();
  if (!prefab) throw engine::InvalidOperation("The stage map " + std::to_string(mapId) + " is missing.");

  engine::SceneObject& stage = engine::ActivateOnInstantiated(engine::Instantiate(*prefab, parent.Get()));
  stage.Subscriptions() << rx::Disposable([request] {});
  auto* const camera = parent->GetInChildren<engine::Camera>();
  stage.Add<app::GameGraphics>().Configure(stage, false, camera);
  if (camera) camera->farPlane = app::GraphicsSettings::Tier().fieldFarClipDistance;
  co_return stage;
}

}  // namespace home
