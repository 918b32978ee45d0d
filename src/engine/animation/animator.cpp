/*
 * Plays one clip at a time and changes it when a transition's conditions hold. While enabled, it
 * calls Advance on each frame of the animation phase, which moves the clip on and then looks for a
 * transition. Play, Replay and transitions all go through Enter, which sets `state` and `playback`
 * together. A null `state` means that nothing has been entered since the controller was set or the
 * animator was disabled; State() then stands in with the first state.
 */
#include "engine/animation/animator.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

const AnimatorController& Nothing() {
  static const AnimatorController nothing{.states = {{}}};
  return nothing;
}

// Accepts the whole path or what follows its last dot: "Base Layer.Idle" answers to "Idle" but not
// to "Layer.Idle". Without a dot, rfind gives npos, and adding 1 wraps to 0, which compares the
// whole path.
bool Names(std::string_view name, std::string_view path) {
  return path.empty() || path == name || path.substr(path.rfind('.') + 1) == name;
}

}  // namespace

bool AnimatorStateInfo::IsName(std::string_view name) const { return Names(name, path); }

void Animator::SetController(AnimatorControllerPtr value) {
  controller = std::move(value);
  // `state` points into the old controller's states, so it must not outlive the change.
  state = nullptr;
  if (controller && controller->states.empty())
    throw ArgumentError("An animator controller needs a state.", "controller");
}

void Animator::SetFloat(std::string_view name, float value) { parameters.insert_or_assign(std::string(name), value); }

float Animator::Float(std::string_view name) const {
  const auto found = parameters.find(name);
  return found == parameters.end() ? 0 : found->second;
}

void Animator::ResetTrigger(std::string_view name) {
  const auto found = triggers.find(name);
  if (found != triggers.end()) triggers.erase(found);
}

const AnimatorState& Animator::State() const {
  return state ? *state : (controller ? *controller : Nothing()).states.front();
}

const AnimatorState* Animator::Find(std::string_view name) const {
  const auto& states = (controller ? *controller : Nothing()).states;
  const auto found = std::ranges::find_if(states, [&](const auto& each) { return Names(name, each.path); });
  return found == states.end() ? nullptr : &*found;
}

AnimatorStateInfo Animator::CurrentState() const {
  const AnimatorState& current = State();
  // Before a state is entered, `playback` may still belong to an earlier one, so the progress is
  // given as 0.
  return {current.path, current.clip.length, state ? playback.NormalizedTime() : 0};
}

bool Animator::Play(std::string_view name, double normalizedTime) {
  const AnimatorState* const found = Find(name);
  if (found) Enter(*found, normalizedTime);
  return found != nullptr;
}

void Animator::Replay(double normalizedTime) { Enter(State(), normalizedTime); }

void Animator::Enter(const AnimatorState& next, double normalizedTime) {
  state = &next;
  // Shares ownership of the controller but points at the clip inside it, so the clip stays valid
  // when the controller is replaced.
  playback = ClipPlayback(AnimationClipPtr(controller, &next.clip));
  playback.SetNormalizedTime(normalizedTime);
}

bool Animator::Holds(const AnimatorTransition& transition) const {
  const auto holds = [this](const AnimatorCondition& condition) {
    const float value = Float(condition.parameter);
    switch (condition.test) {
      case AnimatorTest::IsSet:
        return triggers.contains(condition.parameter);
      case AnimatorTest::IsTrue:
        return value != 0;
      case AnimatorTest::IsFalse:
        return value == 0;
      case AnimatorTest::Equals:
        return value == condition.value;
      case AnimatorTest::Differs:
        return value != condition.value;
      case AnimatorTest::Greater:
        return value > condition.value;
      case AnimatorTest::Less:
        return value < condition.value;
    }
    return false;
  };
  // With conditions alone a transition may happen at once (0), with neither at the end (1). An
  // explicit 0.5 waits for half the length as well as for the conditions.
  const double after = transition.after.value_or(transition.conditions.empty() ? 1 : 0);
  return playback.NormalizedTime() >= after && std::ranges::all_of(transition.conditions, holds);
}

bool Animator::TryLeave(const std::vector<AnimatorTransition>& transitions) {
  const auto found = std::ranges::find_if(transitions, [this](const auto& each) { return Holds(each); });
  if (found == transitions.end()) return false;
  // Uses up the triggers, so that one trigger doesn't cause a transition again on the next frame.
  for (const auto& condition : found->conditions) {
    if (condition.test == AnimatorTest::IsSet) ResetTrigger(condition.parameter);
  }
  return Play(found->to);
}

void Animator::Advance(double seconds) {
  const auto keep = controller;  // an event of the clip may replace the controller
  if (!state) Enter(State(), 0);
  const AnimatorState& current = *state;
  const float factor = current.speedParameter.empty() ? 1 : Float(current.speedParameter);
  // Work on a copy, as an event of the clip may change the state.
  ClipPlayback moved = playback;
  moved.Advance(Object(), seconds, speed * current.speed * factor);
  if (state == &current) playback = moved;
  // `state` is checked again because an event may have cleared it; State() would then offer the
  // transitions of a state that hasn't been entered.
  if (keep && !TryLeave(keep->fromAnywhere) && state) TryLeave(State().leave);
}

void Animator::Enabled() {
  FrameLoop& loop = FrameLoop::Current();
  seen = loop.Time().game;
  frames = loop.Every(Phase::Animation, [this] {
    const double now = FrameLoop::Current().Time().game;
    // Stores the new time and subtracts the old one: from 10.00 to 10.02 the clip advances by
    // 0.02.
    Advance(now - std::exchange(seen, now));
  });
}

void Animator::Disabled() {
  frames.Dispose();
  state = nullptr;
}

}  // namespace engine
