/*
 * Opens a popup over the whole canvas of its target and closes it through one mask button, which
 * receives both outside taps and the back key. Open attaches and stretches the object first,
 * because MoveTo then measures the card and the target in their final canvas. The target's
 * subscriptions also hold a handle that destroys the popup.
 */
#include "ui/dialogs/popup_view.h"

#include "engine/device/services.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/rect_transform.h"
#include "scene/back_key_event.h"
#include "ui/sounds/control_sounds.h"

namespace ui {
namespace {

// Null if there is no canvas.
engine::SceneObject* OutermostCanvas(engine::SceneObject& object) {
  engine::SceneObject* outermost = nullptr;
  // Keeps climbing after a match, so the last canvas found is the outermost.
  for (engine::SceneObject* above = &object; above; above = above->Parent()) {
    if (above->Get<engine::Canvas>()) outermost = above;
  }
  return outermost;
}

}  // namespace

// Each axis is decided alone. With bounds 0 to 1000 and size 300, a target at 900 would end at
// 1200, so the corner flips to 600. If flipping would pass the lower bound, the corner stops
// there.
glm::vec2 PlacePopup(glm::vec2 target, glm::vec2 size, glm::vec2 boundsMin, glm::vec2 boundsMax) {
  glm::vec2 corner = target;
  for (const int axis : {0, 1}) {
    if (corner[axis] + size[axis] > boundsMax[axis])
      corner[axis] = std::max(boundsMin[axis], corner[axis] - size[axis]);
  }
  return corner;
}

PopupView::PopupView() = default;
PopupView::~PopupView() = default;

void PopupView::Open(engine::RectTransform& target) {
  // Don't use the target as the parent, as its list would clip the popup.
  Object().SetParent(OutermostCanvas(target.Object()));
  engine::RectTransform::Of(Object()).Fill();
  MoveTo(target);
  subscriptions << maskButton->ObserveClick().Subscribe([this](auto) { Close(); });
  subscriptions << scene::BackKeyEvent::RedirectTo(*maskButton);
  // The popup may have closed long before its target goes, hence the weak reference.
  target.Subscriptions() << rx::Disposable([popup = engine::Weak<PopupView>(this)] {
    if (popup) popup->Object().Destroy();
  });
}

void PopupView::Close() {
  Play(SoundEffect::CloseSubMenu);
  Object().Destroy();
}

void PopupView::MoveTo(const engine::RectTransform& target) {
  // The card's size depends on content filled in just before, so its corners are valid only after
  // a layout pass.
  engine::LayoutNow(Object());
  const engine::Screen& screen = engine::AppServices().screen;
  // Converts device pixels to canvas units: with a canvas width of 1000 on 2000 pixels, a safe
  // area starting at x = 100 starts at 50.
  const float scale = engine::ScreenRect().width / static_cast<float>(screen.size.width);
  const glm::vec2 safeMin = glm::vec2(screen.safeArea.x, screen.safeArea.y) * scale;
  const glm::vec2 safeMax = safeMin + glm::vec2(screen.safeArea.width, screen.safeArea.height) * scale;

  engine::RectTransform& card = engine::RectTransform::Of(*core);
  const auto from = card.WorldCorners(), around = target.WorldCorners();
  const glm::vec2 corner = PlacePopup(glm::vec2(around[0] + around[2]) / 2.f, from[2] - from[0], safeMin, safeMax);
  // Moves by the difference between wanted and current corner, so the card's pivot doesn't matter.
  card.SetAnchoredPosition(card.AnchoredPosition() + corner - glm::vec2(from[0]));
}

}  // namespace ui
