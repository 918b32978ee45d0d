/*
 * Runs a character's states by playing the timeline of the current one on a shared player. Forced
 * changes, granted requests, cancels and the end of a timeline all lead to ChangeStateForce, which
 * ends the old state's sounds and effects, notifies observers and then starts the new timeline.
 * When the player reports a stop, the state is marked as done and its first transition with a true
 * condition is taken. Callbacks may change the state again in the middle of this, so the steps
 * after them check a token first.
 */
#include "figures/actions/state_machine.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "figures/effects/effect.h"

namespace figures {

std::vector<State> State::Create(const StateAssets& assets,
                                 const std::map<std::string, StateTransitions>& transitions) {
  std::vector<State> states;
  for (const auto& [name, timeline] : assets) {
    const auto listed = transitions.find(name);
    // A state without listed transitions gets none, and so stays current after its end.
    // Transitions listed for a name without an asset are ignored.
    states.push_back({name, timeline, listed == transitions.end() ? StateTransitions() : listed->second});
  }
  return states;
}

StateMachine::StateMachine(engine::TimelinePlayer& player, std::vector<State> initial,
                           std::vector<std::string> protectedStates)
    : director(player), protectedStates(std::move(protectedStates)) {
  for (State& state : initial) AddState(std::move(state));
  subscriptions << player.ObserveStopped().Subscribe([this](auto) { FinishState(); });
}

// Ends effects that last as long as their state, since nothing else would.
StateMachine::~StateMachine() {
  for (const PlayingEffectPtr& effect : shared.Effects()) effect->RequestStopTrigger();
}

void StateMachine::AddState(State state) {
  // The name is copied because the state is moved from before the error text may need it.
  const std::string name = state.name;
  if (!states.emplace(name, std::move(state)).second) throw engine::ArgumentError(name + " is already added.", "state");
}

void StateMachine::AddStateTransition(const std::string& stateName, const StateTransitions& transitions) {
  const auto found = states.find(stateName);
  if (found == states.end()) return engine::LogError("Does not contain a state " + stateName);
  // New transitions go after the existing ones, so at the end of a state the earlier ones have
  // priority.
  std::ranges::copy(transitions, std::back_inserter(found->second.transitions));
}

std::vector<std::string> StateMachine::StateList() const {
  std::vector<std::string> names;
  for (const auto& [name, state] : states) names.push_back(name);
  return names;
}

engine::TimelinePtr StateMachine::GetStateTimeline(const std::string& name) const {
  const auto found = states.find(name);
  return found == states.end() ? nullptr : found->second.timeline;
}

void StateMachine::ChangeStateForce(const std::string& name) {
  shared.LeaveState();
  if (onTimelineChange) onTimelineChange();
  const auto found = states.find(name);
  if (found == states.end()) throw engine::ArgumentError("State does not exists. name:" + name + ".", "name");
  const State& state = found->second;

  constexpr size_t kHistoryLength = 8;
  if (history.size() == kHistoryLength) history.erase(history.begin());
  // Pointers into the map stay valid when states are added, and no state is ever removed. With
  // eight entries kept, the ninth change drops the first.
  history.push_back(&state);

  // Releasing the old token expires the weak pointers of changes that are still running further up
  // the call stack.
  changeToken = std::make_shared<int>();
  const std::weak_ptr<const void> change = changeToken;
  // Reset it before notifying observers, so that one who waits for the end of the new state doesn't see the end of the
  // previous one.
  isDone = false;
  current.Publish(&state);
  // An observer that entered another state has already started its timeline. Going on would play
  // this older one over it.
  if (change.expired()) return;
  director->Play(state.timeline);
  if (change.expired()) return;
  director->SetSpeed(timeScale);
  isSuperArmor = isCancelEnabled = false;
}

void StateMachine::RequestStateChange(const std::string& name) {
  const State* const state = CurrentState();
  // A state can be restarted by request only if it has a transition to itself.
  if (!state || std::ranges::find(state->transitions, name, &StateTransition::nextState) == state->transitions.end())
    return;
  if (isSuperArmor && std::ranges::find(protectedStates, name) != protectedStates.end()) return;
  ChangeStateForce(name);
}

void StateMachine::RequestStateCancel() {
  // If no condition is true, nothing happens and the timeline plays on. The state isn't marked as
  // done.
  if (isCancelEnabled && CurrentState()) FollowUp();
}

void StateMachine::FinishState() {
  if (!CurrentState()) return;
  const std::weak_ptr<const void> change = changeToken;
  isDone = true;
  // If an observer of the end has already changed the state, following up would skip the state
  // that it chose.
  if (!change.expired()) FollowUp();
}

void StateMachine::FollowUp() {
  const StateTransitions& transitions = CurrentState()->transitions;
  const auto taken = std::ranges::find_if(transitions, [](const auto& transition) { return transition.condition(); });
  // The name is copied, since onTimelineChange runs before the name is looked up and could add
  // transitions, which may move the listed ones in memory.
  if (taken != transitions.end()) ChangeStateForce(std::string(taken->nextState));
}

rx::Observable<bool> StateMachine::ObserveCurrentStateEnd() const {
  return isDone.Observe().Where([](bool done) { return done; });
}

std::string StateMachine::StateHistory() const {
  std::string text;
  for (const State* const state : history) text += (text.empty() ? "" : " > ") + state->name;
  return text;
}

void StateMachine::SetTimeScale(float scale) {
  // The scale is also stored, because each change of state sets the speed again after starting its
  // timeline.
  timeScale = scale;
  if (director) director->SetSpeed(scale);
}

void StateMachine::Stop() {
  // The current state and the history stay as they are.
  shared.LeaveState();
  if (director) director->Play(nullptr);
}

void StateMachine::StopAllEffect() {
  for (const PlayingEffectPtr& effect : shared.Effects()) {
    // Unlike LeaveState, this includes effects that continue into the next state. The instance is
    // checked again, as stopping an earlier effect may have ended this one.
    if (engine::VfxInstance* const copy = effect->Instance()) Effect::Instance().Stop(*copy);
  }
}

void StateMachine::DetachEffectFromParentForce() {
  for (const PlayingEffectPtr& effect : shared.Effects())
    effect->Instance()->Object().SetParent(nullptr, engine::SceneObject::Keep::WorldPlace);
}

}  // namespace figures
