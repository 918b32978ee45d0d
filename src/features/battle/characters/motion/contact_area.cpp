#include "features/battle/characters/motion/contact_area.h"

#include <cmath>

#include "engine/geometry/collider.h"
#include "figures/models/character_component_reference.h"

namespace battle {

IContactArea::IContactArea(engine::SceneObject& object) : model(object), center(object) {
  const auto* const parts = object.Get<figures::CharacterComponentReference>();
  if (!parts) throw engine::ArgumentNull("reference");

  if (const engine::SphereCollider* const sphere = parts->GetContactAreaSphereColider()) {
    center = sphere->Object();
    radius = sphere->radius * (object.Parent() ? object.Parent()->Transform().LocalScale().x : 1);
  } else if (const auto* const capsule = object.Get<engine::CapsuleCollider>()) {
    radius = capsule->radius;
  }
}

void IContactArea::Reset() {
  position = center->Transform().Position();
  rotation = model->Transform().Rotation();
}

EnemyContactArea::EnemyContactArea(engine::SceneObject& model, const glm::vec3& allyPosition,
                                   const glm::quat& allyRotation)
    : IContactArea(model),
      allyPosition(allyPosition),
      allyForward(allyRotation * glm::vec3(0, 0, 1)),
      allyRight(allyRotation * glm::vec3(1, 0, 0)) {}

glm::vec3 EnemyContactArea::GetMeleePositon(const IContactArea& target) {
  const glm::vec3 fromLine = Position() - (allyPosition + allyForward * (target.Radius() + Radius()));
  const float distance = std::abs(fromLine.z * allyRight.x - fromLine.x * allyRight.z);
  return Position() + Rotation() * glm::vec3(0, 0, distance);
}

}  // namespace battle
