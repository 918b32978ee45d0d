// Animates a model by a state machine, its AnimatorController.

#pragma once

#include <map>
#include <set>

#include "engine/animation/animator_controller.h"
#include "engine/scene/component.h"

namespace engine {

class Animator : public Component {
 public:
  // Replaces the controller and restarts in its first state. Without a controller the animator has one state of half a
  // second, without transitions.
  void SetController(AnimatorControllerPtr value);
  const AnimatorControllerPtr& Controller() const { return controller; }

  // Set the parameters that transitions depend on. They may be set before the controller.
  void SetFloat(std::string_view name, float value);
  void SetInteger(std::string_view name, int value) { SetFloat(name, static_cast<float>(value)); }
  void SetBool(std::string_view name, bool value) { SetFloat(name, value); }
  float Float(std::string_view name) const;
  int Integer(std::string_view name) const { return static_cast<int>(Float(name)); }
  void SetTrigger(std::string_view name) { triggers.emplace(name); }
  void ResetTrigger(std::string_view name);

  float Speed() const { return speed; }
  void SetSpeed(float value) { speed = value; }

  AnimatorStateInfo CurrentState() const;
  // Enters a state at once, at that fraction of its length. Returns false if there is no such state.
  bool Play(std::string_view state, double normalizedTime = 0);
  void Replay(double normalizedTime = 0);  // restarts the current state
  // Advances the animation by hand; 0 only applies what was set.
  void Advance(double seconds);

 protected:
  void Enabled() override;
  void Disabled() override;  // restarts when enabled again; parameters are kept

 private:
  const AnimatorState& State() const;
  const AnimatorState* Find(std::string_view name) const;
  void Enter(const AnimatorState& state, double normalizedTime);
  bool Holds(const AnimatorTransition& transition) const;
  bool TryLeave(const std::vector<AnimatorTransition>& transitions);

  AnimatorControllerPtr controller;
  std::map<std::string, float, std::less<>> parameters;
  std::set<std::string, std::less<>> triggers;
  float speed = 1;

  const AnimatorState* state = nullptr;  // null before the first state is entered
  ClipPlayback playback{nullptr};
  double seen = 0;
  rx::Disposable frames;
};

}  // namespace engine
