// The elements that the window layers can show. Each attaches itself to the object that it receives.

#pragma once

#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace engine {
class SceneObject;
}

namespace scene {

// The layer keeps a dialog until it is disposed.
class IDialog {
 public:
  virtual ~IDialog() = default;
  virtual void Show(engine::SceneObject& parent) = 0;
  virtual void ChangeParent(engine::SceneObject& parent) = 0;
  virtual void Dispose() = 0;
  virtual rx::Observable<rx::Unit> ObserveDisposed() = 0;
};

// The layer keeps a tutorial while it plays.
class ITutorial {
 public:
  virtual ~ITutorial() = default;
  virtual engine::Task<> Play(engine::SceneObject& parent) = 0;
  virtual bool IsDisposed() const = 0;
  virtual void Dispose() = 0;
  virtual rx::Observable<rx::Unit> ObserveDisposed() = 0;
};

}  // namespace scene
