// The stack of open dialogs, within the display's safe area. A blind behind the top dialog blocks everything below;
// tapping it acts like the back key.

#pragma once

#include <vector>

#include "engine/rx/property.h"
#include "engine/scene/weak.h"
#include "scene/window/elements.h"

namespace scene {

class DialogRoot {
 public:
  // The blind becomes a child of `layer`.
  DialogRoot(engine::SceneObject& layer, engine::SceneObject& blind);

  void Request(const std::shared_ptr<IDialog>& dialog);
  void DisposeAll();
  rx::Observable<bool> ObserveActive() const { return active; }

 private:
  void Remove(const IDialog* dialog);
  void ShowBlind();
  void FadeBlind();

  engine::Weak<engine::SceneObject> blind, below, top;  // `top` contains the top dialog, `below` all others
  std::vector<std::shared_ptr<IDialog>> list;           // the last one is on top
  rx::ReactiveProperty<bool> active;
  rx::CompositeDisposable watches;
  rx::SerialDisposable fading;
};

}  // namespace scene
