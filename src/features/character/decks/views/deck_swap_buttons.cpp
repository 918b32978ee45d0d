#include "features/character/decks/views/deck_swap_buttons.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"

namespace character {

void DeckSwapButtons::Show(int index, bool isEditable, bool canSwap) const {
  constexpr float kDimmed = 0.4f;
  auto& object = buttons[index]->Object();
  object.SetActive(isEditable);
  object.GetOrAdd<engine::CanvasGroup>().SetAlpha(canSwap ? 1 : kDimmed);
}

rx::Observable<int> DeckSwapButtons::ObserveClicked() const {
  // The index is captured by value, since clicks come after this call has returned.
  const auto clicks = [this](int index) {
    return buttons[index]->ObserveClick().Select([index](auto) { return index; });
  };
  return clicks(0).Merge(clicks(1));
}

}  // namespace character
