// The stack of open dialogs, in the part of the display that nothing hides. A blind lies behind the top one and keeps
// taps off everything below; a tap on it does what the back key does.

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

  engine::Weak<engine::SceneObject> blind, below, top;  // for the other dialogs, and for the top one on the blind
  std::vector<std::shared_ptr<IDialog>> list;           // the last one is on top
  rx::ReactiveProperty<bool> active;
  rx::CompositeDisposable watches;
};

}  // namespace scene
