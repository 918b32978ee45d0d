// Moves a model through the states of its controller.

#pragma once

#include <map>
#include <set>

#include "engine/animation/animator_controller.h"
#include "engine/scene/component.h"

namespace engine {

class Animator : public Component {
 public:
  // Begins anew, in its first state. Without a controller there is one state, half a second long, that leads nowhere.
  void SetController(AnimatorControllerPtr value);
  const AnimatorControllerPtr& Controller() const { return controller; }

  // Parameters that conditions read. They may be set before there is a controller.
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
  // At once, from that part of it on. False if it has no such state.
  bool Play(std::string_view state, double normalizedTime = 0);
  void Replay(double normalizedTime = 0);  // the current state
  // Moves it by hand; 0 shows what was set.
  void Advance(double seconds);

 protected:
  void Enabled() override;
  void Disabled() override;  // it begins anew when it is enabled again; the parameters stay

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

  const AnimatorState* state = nullptr;  // none: it hasn't entered one yet
  ClipPlayback playback{nullptr};
  double seen = 0;
  rx::Disposable frames;
};

}  // namespace engine
