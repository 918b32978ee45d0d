// What a character is doing. Each state owns a timeline, which plays from its start whenever the state is entered.

#pragma once

#include <functional>
#include <map>

#include "engine/rx/property.h"
#include "engine/timeline/timeline_player.h"
#include "figures/actions/character_state.h"
#include "figures/actions/shared_parameters.h"

namespace figures {

// A way out of a state. It can always be requested; it is taken at the state's end if its condition holds.
struct StateTransition {
  using Condition = std::function<bool()>;
  static bool Always() { return true; }
  static bool Never() { return false; }

  StateTransition(std::string next, Condition condition = Never)
      : nextState(std::move(next)), condition(std::move(condition)) {}
  StateTransition(CharacterState next, Condition condition = Never)
      : StateTransition(StateName(next), std::move(condition)) {}

  std::string nextState;
  Condition condition;
};
using StateTransitions = std::vector<StateTransition>;

// By state name.
using StateAssets = std::map<std::string, engine::TimelinePtr>;

struct State {
  std::string name;
  engine::TimelinePtr timeline;
  StateTransitions transitions = {};

  // A state for each asset, with the transitions listed under its name.
  static std::vector<State> Create(const StateAssets& assets,
                                   const std::map<std::string, StateTransitions>& transitions);
};

class StateMachine {
 public:
  // While super armour is on, requests for `protectedStates` are ignored. No state is current yet.
  StateMachine(engine::TimelinePlayer& director, std::vector<State> states, std::vector<std::string> protectedStates);
  ~StateMachine();
  StateMachine(const StateMachine&) = delete;
  StateMachine& operator=(const StateMachine&) = delete;

  void AddState(State state);  // ArgumentError if the name is taken
  void AddStateTransition(const std::string& stateName, const StateTransitions& transitions);
  bool HasState(const std::string& name) const { return states.contains(name); }
  std::vector<std::string> StateList() const;
  engine::TimelinePtr GetStateTimeline(const std::string& name) const;  // or null

  // Also restarts the current state. ArgumentError for an unknown one.
  void ChangeStateForce(const std::string& name);
  // Only if the current state has a transition to it.
  void RequestStateChange(const std::string& name);
  // Goes on as at the state's end, if cancelling was enabled.
  void RequestStateCancel();
  // Both hold until the next change of state.
  void ExecuteSuperArmorCommand(bool isOn) { isSuperArmor = isOn; }
  void ExecuteStateCancelCommand(bool isOn) { isCancelEnabled = isOn; }

  const State* CurrentState() const { return current.HasValue() ? current.Value() : nullptr; }
  bool IsDoneCurrentState() const { return isDone.Value(); }
  // The current state, then each one that is entered.
  rx::Observable<const State*> ObserveStateChanged() const { return current.Observe(); }
  // At once if the current state has ended.
  rx::Observable<bool> ObserveCurrentStateEnd() const;
  // The latest states, for logs: "Idle > Cast > 281010010".
  std::string StateHistory() const;

  float TimeScale() const { return timeScale; }
  void SetTimeScale(float scale);

  engine::TimelinePlayer& Director() const { return *director; }
  SharedParameters& Shared() { return shared; }

  // Ends the timeline without entering another state: its commands undo what they did to the stage and to others.
  // Call it before a character is released in the middle of an action.
  void Stop();
  void StopAllEffect();
  // The effects stay where they are when the model is hidden or moved.
  void DetachEffectFromParentForce();

  // Runs at every change, before the new state is current.
  std::function<void()> onTimelineChange;

 private:
  void FinishState();
  void FollowUp();

  engine::Weak<engine::TimelinePlayer> director;
  std::map<std::string, State> states;
  std::vector<std::string> protectedStates;
  SharedParameters shared;
  rx::ReactiveProperty<const State*> current{std::nullopt};
  rx::ReactiveProperty<bool> isDone{false};
  std::vector<const State*> history;
  // Replaced at each change. Observers and commands may change the state or destroy the machine; a change that finds
  // its token expired after calling them has been overtaken.
  std::shared_ptr<const void> changeToken;
  float timeScale = 1;
  bool isSuperArmor = false, isCancelEnabled = false;
  rx::CompositeDisposable subscriptions;
};

}  // namespace figures
