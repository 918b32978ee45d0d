// The clock of a field: all its characters slow down and stop together.

#pragma once

#include <algorithm>
#include <memory>

#include "engine/loop/frame_loop.h"
#include "engine/rx/property.h"

namespace home {

class FieldTime {
 public:
  float LocalScale() const { return scale.Value(); }
  void SetLocalScale(float value) { scale = std::clamp(value, 0.f, 100.f); }
  // Includes the engine's time scale.
  float Scale() const { return LocalScale() * static_cast<float>(engine::FrameLoop::Current().Time().scale); }
  float DeltaTime() const { return LocalScale() * static_cast<float>(engine::FrameLoop::Current().Time().delta); }
  rx::Observable<float> ObserveTimeScale() const { return scale; }

 private:
  rx::ReactiveProperty<float> scale{1.f};
};

using FieldTimePtr = std::shared_ptr<const FieldTime>;

}  // namespace home
