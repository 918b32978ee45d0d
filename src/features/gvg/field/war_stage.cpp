#include "features/gvg/field/war_stage.h"

#include "assets/loading/async_loading_manager.h"
#include "engine/geometry/collider.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/tween/ease.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {
namespace {

constexpr float kWidth = kFieldSize * kCellSize;

void Hide(engine::SceneObject& model, std::string_view name) {
  if (auto* const decoration = model.FindRecursively(name)) decoration->SetActive(false);
}

}  // namespace

void WarStage::Created() {
  engine::SceneObject& ground = engine::SceneObject::Make(std::string(kFieldTapName), &Object());
  ground.Transform().SetPosition({kWidth / 2, -0.5f, kWidth / 2});
  ground.Add<engine::BoxCollider>().size = {kWidth, 1, kWidth};
}

engine::Task<> WarStage::LoadAsync(uint32_t mapId, bool turned) {
  isTurned = turned;
  const auto name = engine::Format(kMapIdFormat, MapNumber(mapId));
  const auto request = assets::AsyncLoadingManager::Instance().Request({.dataPath = name, .names = {name}});
  co_await request;
  const auto prefab = request.GetData<engine::SceneObject>();
  if (!prefab) co_return;

  engine::SceneObject& model = engine::InstantiateChild(*prefab, Object());
  model.Transform().SetLocalPosition({kWidth / 2, 0, kWidth / 2});
  model.Transform().SetLocalAngles({0, turned ? 180.f : 0.f, 0});
  // Hides the parts that only the other side sees.
  Hide(model, turned ? "addition2" : "addition1");
  Hide(model, turned ? "pattern2" : "pattern1");
  if (auto* const effects = model.Get<battle::BattleStageEffectView>()) {
    subscriptions << effects->Initalize(mainCamera->Object());
    effects->Play();
  }
}

void WarStage::ShowPlace(const glm::vec3& target) {
  place = target;
  placeShownAt = engine::FrameLoop::Current().Time().game;
}

void WarStage::LateUpdate() {
  if (!followed) return;
  const glm::vec3 sight = cameraOffset.Get() * (isTurned ? glm::vec3(-1, 1, -1) : glm::vec3(1));
  glm::vec3 middle = followed->Transform().Position();
  if (place) {
    const double seconds = engine::FrameLoop::Current().Time().game - placeShownAt;
    const double part = engine::Easing{engine::Ease::OutCirc}(std::min(seconds / kShowSeconds, 1.0));
    middle = glm::mix(middle, *place, static_cast<float>(part));
  }
  mainCamera->Object().Transform().SetPosition(middle + sight);
  mainCamera->Object().Transform().LookAt(middle);
}

}  // namespace gvg
