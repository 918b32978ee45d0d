#include "engine/ui/button.h"

namespace engine {

Button::Button() {
  subscriptions << [this] { clicked.OnCompleted(); };
}

void Button::Click() {
  beforeClick.OnNext({});
  clicked.OnNext({});
}

void Button::OnPointerClick(PointerEvent&) {
  if (IsUsable()) Click();
}

}  // namespace engine
