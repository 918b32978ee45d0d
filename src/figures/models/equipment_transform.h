// Keeps an object at a moving attach point, after each animation, while this exists.

#pragma once

#include "engine/loop/frame_loop.h"
#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"

namespace figures {

class EquipmentTransform {
 public:
  EquipmentTransform(engine::Weak<engine::SceneObject> target, engine::Weak<engine::SceneObject> location) {
    frames << engine::FrameLoop::Current().Every(engine::Phase::LateUpdate, [this, target, location] {
      if (!target || !location) return;
      target->Transform().SetPosition(location->Transform().Position());
      target->Transform().SetRotation(location->Transform().Rotation());
      updated.OnNext({});
    });
  }

  // Emits after each update.
  rx::Observable<rx::Unit> ObservableUpdate() const { return updated.Observe(); }

 private:
  rx::Subject<rx::Unit> updated;
  rx::CompositeDisposable frames;
};

}  // namespace figures
