/*
 * Keeps the enabled colliders in a World, which answers what a ray or ball hits and tells handlers
 * which overlaps with triggers began or ended. Casts walk the current list at once, while overlaps
 * are found in each fixed step and compared with the pairs of the step before. Both ask the
 * colliders for their world shapes anew, so moving or scaling an object needs no notice here.
 */
#include "engine/geometry/physics.h"

#include <algorithm>

#include "engine/loop/callback_list.h"
#include "engine/loop/per_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

using Contact = std::pair<Weak<Collider>, Weak<Collider>>;

class World {
 public:
  // The callback holds `this`, so the destructor has to end the subscription.
  World() : steps(FrameLoop::Current().Every(Phase::FixedStep, [this] { FindContacts(); })) {}
  ~World() { steps.Dispose(); }

  void Add(Collider& collider) { colliders.push_back(&collider); }
  // Dropping the pairs keeps later steps from reporting an exit, and lets a collider that is
  // enabled again enter anew.
  void Remove(Collider& collider) {
    std::erase(colliders, &collider);
    std::erase_if(contacts, [&](const Contact& c) { return c.first == &collider || c.second == &collider; });
  }

  // `found` runs while the list is being walked, so it must not enable or disable colliders.
  template <class F>
  void Cast(const Ray& ray, float radius, float length, uint32_t layers, Triggers triggers, const F& found) const {
    for (Collider* const collider : colliders) {
      // Bit n of the mask stands for layer n: a mask of 8 lets only layer 3 pass, as 8 >> 3 is 1.
      if (!(layers >> collider->Object().Layer() & 1)) continue;
      if (collider->isTrigger && triggers == Triggers::Ignored) continue;
      if (const auto touch = engine::Cast(ray, radius, length, collider->WorldShape())) found(Hit{*touch, collider});
    }
  }

 private:
  static bool Hears(const Collider& collider) { return collider.Object().Get<TriggerHandler>() != nullptr; }

  void FindContacts() {
    std::vector<Contact> now;
    for (Collider* const one : colliders) {
      if (!Hears(*one)) continue;
      const Shape shape = one->WorldShape();
      for (Collider* const other : colliders) {
        // If both objects have handlers, the pair is found twice, once from each side, so that
        // both are told.
        const bool counts = &other->Object() != &one->Object() && (one->isTrigger || other->isTrigger);
        if (counts && Overlap(shape, other->WorldShape())) now.emplace_back(one, other);
      }
    }
    // The new pairs are stored before anyone is told, and the loops below walk local copies,
    // because a handler that disables a collider changes `contacts` through Remove.
    const auto before = std::exchange(contacts, now);
    for (const auto& contact : before) {
      if (std::ranges::find(now, contact) == now.end()) Tell(contact, &TriggerHandler::OnTriggerExit);
    }
    for (const auto& contact : now) {
      if (std::ranges::find(before, contact) == before.end()) Tell(contact, &TriggerHandler::OnTriggerEnter);
    }
  }

  static void Tell(const Contact& contact, void (TriggerHandler::*what)(Collider&)) {
    if (!contact.first) return;
    for (Component* const component : contact.first->Object().Components()) {
      auto* const handler = dynamic_cast<TriggerHandler*>(component);
      // The other collider is checked for each handler, as an earlier one may have destroyed it.
      if (handler && contact.second) RunContained([&] { (handler->*what)(*contact.second); });
    }
  }

  std::vector<Collider*> colliders;  // enabled colliders
  std::vector<Contact> contacts;     // from the observing component's side
  rx::Disposable steps;
};

// Round shapes stay round: the largest scale applies to all axes.
float Largest(const glm::vec3& scale) { return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}); }

std::optional<Hit> Nearest(const Ray& ray, float radius, float length, uint32_t layers, Triggers triggers) {
  std::optional<Hit> nearest;
  PerLoop<World>().Cast(ray, radius, length, layers, triggers, [&](const Hit& hit) {
    // At equal distances, the collider that was enabled first wins.
    if (!nearest || hit.distance < nearest->distance) nearest = hit;
  });
  return nearest;
}

}  // namespace

void Collider::Enabled() { PerLoop<World>().Add(*this); }
void Collider::Disabled() { PerLoop<World>().Remove(*this); }

Shape SphereCollider::WorldShape() const {
  const Transform& place = Object().Transform();
  const glm::vec3 middle = place.TransformPoint(center);
  return Capsule{middle, middle, radius * Largest(place.Scale())};
}

Shape CapsuleCollider::WorldShape() const {
  const Transform& place = Object().Transform();
  const glm::vec3 scale = glm::abs(place.Scale());
  const int along = std::clamp<int>(direction, 0, 2);
  const float thickness = radius * std::max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
  glm::vec3 axis{0};
  // The height includes the round ends: height 2, radius 0.5 and scale 1 give 2 / 2 - 0.5 = 0.5 to
  // each side. If the height is too small for the thickness, the axis shrinks to 0 and a ball
  // remains.
  axis[along] = std::max(0.f, height * scale[along] / 2 - thickness);
  const glm::vec3 middle = place.TransformPoint(center), end = place.Rotation() * axis;
  return Capsule{middle - end, middle + end, thickness};
}

Shape BoxCollider::WorldShape() const {
  const Transform& place = Object().Transform();
  // Half sizes must not be negative, as points are clamped between -half and half; a mirroring
  // scale of -2 with size 1 gives 1.
  return OrientedBox{place.TransformPoint(center), glm::abs(size.Get() * place.Scale()) / 2.f, place.Rotation()};
}

Shape MeshCollider::WorldShape() const {
  const Transform& place = Object().Transform();
  // The copy shares the heights, so only its placement and factors change. A height map has no
  // rotation, so the object's isn't applied.
  HeightMap placed = ground;
  const float scale = Largest(place.Scale());
  placed.corner = place.Position() + ground.corner * scale;
  placed.cell *= scale;
  placed.scale *= scale;
  return placed;
}

std::optional<Hit> Raycast(const Ray& ray, float length, uint32_t layers, Triggers triggers) {
  return Nearest(ray, 0, length, layers, triggers);
}

std::optional<Hit> SphereCast(const Ray& ray, float radius, float length, uint32_t layers, Triggers triggers) {
  return Nearest(ray, radius, length, layers, triggers);
}

std::vector<Hit> RaycastAll(const Ray& ray, float length, uint32_t layers, Triggers triggers) {
  std::vector<Hit> hits;
  PerLoop<World>().Cast(ray, 0, length, layers, triggers, [&](const Hit& hit) { hits.push_back(hit); });
  std::ranges::stable_sort(hits, {}, &Hit::distance);
  return hits;
}

}  // namespace engine
