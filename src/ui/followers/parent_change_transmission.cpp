/*
 * Moves objects to a new parent while a connection to the old one replaces what the hierarchy did
 * before: visibility, destruction and, if wanted, position. Started handles each listed object
 * once, and the connections are kept in the component's subscriptions.
 */
#include "ui/followers/parent_change_transmission.h"

#include "engine/log.h"
#include "engine/loop/frame_loop.h"

namespace ui {

void UIParentChangeTransmission::SetTransmissionParent(engine::SceneObject& parent) {
  // Started has already moved the objects by then, so a new parent would have no effect.
  if (isStarted) return engine::LogError("SetTransmissionParent this is Started. It is a waste");
  for (size_t i = 0; i < targets.size(); ++i) targets[i].newParent = &parent;
}

rx::Disposable UIParentChangeTransmission::Transmission(engine::SceneObject& src, engine::SceneObject& dest,
                                                        bool constraint) {
  const engine::Weak source = &src, follower = &dest;
  // The distance is measured once in world space, so rotating or scaling the source doesn't change
  // it.
  const glm::vec3 offset = dest.Transform().Position() - src.Transform().Position();
  // Only changes of the source's visibility are passed on. A follower that other code hides stays
  // hidden until the source changes.
  const auto following = engine::FrameLoop::Current().Every(
      engine::Phase::LateUpdate, [=, wasActive = src.IsActiveInHierarchy()]() mutable {
        if (!source || !follower) return;
        const bool isActive = source->IsActiveInHierarchy();
        if (std::exchange(wasActive, isActive) != isActive) follower->SetActive(isActive);
        if (constraint) follower->Transform().SetPosition(source->Transform().Position() + offset);
      });
  const auto destroying = src.ObserveDestroyed().Subscribe([follower](auto) {
    if (follower) follower->Destroy();
  });
  return rx::Disposable([=] {
    following.Dispose();
    destroying.Dispose();
    // The component that owns this connection is usually destroyed with the source, before the source reports it.
    if (!source && follower) follower->Destroy();
  });
}

void UIParentChangeTransmission::Started() {
  for (size_t i = 0; i < targets.size(); ++i) {
    for (const auto object : targets[i].myTransforms) {
      if (object && object->Parent())
        Move(*object, targets[i]);
      else
        engine::LogWarning("tranform is empty");
    }
  }
  isStarted = true;
}

void UIParentChangeTransmission::Move(engine::SceneObject& object, const Target& target) {
  // The connection must be made first, while Parent still returns the original parent.
  subscriptions << Transmission(*object.Parent(), object, target.positionConstraint);
  // Copies the effective visibility into the object's own flag, because a hidden ancestor no
  // longer hides it after the move.
  object.SetActive(object.IsActiveInHierarchy());
  object.SetParent(target.newParent.Get(), engine::SceneObject::Keep::WorldPlace);
}

}  // namespace ui
