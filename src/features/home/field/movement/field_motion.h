// The motion that a walking character plays, and its speed.

#pragma once

namespace engine {
class Animator;
}  // namespace engine

namespace home {

// The values of the animator's parameter "MoveType".
enum class MoveType { Idle = 0, Walk = 1, Run = 2, Idle1 = 4, Idle2 = 5, Idle3 = 6 };

struct FieldMotion {
  void Play(engine::Animator& animator) const;

  MoveType type = MoveType::Idle;
  float speed = 1;
};

struct FieldPlayerMoveSettings {
  // `strength` is how far the stick is pushed, from 0 to 1.
  FieldMotion MotionFor(float strength) const;

  float runThreshold = 0.4f;
  float minWalkSpeed = 0.125f, maxWalkSpeed = 1.125f;  // playback speeds
  float minRunSpeed = 0.5f, maxRunSpeed = 1;
  float idleChangeInterval = 5;  // seconds between random idle motions
};

}  // namespace home
