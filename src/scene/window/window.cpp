#include "scene/window/window.h"

#include <utility>

#include "app/busy/connect_indicator.h"
#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/text/names.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "scene/back_key_event.h"
#include "scene/keep_this_frame.h"
#include "scene/window/dialog_root.h"
#include "scene/window/elements.h"
#include "scene/window/tap_effect.h"

namespace scene {
namespace {

engine::Weak<Window> window;

constexpr int kOverAllScenes = 10000;

engine::Task<> Play(std::shared_ptr<ITutorial> tutorial, engine::Weak<engine::SceneObject> layer) {
  co_await tutorial->Play(*layer);
}

// Hides the sign while a dialog is open, as nothing loads before the player has answered it.
engine::Task<> ShowSignOfLongWait(rx::Observable<bool> hasDialog) {
  co_await engine::Seconds(1, engine::Clock::Unscaled);
  rx::Guard sign;
  const rx::Guard watching(hasDialog.Subscribe([&sign](bool isOpen) {
    sign = isOpen ? rx::Guard() : app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::SceneChange);
  }));
  co_await engine::Never();
}

}  // namespace

Window::Window() = default;
Window::~Window() = default;

bool Window::Exists() { return static_cast<bool>(window); }
Window& Window::Instance() {
  if (!window) throw engine::NullReference("There is no Window yet; test Window::Exists() where that may be.");
  return *window;
}

void Window::Created() {
  window = this;
  Object().DontDestroyOnLoad();
  engine::Canvas& canvas = Object().GetOrAdd<engine::Canvas>();
  canvas.SetSortingOrder(kOverAllScenes);
  canvas.Rectangle().Fill();
  CreateChildren();
  subscriptions << WatchBackKey();
}

void Window::Destroyed() {
  busySign.Dispose();  // or closing the dialogs would show it
  if (dialogs) dialogs->DisposeAll();
}

void Window::CreateChildren() {
  for (size_t i = 0; i < children.size(); ++i) {
    engine::SceneObject& layer = engine::SceneObject::Make(engine::EnumName(static_cast<Hierarchy>(i)), &Object());
    engine::RectTransform::Of(layer).Fill();
    children[i] = layer;
  }
  mask = GetChild(Hierarchy::Mask).Add<engine::Image>();
  mask->SetColor(engine::kBlack);
  mask->SetEnabled(false);

  engine::SceneObject& layer = GetChild(Hierarchy::Dialog);
  engine::Image& backdrop = engine::Instantiate(*blind, &layer);
  backdrop.Rectangle().Fill();
  backdrop.Object().SetActive(false);
  dialogs = std::make_unique<DialogRoot>(layer, backdrop.Object());
  tapEffects = std::make_unique<TapEffectRoot>(GetChild(Hierarchy::TapEffect));
  tapEffects->CreateCache(*tapEffect);
}

void Window::RequestDialog(const std::shared_ptr<IDialog>& dialog) {
  if (IsEnabled()) dialogs->Request(dialog);
}

void Window::RequestTutorial(const std::shared_ptr<ITutorial>& tutorial) {
  requestedTutorial.OnNext({});
  if (!IsEnabled() || tutorial->IsDisposed()) return;
  // All tutorials end with this one.
  const auto end = [this, weak = std::weak_ptr(tutorial)](auto) {
    if (const auto ending = weak.lock()) KeepThisFrame(ending);
    tutorials.Clear();
  };
  tutorials << Play(tutorial, GetChild(Hierarchy::Tutorial)).Owned() << tutorial->ObserveDisposed().Subscribe(end);
}

void Window::RequestTapEffect(glm::vec2 screenPoint) {
  if (IsEnabled()) tapEffects->Request(screenPoint);
}

void Window::AddDisposable(const rx::Disposable& disposable) {
  if (IsEnabled()) ofScene << disposable;
}

rx::Observable<bool> Window::ObserveDialogActiveChanged() const { return dialogs->ObserveActive(); }

// Keep the mask for another frame, since the next one's touches were made before the player saw the new scene.
void Window::ActiveMask(bool isActive) {
  if (std::exchange(isMasked, isActive) != isActive)
    busySign = isActive ? ShowSignOfLongWait(dialogs->ObserveActive()).Owned() : rx::Disposable();
  mask->SetTint(isActive ? engine::kWhite : engine::kClear);
  if (isActive) mask->SetEnabled(true);
  unmasking =
      isActive ? rx::Disposable() : engine::FrameLoop::Current().AfterFrames(1, [this] { mask->SetEnabled(false); });
}

void Window::Disable() {
  dialogs->DisposeAll();
  SetEnabled(false);
  for (const auto& layer : children) {
    if (layer != &mask->Object()) layer->SetActive(false);
  }
}

void Window::Reboot() {
  tutorials.Clear();
  for (const auto& layer : children) layer->Destroy();
  CreateChildren();
  ActiveMask(std::exchange(isMasked, false));  // the sign ended with the services
  SetEnabled(true);
}

}  // namespace scene
