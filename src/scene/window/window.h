// The layers above every screen: dialogs, notifications, tutorials and taps. They persist when scenes change, and a
// soft reset recreates them.
//
//   Window::Instance().RequestDialog(dialog);

#pragma once

#include <array>
#include <glm/vec2.hpp>
#include <memory>

#include "engine/rx/subject.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace scene {

class DialogRoot;
class IDialog;
class ITutorial;
class TapEffectRoot;
class TapEffectView;

class Window : public engine::Component {
 public:
  // From back to front.
  enum class Hierarchy { GeneralUI, Mask, IndicatorUI, Dialog, Tutorial, TapEffect };

  Window();
  ~Window() override;
  static bool Exists();
  static Window& Instance();

  // Requests are ignored during a soft reset.
  void RequestDialog(const std::shared_ptr<IDialog>& dialog);
  void RequestTutorial(const std::shared_ptr<ITutorial>& tutorial);
  void RequestTapEffect(glm::vec2 screenPoint);
  // Disposed when the scene changes.
  void AddDisposable(const rx::Disposable& disposable);

  // Emits whether a dialog is open, at once and at each change.
  rx::Observable<bool> ObserveDialogActiveChanged() const;
  // Emits at every request, even if it is ignored.
  rx::Observable<rx::Unit> ObserveRequestedTutorial() const { return requestedTutorial; }
  TapEffectRoot& GetTapEffectWindow() { return *tapEffects; }
  engine::SceneObject& GetChild(Hierarchy layer) const { return *children[static_cast<size_t>(layer)]; }

  // ---- For the router.
  void ActiveMask(bool isActive);  // the black mask between two scenes, after a second with the "connecting" sign
  bool IsMasked() const { return isMasked; }
  void Clear() { ofScene.Clear(); }
  void Disable();
  void Reboot();

 protected:
  void Created() override;
  void Destroyed() override;

 private:
  void CreateChildren();

  engine::Template<engine::Image> blind{this, "blind",
                                        engine::LaidOut{R"({ "color": "shade", "raycastTarget": true })"}};
  engine::Template<TapEffectView> tapEffect{this, "tapEffect"};
  std::array<engine::Weak<engine::SceneObject>, 6> children;
  engine::Weak<engine::Image> mask;
  bool isMasked = false;
  rx::SerialDisposable unmasking, busySign;
  std::unique_ptr<DialogRoot> dialogs;
  std::unique_ptr<TapEffectRoot> tapEffects;
  rx::CompositeDisposable tutorials;
  rx::CompositeDisposable ofScene;
  rx::Subject<rx::Unit> requestedTutorial;
};

}  // namespace scene
