// A start button for modes whose stage starts in more than one way. A mode derives from it and sets its state.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace dungeons {

// The start that the player has asked for.
struct StageEvent {
  enum class Kind { EventToPlay, EventToSearchParty, EventToSummon };

  Kind kind;
  StagePtr stage;
};

class ButtonToStartStage : public engine::Component {
 public:
  struct State {
    static State Interactable(std::string label, StageEvent event) { return {std::move(label), std::move(event)}; }
    static State NotInteractable(std::string notice) { return {std::move(notice), {}}; }

    std::string text;
    std::optional<StageEvent> event;
  };

  // By default the button offers to play the stage while it is unlocked.
  virtual void SetStage(const StagePtr& stage);
  rx::Observable<StageEvent> ObserveEvent() const { return onPutEvent; }

 protected:
  void Created() override;
  void SetState(State value);

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> labelText{this, "labelText"};

  State state;
  rx::Subject<StageEvent> onPutEvent;
};

}  // namespace dungeons
