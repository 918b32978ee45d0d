// A state machine for animations, as data: its states and the transitions between them. An Animator runs it.
//
//   AnimatorController walker{.states = {
//       {.path = "Base Layer.Idle", .leave = {{"Base Layer.Walk", {{"MoveType", AnimatorTest::Equals, 1}}}}},
//       {.path = "Base Layer.Walk", .leave = {{"Base Layer.Idle", {{"MoveType", AnimatorTest::Equals, 0}}}}}}};

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animation_clip.h"

namespace engine {

enum class AnimatorTest {
  IsSet,  // for triggers, which the transition resets
  IsTrue,
  IsFalse,
  Equals,
  Differs,
  Greater,
  Less,
};

struct AnimatorCondition {
  std::string parameter;
  AnimatorTest test = AnimatorTest::IsTrue;
  float value = 0;
};

// A transition happens when all conditions are true and the state has played the given number of times. Without either,
// it happens at the state's end.
struct AnimatorTransition {
  std::string to;
  std::vector<AnimatorCondition> conditions = {};
  std::optional<double> after = {};
};

struct AnimatorState {
  std::string path;         // "Base Layer.Idle"
  AnimationClip clip = {};  // plays half a second if it has no length
  float speed = 1;
  std::string speedParameter = {};             // name of a parameter that multiplies the speed
  std::vector<AnimatorTransition> leave = {};  // the first transition that applies is taken
};

// The current state and its progress.
struct AnimatorStateInfo {
  std::string path;
  double length = 0;
  double normalizedTime = 0;  // 1 at the end; keeps increasing in loops

  // Compares with the state's path or its last part. An animator without a controller matches every name.
  bool IsName(std::string_view name) const;
};

struct AnimatorController {
  std::string name = {};
  std::vector<AnimatorState> states;                  // the first one is the initial state
  std::vector<AnimatorTransition> fromAnywhere = {};  // checked before the current state's transitions
};
using AnimatorControllerPtr = std::shared_ptr<const AnimatorController>;

}  // namespace engine
