// Buttons that lead from a dungeon to where its rewards are spent.

#pragma once

#include "engine/ui/button.h"
#include "ui/buttons/badge_view.h"

namespace dungeons {

// The button to the item exchange of an event.
class ProgressQuestExchangeButtonView : public engine::Component {
 public:
  // Hidden for event 0. The badge follows `canExchange`.
  rx::Disposable Connect(uint32_t eventId, const rx::Observable<bool>& canExchange);

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
};

// The button to the elixirs.
class TechnicalTrainingButtonView : public engine::Component {
 private:
  void Started() override;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
};

}  // namespace dungeons
