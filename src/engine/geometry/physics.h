// Asks what is solid where, and tells components what touches them.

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

// The nearest one. What the ray or the ball touches at its start doesn't count.
std::optional<Hit> Raycast(const Ray& ray, float length = kAnyLength, uint32_t layers = kAllLayers,
                           Triggers triggers = Triggers::Count);
std::optional<Hit> SphereCast(const Ray& ray, float radius, float length = kAnyLength, uint32_t layers = kAllLayers,
                              Triggers triggers = Triggers::Count);
// All on the way, the nearest first.
std::vector<Hit> RaycastAll(const Ray& ray, float length = kAnyLength, uint32_t layers = kAllLayers,
                            Triggers triggers = Triggers::Count);

// Hears when another collider begins or ceases to share room with one of its object, if one of the two is a trigger.
// Looked at in each fixed step. What is destroyed or switched off is not told; ask the handle you kept.
class TriggerHandler {
 public:
  virtual ~TriggerHandler() = default;
  virtual void OnTriggerEnter(Collider& other) = 0;
  virtual void OnTriggerExit(Collider&) {}
};

}  // namespace engine
