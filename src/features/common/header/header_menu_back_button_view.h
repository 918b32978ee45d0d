// The header's back button, which the device's back key presses too. A screen with states of its own pushes an action
// for each state that it enters; back runs the latest of them instead of leaving the screen.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace common {

class HeaderMenuBackButtonView : public engine::Component {
 public:
  using Action = std::function<void()>;

  HeaderMenuBackButtonView();
  ~HeaderMenuBackButtonView() override;

  // Sets what back does when no interrupt action is left. The last call counts.
  void SetBackButtonEvent(Action action) { backAction = std::move(action); }
  // Adds an action that runs once, at the next tap.
  void AddInteruptAction(Action action) { stack.push_back(std::move(action)); }
  // Removes all interrupt actions. Ignored while one of them runs.
  void ClearInteruptAction();

 protected:
  void Created() override;

 private:
  void GoBack();

  engine::Ref<engine::Button> back{this, "back"};
  Action backAction;
  std::vector<Action> stack;
  bool isInterupt = false;
};

// Replaces the header while the player can only finish or go back.
class HeaderMenuBackOnlyView : public engine::Component {
 public:
  HeaderMenuBackOnlyView();
  ~HeaderMenuBackOnlyView() override;

  void SetShow(bool isShow);
  rx::Observable<rx::Unit> ObserveTap() const;

 private:
  engine::Ref<engine::Button> buttonBack{this, "buttonBack"};
};

}  // namespace common
