// A character's state machine. Each state has a timeline, which plays from its start whenever the state is entered.

#pragma once

#include <functional>
#include <map>

#include "engine/rx/property.h"
#include "engine/timeline/timeline_player.h"
#include "figures/actions/character_state.h"
#include "figures/actions/shared_parameters.h"

namespace figures {

// A transition to another state. It can always be requested. At the end of the state, the first transition whose
// condition is true is taken.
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

// Timelines by state name.
using StateAssets = std::map<std::string, engine::TimelinePtr>;

struct State {
  std::string name;
  engine::TimelinePtr timeline;
  StateTransitions transitions = {};

  // Creates a state for each asset, with the transitions that are listed under its name.
  static std::vector<State> Create(const StateAssets& assets,
                                   const std::map<std::string, StateTransitions>& transitions);
};

class StateMachine {
 public:
  // While super armour is on, requests for `protectedStates` are ignored. Initially there is no current state.
  StateMachine(engine::TimelinePlayer& director, std::vector<State> states, std::vector<std::string> protectedStates);
  ~StateMachine();
  StateMachine(const StateMachine&) = delete;
  StateMachine& operator=(const StateMachine&) = delete;

  void AddState(State state);  // throws ArgumentError if the name exists
  void AddStateTransition(const std::string& stateName, const StateTransitions& transitions);
  bool HasState(const std::string& name) const { return states.contains(name); }
  std::vector<std::string> StateList() const;
  engine::TimelinePtr GetStateTimeline(const std::string& name) const;  // null if there is none

  // Enters a state without a transition, or restarts the current one. Throws ArgumentError for an unknown state.
  void ChangeStateForce(const std::string& name);
  // Enters a state if the current one has a transition to it.
  void RequestStateChange(const std::string& name);
  // Ends the current state early, if cancelling is enabled.
  void RequestStateCancel();
  // Both settings apply until the next change of state.
  void ExecuteSuperArmorCommand(bool isOn) { isSuperArmor = isOn; }
  void ExecuteStateCancelCommand(bool isOn) { isCancelEnabled = isOn; }

  const State* CurrentState() const { return current.HasValue() ? current.Value() : nullptr; }
  bool IsDoneCurrentState() const { return isDone.Value(); }
  // Emits the current state, then each entered one.
  rx::Observable<const State*> ObserveStateChanged() const { return current.Observe(); }
  // Emits at once if the current state has already ended.
  rx::Observable<bool> ObserveCurrentStateEnd() const;
  // The latest states, for logs: "Idle > Cast > 281010010".
  std::string StateHistory() const;

  float TimeScale() const { return timeScale; }
  void SetTimeScale(float scale);

  engine::TimelinePlayer& Director() const { return *director; }
  SharedParameters& Shared() { return shared; }

  // Stops the timeline without entering another state, so that its commands undo their changes to the stage and to
  // others. Call it before releasing a character during an action.
  void Stop();
  void StopAllEffect();
  // Detaches effects, so that they stay in place when the model is hidden or moved.
  void DetachEffectFromParentForce();

  // Called at each change, before the new state becomes current.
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
  // Replaced at each change. Observers and commands may change the state again or destroy the machine: if a change
  // finds its token expired after calling them, it stops.
  std::shared_ptr<const void> changeToken;
  float timeScale = 1;
  bool isSuperArmor = false, isCancelEnabled = false;
  rx::CompositeDisposable subscriptions;
};

}  // namespace figures
