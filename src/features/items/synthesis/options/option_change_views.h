// The redraw of a piece's options, and its result.

#pragma once

#include "features/character/stats/parameter_element_view.h"
#include "features/items/blacksmith/operation_presenter.h"

namespace items {

using OptionRows = ui::RecyclePrefab<character::ParameterElementView>;

// Shows the options of the base as they are now; the new ones are unknown until the server has
// drawn them.
class BlacksmithOptionChangeView : public SingleBaseView {
 public:
  void ShowOptions(const puser::Equipment& piece);
  // Stands beside Decision(), which takes the orbs.
  DecisionButton& Video() const { return *watchAdButton; }

 private:
  engine::Nested<OptionRows> options{this, "options"};
  engine::Ref<DecisionButton> watchAdButton{this, "watchAdButton"};
};

class BlacksmithOptionChangeResultView : public BlacksmithResultView {
 public:
  // Both pieces are the same one, so the caller must keep its old state from before the request.
  engine::Task<> Play(const puser::Equipment& before, const puser::Equipment& after, PowerChange power);

 private:
  engine::Nested<OptionRows> beforeOptions{this, "beforeOptions"}, afterOptions{this, "afterOptions"};
};

}  // namespace items
