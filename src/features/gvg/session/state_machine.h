// The states of the war's screen and of its players, as a tree in which one chain of states is active, from the root
// down.
//
//   screen.Add<IdleState>(field);                         // made once
//   screen.ChangeSubState<IdleState>();                   // leaves the one before
//   ChangeState<BuildState>(eMapObjType::Wall);           // from within a state: BuildState::OnStateEnter(type)
//
// Subscriptions that end with the state belong into its `disposable`.

#pragma once

#include <memory>
#include <vector>

#include "engine/checked.h"
#include "engine/rx/disposable.h"

namespace gvg {

class StateMachine {
 public:
  StateMachine() = default;
  virtual ~StateMachine() = default;
  StateMachine(const StateMachine&) = delete;
  StateMachine& operator=(const StateMachine&) = delete;

  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto state = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *state;
    added.parent = this;
    subStates.push_back(std::move(state));
    return added;
  }

  // Enters a child state; returns false if it is already active. Entering may lead on to another state at once.
  template <class T, class... Args>
  bool ChangeSubState(const Args&... args) {
    if (dynamic_cast<T*>(currentSubState)) return false;
    T& next = *GetSubState<T>();
    LeaveSubState();
    currentSubState = &next;
    next.OnStateEnter(args...);
    return true;
  }
  // Changes to another child of this state's parent. A root has no siblings.
  template <class T, class... Args>
  bool ChangeState(const Args&... args) {
    return parent && parent->ChangeSubState<T>(args...);
  }

  StateMachine* CurrentSubState() const { return currentSubState; }
  // The deepest active state; null if no child is active.
  StateMachine* GetActiveState() const;
  template <class T>
  bool IsActiveState() const {
    return dynamic_cast<T*>(GetActiveState()) != nullptr;
  }
  template <class T>
  engine::Checked<T> GetSubState() const {
    for (const auto& state : subStates) {
      if (T* const found = dynamic_cast<T*>(state.get())) return found;
    }
    return nullptr;
  }

  void OnStateEnter() {}

 protected:
  virtual void OnStateExit() {}

  rx::CompositeDisposable disposable;

 private:
  void LeaveSubState();

  StateMachine* parent = nullptr;
  StateMachine* currentSubState = nullptr;
  std::vector<std::unique_ptr<StateMachine>> subStates;
};

}  // namespace gvg
