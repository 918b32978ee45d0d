#include "features/battle/stage/labels/damage_label_list_view.h"

#include <numbers>

#include "engine/camera/camera.h"
#include "engine/loop/frame_loop.h"
#include "engine/random/random.h"
#include "engine/scene/instantiate.h"

namespace battle {
namespace {

constexpr size_t kCachedLabels = 20;

// Places labels on a ring around the character. The stride keeps consecutive labels apart.
constexpr int kRingPoints = 12, kRingStride = 5;
constexpr float kRingFluctuation = 0.3f;

struct LabelRing {
  glm::vec2 radii;
  float height;  // the distance of the ring's centre from the spine
};

LabelRing RingOf(figures::CharacterSize size) {
  if (size >= figures::CharacterSize::L) return {{1.f, 0.6f}, 0.5f};
  return {{0.6f, 0.25f}, 0.1f};
}

}  // namespace

void LabelListViewBase::AddIdleLabel() {
  DamageLabelView& label = engine::InstantiateChild(*viewPrefab, Object());
  label.Object().SetActive(false);
  idleLabels.emplace_back(&label);
}

void LabelListViewBase::ResetCacheNum() {
  while (idleLabels.size() < kCachedLabels) AddIdleLabel();
  for (; idleLabels.size() > kCachedLabels; idleLabels.pop_back()) idleLabels.back()->Object().Destroy();
}

void LabelListViewBase::Spawn(const DamageLabel& label, ScreenPoint where) {
  if (idleLabels.empty()) AddIdleLabel();
  const ActiveLabel& spawned = activeLabels.emplace_back(ActiveLabel{idleLabels.back(), std::move(where)});
  idleLabels.pop_back();
  spawned.view->Object().MoveToFront();
  spawned.view->Play(label);
  Place(spawned);
}

void LabelListViewBase::Place(const ActiveLabel& label) {
  const auto point = label.view->IsPlaying() ? label.where() : std::nullopt;
  label.view->Object().SetActive(point.has_value());
  if (point) label.view->PlaceAt(*point);
}

void LabelListViewBase::LateUpdate() {
  for (const ActiveLabel& label : activeLabels) {
    label.view->UpdateTimer(static_cast<float>(engine::FrameLoop::Current().Time().delta));
    Place(label);
    if (!label.view->IsPlaying()) idleLabels.push_back(label.view);
  }
  std::erase_if(activeLabels, [](const ActiveLabel& label) { return !label.view->IsPlaying(); });
}

void DamageLabelListView::Play(const DamageLabel& label, const glm::vec3& spinePosition, engine::SceneObject& model,
                               figures::CharacterSize size) {
  Spawn(label,
        [model = engine::Weak(&model), anchor = spinePosition,
         offset = CalcOffset(size)]() mutable -> std::optional<glm::vec2> {
          // After the model is destroyed, the label stays at its last position.
          if (model) anchor = {model->Transform().Position().x, anchor.y, model->Transform().Position().z};
          const engine::Camera* const camera = engine::Camera::Main();
          if (!camera) return std::nullopt;
          const glm::vec3 point =
              camera->WorldToScreen(anchor + camera->Object().Transform().TransformDirection(offset));
          if (point.z <= 0) return std::nullopt;
          return glm::vec2(point);
        });
}

glm::vec3 DamageLabelListView::CalcOffset(figures::CharacterSize size) {
  ringIndex = (ringIndex + kRingStride) % kRingPoints;
  const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(ringIndex) / kRingPoints;
  const LabelRing ring = RingOf(size);
  const glm::vec2 radii = ring.radii * engine::SharedRandom().Range(1 - kRingFluctuation, 1 + kRingFluctuation);
  return {radii.x * std::cos(angle), ring.height + radii.y * std::sin(angle), 0};
}

void DamageReserveLabelListView::Play(DamageLabel label, const engine::SceneObject& at) {
  label.isCritical = false;
  Spawn(label, [point = glm::vec2(at.Transform().Position())] { return point; });
}

}  // namespace battle
