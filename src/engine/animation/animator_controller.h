// Which states an animated thing can be in and what leads from one to another, as data. An Animator runs it.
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
  IsSet,  // a trigger, which the transition uses up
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

// Taken when all conditions hold and so many lengths of the state have passed; without either, at its end.
struct AnimatorTransition {
  std::string to;
  std::vector<AnimatorCondition> conditions = {};
  std::optional<double> after = {};
};

struct AnimatorState {
  std::string path;         // "Base Layer.Idle"
  AnimationClip clip = {};  // without a length of its own it takes half a second
  float speed = 1;
  std::string speedParameter = {};             // multiplies it
  std::vector<AnimatorTransition> leave = {};  // the first that holds
};

// What a state is like at a moment.
struct AnimatorStateInfo {
  std::string path;
  double length = 0;
  double normalizedTime = 0;  // 1 at the end, counts on in loops

  // By its path or the last part of it. The one state of an animator without a controller answers to every name.
  bool IsName(std::string_view name) const;
};

struct AnimatorController {
  std::string name = {};
  std::vector<AnimatorState> states;                  // it begins in the first
  std::vector<AnimatorTransition> fromAnywhere = {};  // tried before those of the state
};
using AnimatorControllerPtr = std::shared_ptr<const AnimatorController>;

}  // namespace engine
