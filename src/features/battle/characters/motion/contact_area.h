// The area that a character's body covers, and the point from which it attacks an enemy in melee.

#pragma once

#include <memory>

#include "engine/scene/scene_object.h"
#include "features/battle/state/rules/movement/ally_contact_position_data.h"

namespace battle {

class IContactArea {
 public:
  virtual ~IContactArea() = default;

  // Return the values of the last Reset, at the start of the wave.
  const glm::vec3& Position() const { return position; }
  const glm::quat& Rotation() const { return rotation; }
  float Radius() const { return radius; }
  void Reset();

  virtual glm::vec3 GetMeleePositon(const IContactArea& target) = 0;
  virtual void ReleaseMeleePositon() {}

 protected:
  explicit IContactArea(engine::SceneObject& model);

 private:
  engine::Weak<engine::SceneObject> model, center;
  glm::vec3 position{0};
  glm::quat rotation{1, 0, 0, 0};
  float radius = 0;
};

// An enemy attacks from straight ahead, at the front line of the allies.
class EnemyContactArea final : public IContactArea {
 public:
  EnemyContactArea(engine::SceneObject& model, const glm::vec3& allyPosition, const glm::quat& allyRotation);
  glm::vec3 GetMeleePositon(const IContactArea& target) override;

 private:
  glm::vec3 allyPosition, allyForward, allyRight;
};

// Allies reserve melee points of the battle area, so that two of them don't stand in the same place.
class AllyContactArea final : public IContactArea {
 public:
  AllyContactArea(engine::SceneObject& model, std::shared_ptr<AllyContactPositionData> points)
      : IContactArea(model), points(std::move(points)) {}
  ~AllyContactArea() override { points->ReleasePosition(this); }

  glm::vec3 GetMeleePositon(const IContactArea& target) override {
    return points->ReservePosition(this, Position(), target.Position());
  }
  void ReleaseMeleePositon() override { points->ReleasePosition(this); }

 private:
  std::shared_ptr<AllyContactPositionData> points;
};

}  // namespace battle
