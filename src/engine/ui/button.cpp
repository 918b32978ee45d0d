#include "engine/ui/button.h"

namespace engine {

Button::Button() {
  subscriptions << [this] { clicked.OnCompleted(); };
}

void Button::OnPointerClick(PointerEvent&) {
  if (IsUsable()) Click();
}

}  // namespace engine
