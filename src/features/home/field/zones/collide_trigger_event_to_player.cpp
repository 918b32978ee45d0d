/*
 * Forwards the trigger events of colliders that TaggedOwner accepts for the player's tag to the
 * two streams, and drops those of other colliders.
 */
#include "features/home/field/zones/collide_trigger_event_to_player.h"

#include "features/home/field/field_physics.h"

namespace home {

void CollideTriggerEventToPlayer::OnTriggerEnter(engine::Collider& other) {
  if (TaggedOwner(other, kPlayerTag)) entered.OnNext(&other);
}

void CollideTriggerEventToPlayer::OnTriggerExit(engine::Collider& other) {
  if (TaggedOwner(other, kPlayerTag)) left.OnNext(&other);
}

void CollideTriggerEventToPlayer::Destroyed() {
  entered.OnCompleted();
  left.OnCompleted();
}

}  // namespace home
