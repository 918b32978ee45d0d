/*
 * Walks the object tree once and sorts what it finds into canvas items, models and world effects.
 * Each object passes its transform, clip, alpha and canvas order down by value, so changes reach
 * its children but not its siblings. Canvas items are collected in tree order and then sorted by
 * canvas order, which gives the order of drawing.
 */
#include "engine/drawing/scene_snapshot.h"

#include <unordered_map>

#include "engine/effects/emitter.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/background_blur.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

enum class DrawingRole { None, Graphic, Canvas, Group, Mask, Model, Effect, Blur };

DrawingRole FindRole(const Component* component) {
  if (dynamic_cast<const Graphic*>(component)) return DrawingRole::Graphic;
  if (dynamic_cast<const Canvas*>(component)) return DrawingRole::Canvas;
  if (dynamic_cast<const CanvasGroup*>(component)) return DrawingRole::Group;
  if (dynamic_cast<const RectMask*>(component)) return DrawingRole::Mask;
  if (dynamic_cast<const MeshRenderer*>(component)) return DrawingRole::Model;
  if (dynamic_cast<const ParticleSource*>(component)) return DrawingRole::Effect;
  if (dynamic_cast<const BackgroundBlur*>(component)) return DrawingRole::Blur;
  return DrawingRole::None;
}

// Cached by class: several dynamic casts for each component would take most of a frame's time.
DrawingRole RoleOf(const Component& component) {
  static std::unordered_map<const std::type_info*, DrawingRole> roles;
  // typeid gives the object's real class, so a derived class gets its own entry. A new entry
  // starts as None and is filled at once.
  const auto [known, isNew] = roles.try_emplace(&typeid(component));
  if (isNew) known->second = FindRole(&component);
  return known->second;
}

// The corners are ordered again after the transform, as a negative scale swaps them. A mask
// outside the clip shrinks to nothing: with a clip from 0 to 100, a mask from 120 to 150 becomes
// 100 to 100, and its width of 0 drops the items within.
Rect ClippedBy(const Rect& clip, const Rect& mask, const glm::mat4& toWorld) {
  const glm::vec2 a = toWorld * glm::vec4(mask.Min(), 0, 1), b = toWorld * glm::vec4(mask.Max(), 0, 1);
  return Rect::Between(clip.Clamp(glm::min(a, b)), clip.Clamp(glm::max(a, b)));
}

// `item` contains the values inherited from parent objects.
void GatherTree(const SceneObject& object, CanvasItem item, bool onCanvas, SceneSnapshot& snapshot) {
  if (!object.IsActive() || object.IsDestroyed()) return;
  item.toWorld *= object.Transform().LocalToParent();
  item.layer = object.Layer();
  // Kept until all components are seen, so that a group or mask on the same object applies
  // whatever their order.
  Graphic* graphic = nullptr;
  const ParticleSource* effect = nullptr;
  for (Component* const component : object.Components()) {
    const DrawingRole role = RoleOf(*component);
    if (!component->IsEnabled()) {
      // A disabled canvas ends the walk here, so its children aren't drawn either. Other disabled
      // components are just skipped.
      if (role == DrawingRole::Canvas) return;
    } else if (role == DrawingRole::Graphic) {
      graphic = static_cast<Graphic*>(component);
    } else if (role == DrawingRole::Canvas) {
      item.order = static_cast<Canvas*>(component)->SortingOrder();
      onCanvas = true;
    } else if (role == DrawingRole::Group) {
      item.alpha *= static_cast<CanvasGroup*>(component)->Alpha();
    } else if (role == DrawingRole::Mask) {
      item.clip = ClippedBy(item.clip, static_cast<RectMask*>(component)->Rectangle().Rect(), item.toWorld);
    } else if (role == DrawingRole::Model) {
      snapshot.models.push_back({static_cast<MeshRenderer*>(component), item.toWorld});
    } else if (role == DrawingRole::Effect) {
      // The exchange below clears the pointer, or an effect in the world would become a canvas
      // item too.
      effect = static_cast<ParticleSource*>(component);
      // Effects among widgets are drawn even without a canvas, as widgets are.
      if (!onCanvas && !RectTransform::Find(object)) snapshot.effects.push_back(std::exchange(effect, nullptr));
    } else if (role == DrawingRole::Blur) {
      const auto* const blur = static_cast<BackgroundBlur*>(component);
      // Added at once, before the object's own graphic, which therefore stays sharp on top of the
      // blur.
      if (blur->amount > 0) snapshot.canvasItems.push_back({.blur = blur, .order = item.order, .layer = item.layer});
    }
  }
  if ((graphic || effect) && item.alpha > 0 && item.clip.width > 0 && item.clip.height > 0) {
    CanvasItem& drawn = snapshot.canvasItems.emplace_back(item);
    drawn.graphic = graphic;
    drawn.effect = effect;
  }
  // Children follow their parent and so cover it.
  for (size_t i = 0; i < object.ChildCount(); ++i) GatherTree(object.ChildAt(i), item, onCanvas, snapshot);
}

}  // namespace

SceneSnapshot GatherScene() {
  SceneSnapshot snapshot;
  for (const auto& root : SceneWorld::Current().roots) GatherTree(*root, {.clip = ScreenRect()}, false, snapshot);
  // The sort must be stable to keep tree order within a canvas order: 0, 5, 0 becomes both zeros
  // in their old sequence, then 5.
  if (!std::ranges::is_sorted(snapshot.canvasItems, {}, &CanvasItem::order))
    std::ranges::stable_sort(snapshot.canvasItems, {}, &CanvasItem::order);
  return snapshot;
}

}  // namespace engine
