// Ray casts, and notification of components when other colliders touch them.

#pragma once

#include <vector>

#include "engine/geometry/collider.h"
#include "engine/scene/layers.h"

namespace engine {

struct Hit : Impact {
  Collider* collider;
};

enum class Triggers { Count, Ignored };

inline constexpr float kAnyLength = 10000;

// Returns the nearest collider on the way of a ray or a ball. Colliders that it touches at its start are ignored.
std::optional<Hit> Raycast(const Ray& ray, float length = kAnyLength, uint32_t layers = kAllLayers,
                           Triggers triggers = Triggers::Count);
std::optional<Hit> SphereCast(const Ray& ray, float radius, float length = kAnyLength, uint32_t layers = kAllLayers,
                              Triggers triggers = Triggers::Count);
// Returns all colliders on the way, the nearest first.
std::vector<Hit> RaycastAll(const Ray& ray, float length = kAnyLength, uint32_t layers = kAllLayers,
                            Triggers triggers = Triggers::Count);

// Notified when a collider begins or ceases to overlap one on the same object, if either is a trigger. Checked in each
// fixed step. Destroyed or disabled colliders aren't reported; keep a weak handle to notice them.
class TriggerHandler {
 public:
  virtual ~TriggerHandler() = default;
  virtual void OnTriggerEnter(Collider& other) = 0;
  virtual void OnTriggerExit(Collider&) {}
};

}  // namespace engine
