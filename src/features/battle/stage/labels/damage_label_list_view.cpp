#include "features/battle/stage/labels/damage_label_list_view.h"

#include <numbers>

#include "engine/camera/camera.h"
#include "engine/loop/frame_loop.h"
#include "engine/random/random.h"
#include "engine/scene/instantiate.h"

namespace battle {
namespace {

constexpr size_t kCachedLabels = 20;

// Places labels on a ring around the character's head. The stride keeps consecutive labels apart.
constexpr int kRingPoints = 12, kRingStride = 5;
constexpr float kRingFluctuation = 0.3f;
constexpr float kSpread = 0.25f;  // by which the ring grows for each place that is taken

struct LabelRing {
  glm::vec2 radii;
  float height;  // the distance of the ring's centre from the spine
};

LabelRing RingOf(figures::CharacterSize size) {
  if (size >= figures::CharacterSize::L) return {{1.3f, 0.9f}, 0.9f};
  return {{0.85f, 0.55f}, 0.55f};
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

void LabelListViewBase::Clear(float shownFor) {
  const auto isOld = [shownFor](const ActiveLabel& label) { return label.view->PlayedSeconds() >= shownFor; };
  for (const ActiveLabel& label : activeLabels) {
    if (!isOld(label)) continue;
    label.view->Object().SetActive(false);
    idleLabels.push_back(label.view);
  }
  std::erase_if(activeLabels, isOld);
}

void LabelListViewBase::Spawn(const DamageLabel& label, const std::function<ScreenPoint(int place)>& at, int places) {
  if (idleLabels.empty()) AddIdleLabel();
  const engine::Weak<DamageLabelView> view = idleLabels.back();
  idleLabels.pop_back();
  view->Object().MoveToFront();
  view->Play(label);
  ScreenPoint where = at(0);
  for (int place = 1; place < places && IsCovered(*view, where); ++place) where = at(place);
  Place(activeLabels.emplace_back(ActiveLabel{view, std::move(where)}));
}

bool LabelListViewBase::IsCovered(const DamageLabelView& view, const ScreenPoint& where) const {
  const auto point = where();
  return point && std::ranges::any_of(activeLabels, [area = view.AreaFrom(*point)](const ActiveLabel& other) {
           const auto from = other.where();
           const engine::Rect taken = other.view->AreaFrom(from.value_or(glm::vec2(0)));
           return from && taken.Contains(area.Clamp(taken.Center()));
         });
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
  const auto beside = [&](int place) -> ScreenPoint {
    return [model = engine::Weak(&model), anchor = spinePosition,
            offset = CalcOffset(size, 1 + kSpread * static_cast<float>(place))]() mutable -> std::optional<glm::vec2> {
      // After the model is destroyed, the label stays at its last position.
      if (model) anchor = {model->Transform().Position().x, anchor.y, model->Transform().Position().z};
      const engine::Camera* const camera = engine::Camera::Main();
      if (!camera) return std::nullopt;
      const glm::vec3 point = camera->WorldToScreen(anchor + camera->Object().Transform().TransformDirection(offset));
      if (point.z <= 0) return std::nullopt;
      return glm::vec2(point);
    };
  };
  Spawn(label, beside, kRingPoints);
}

glm::vec3 DamageLabelListView::CalcOffset(figures::CharacterSize size, float spread) {
  ringIndex = (ringIndex + kRingStride) % kRingPoints;
  const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(ringIndex) / kRingPoints;
  const LabelRing ring = RingOf(size);
  const glm::vec2 radii = ring.radii * engine::SharedRandom().Range(1 - kRingFluctuation, 1 + kRingFluctuation);
  return {spread * radii.x * std::cos(angle), ring.height + spread * radii.y * std::sin(angle), 0};
}

void DamageReserveLabelListView::Play(DamageLabel label, const engine::SceneObject& at) {
  label.isCritical = false;
  Spawn(label, [&at](int) { return [point = glm::vec2(at.Transform().Position())] { return point; }; });
}

}  // namespace battle
