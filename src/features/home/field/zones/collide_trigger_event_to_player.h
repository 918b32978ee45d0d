// Emits when the player enters or leaves the trigger collider of this object.

#pragma once

#include "engine/geometry/physics.h"
#include "engine/rx/subject.h"

namespace home {

class CollideTriggerEventToPlayer : public engine::Component, public engine::TriggerHandler {
 public:
  // Both streams complete when the object is destroyed.
  rx::Observable<engine::Collider*> ObserverTriggerEnter() const { return entered; }
  rx::Observable<engine::Collider*> ObserverTriggerExit() const { return left; }

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  void Destroyed() override;

  rx::Subject<engine::Collider*> entered, left;
};

}  // namespace home
