// Copies the dimensions of a template capsule to others.

#pragma once

#include "engine/geometry/collider.h"

namespace engine {

struct ColliderUtil {
  static void Copy(CapsuleCollider& target, const CapsuleCollider& source) {
    target.isTrigger = source.isTrigger.Get();
    target.material = source.material.Get();
    target.center = source.center.Get();
    target.radius = source.radius.Get();
    target.height = source.height.Get();
    target.direction = source.direction.Get();
  }
};

}  // namespace engine
