#include "scene/window/dialog_root.h"

#include <algorithm>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/rect_transform.h"
#include "scene/back_key_event.h"
#include "scene/keep_this_frame.h"
#include "scene/window/safe_area.h"

namespace scene {
namespace {

double Now() { return engine::FrameLoop::Current().Time().unscaled; }

// Detects clicks beside a dialog. Clicks inside don't count, even if nothing handles them. Neither does the second
// click of a double click that has opened the dialog or closed the one above it.
struct ClickBeside : engine::Component, engine::PointerClickHandler {
  void OnPointerClick(engine::PointerEvent& event) override {
    constexpr double kDoubleClick = 0.5;
    if (event.hit == &Object() && Now() - onTopSince > kDoubleClick) BackKeyEvent::PressBeside();
  }

  double onTopSince = 0;
};

engine::SceneObject& MakeFrame(const std::string& name, engine::SceneObject& parent) {
  engine::SceneObject& frame = engine::SceneObject::Make(name, &parent);
  engine::RectTransform::Of(frame).Fill();
  frame.Add<SafeAreaBounds>();
  return frame;
}

}  // namespace

DialogRoot::DialogRoot(engine::SceneObject& layer, engine::SceneObject& blind)
    : blind(blind), below(MakeFrame("below", layer)), top(MakeFrame("top", blind)) {
  below->SetActive(false);
  blind.MoveToFront();
  blind.Add<ClickBeside>();
}

void DialogRoot::Request(const std::shared_ptr<IDialog>& dialog) {
  if (list.empty()) {
    active = true;
    blind->MoveToFront();  // some results lie on this layer too
    ShowBlind();
  } else {
    below->SetActive(true);
    list.back()->ChangeParent(*below);
  }
  list.push_back(dialog);
  watches << dialog->ObserveDisposed().First().Subscribe([this, gone = dialog.get()](auto) { Remove(gone); });
  blind->Get<ClickBeside>()->onTopSince = Now();
  dialog->Show(*top);  // it may already have ended
}

void DialogRoot::DisposeAll() {
  // Dispose from the bottom up, so that no dialog comes to the top meanwhile.
  for (const auto& dialog : std::vector(list)) dialog->Dispose();
}

void DialogRoot::Remove(const IDialog* dialog) {
  const auto found = std::ranges::find(list, dialog, &std::shared_ptr<IDialog>::get);
  if (found == list.end()) return;
  const bool wasOnTop = found + 1 == list.end();
  KeepThisFrame(*found);
  list.erase(found);
  if (!blind) return;  // the window itself was destroyed
  // Move the next dialog first: disabling its parent would also disable and enable all its components.
  if (wasOnTop && !list.empty()) {
    blind->Get<ClickBeside>()->onTopSince = Now();
    list.back()->ChangeParent(*top);
  }
  below->SetActive(list.size() > 1);
  if (!list.empty()) return;
  FadeBlind();
  active = false;
}

void DialogRoot::ShowBlind() {
  fading.Clear();
  auto& image = *blind->Get<engine::Image>();
  image.SetTint(engine::kWhite);
  image.SetRaycastTarget(true);
  blind->SetActive(true);
}

// The next dialog often opens a few frames later, when its request is answered. The screen would flash between them, so
// the blind fades, slowly at first.
void DialogRoot::FadeBlind() {
  auto& image = *blind->Get<engine::Image>();
  image.SetRaycastTarget(false);
  fading = engine::Tween::FromTo(1.f, 0.f, 0.15, [&image](float a) { image.SetTint(engine::kWhite.WithAlpha(a)); })
               .SetEase(engine::Ease::InCubic)
               .SetUpdate(engine::UpdateKind::Normal, engine::Clock::Unscaled)
               .SetTarget(image)
               .OnComplete([&image] { image.Object().SetActive(false); })
               .Play()
               .Owned();
}

}  // namespace scene
