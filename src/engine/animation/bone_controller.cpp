#include "engine/animation/bone_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/frame_loop.h"

namespace engine {
namespace {

// `from` and `to` must be normalised.
glm::quat TurnFrom(const glm::vec3& from, const glm::vec3& to, float mostDegrees) {
  const float angle = std::acos(std::clamp(glm::dot(from, to), -1.f, 1.f));
  const glm::vec3 axis = glm::cross(from, to);
  if (glm::length(axis) < 1e-4f) return {1, 0, 0, 0};
  return glm::angleAxis(std::min(angle, glm::radians(mostDegrees)), glm::normalize(axis));
}

// Returns the angles in degrees by which a model turns its head to a direction. The head looks straight ahead if the
// target is behind the model or at its head.
glm::vec3 AnglesTowards(const glm::vec3& way) {
  constexpr float kNearest = 0.3f, kFurthestTurn = 120, kMostYaw = 55, kMostPitch = 25;
  if (glm::length(way) < kNearest) return glm::vec3(0);
  const float yaw = glm::degrees(std::atan2(way.x, way.z));
  if (std::abs(yaw) > kFurthestTurn) return glm::vec3(0);
  const float pitch = -glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z)));
  return {std::clamp(pitch, -kMostPitch, kMostPitch), std::clamp(yaw, -kMostYaw, kMostYaw), 0};
}

}  // namespace

glm::quat BoneController::Bone::Animated() {
  const glm::quat& now = object->Transform().LocalRotation();
  if (now != corrected) animated = now;
  return animated;
}

void BoneController::Bone::Correct(const glm::quat& rotation) {
  object->Transform().SetLocalRotation(animated);
  object->Transform().SetRotation(rotation * object->Transform().Rotation());
  corrected = object->Transform().LocalRotation();
}

void BoneController::Created() {
  chainDragMotors.resize(chains.Get().size());
  hanging.resize(chains.Get().size());
}

void BoneController::Started() {
  neck.object = Object().FindRecursively(head.Get());
  for (size_t i = 0; i < hanging.size(); ++i) hanging[i].object = Object().FindRecursively(chains.Get()[i]);
}

void BoneController::LateUpdate() {
  constexpr float kLongestStep = 0.05f;
  const float seconds = std::min(static_cast<float>(FrameLoop::Current().Time().delta), kLongestStep);
  TurnHead(seconds);
  for (size_t i = 0; i < hanging.size(); ++i) {
    if (hanging[i].object) Swing(hanging[i], chainDragMotors[i].enabled, seconds);
  }
}

void BoneController::TurnHead(float seconds) {
  constexpr float kTurnRate = 7;  // share of the remaining way for each second
  if (!neck.object || lookAtMotors.empty()) return;
  neck.Animated();

  const LookAtMotor& motor = lookAtMotors.front();
  const Transform& body = Object().Transform();
  const glm::vec3 way = glm::inverse(body.Rotation()) * (motor.target - neck.object->Transform().Position());
  const glm::vec3 goal = motor.enabled ? AnglesTowards(way) * motor.weight : glm::vec3(0);
  look += (goal - look) * (1 - std::exp(-kTurnRate * seconds));
  const glm::quat turn = RotationFromAngles(look);
  neck.Correct(body.Rotation() * turn * glm::inverse(body.Rotation()));
}

// A spring pulls the end to its animated position, so that cloth follows its wearer late and swings on.
void BoneController::Swing(Chain& chain, bool isEnabled, float seconds) const {
  constexpr float kLength = 0.7f, kSpring = 90, kDamping = 7, kWarp = 2, kMostDegrees = 50;
  chain.Animated();
  chain.object->Transform().SetLocalRotation(chain.animated);
  const Transform& place = chain.object->Transform();
  const glm::vec3 top = place.Position(), down = place.Rotation() * glm::vec3(0, -1, 0), rest = top + down * kLength;
  if (!isEnabled || !chain.isHanging || glm::distance(rest, chain.end) > kWarp) {
    chain.isHanging = isEnabled;
    chain.end = rest;
    chain.velocity = glm::vec3(0);
  }
  chain.velocity += (rest - chain.end) * kSpring * seconds;
  chain.velocity *= std::exp(-kDamping * seconds);
  chain.end += chain.velocity * seconds;

  // Keep the end out of the body: it can't be further forward than in the animation.
  const glm::vec3 ahead = Object().Transform().Rotation() * glm::vec3(0, 0, 1);
  const float inwards = glm::dot(chain.end - rest, ahead);
  if (inwards > 0) chain.end -= ahead * inwards;
  const glm::vec3 way = chain.end - top;
  if (glm::length(way) > 1e-3f) chain.Correct(TurnFrom(down, glm::normalize(way), kMostDegrees));
}

}  // namespace engine
