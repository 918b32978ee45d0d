#include "features/dungeons/stages/start/button_to_start_stage.h"

#include "app/text/localized_format_string.h"

namespace dungeons {

void ButtonToStartStage::Created() {
  SetState(state);
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (const auto event = state.event) onPutEvent.OnNext(*event);
  });
}

void ButtonToStartStage::SetStage(const StagePtr& stage) {
  SetState(stage->Lock()->IsUnlocked()
               ? State::Interactable(app::Term("Dungeon/LabelStart"), {StageEvent::Kind::EventToPlay, stage})
               : State::NotInteractable(app::Term("Dungeon/NotYetReleased")));
}

void ButtonToStartStage::SetState(State value) {
  state = std::move(value);
  button->SetInteractable(state.event.has_value());
  labelText->SetText(state.text);
}

}  // namespace dungeons
