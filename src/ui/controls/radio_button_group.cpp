#include "ui/controls/radio_button_group.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"

namespace ui {

RadioButton::RadioButton() = default;
RadioButton::~RadioButton() = default;

rx::Observable<rx::Unit> RadioButton::ObserveSelected() const {
  return isSelected.Observe().Where([](bool is) { return is; }).Select([](bool) { return rx::Unit{}; });
}

void RadioButton::SetInteractable(bool isInteractable) { clickListener->SetInteractable(isInteractable); }

void RadioButton::Created() {
  subscriptions << clickListener->ObserveClick().Subscribe([this](auto) { Select(); })
                << isSelected.Subscribe([this](bool is) {
                     for (const auto content : contentsOnSelected) content->SetActive(is);
                     for (const auto content : contentsOnNotSelected) content->SetActive(!is);
                   });
}

RadioButtonGroup::~RadioButtonGroup() = default;

void RadioButtonGroup::Created() {
  bool isChosen = false;
  for (const auto button : radioButtons) isChosen |= button && button->IsSelected();
  if (defaultOption && !isChosen) defaultOption->Select();
  for (const auto button : radioButtons) {
    subscriptions << button->ObserveSelected().Subscribe([this, button](auto) {
      for (const auto other : radioButtons) {
        if (other && other != button) other->Deselect();
      }
      selectedValue = button->Value();
    });
  }
}

void RadioButtonGroup::SelectByValue(const std::string& value) {
  for (const auto button : radioButtons) {
    if (button && button->Value() == value) return button->Select();
  }
  engine::LogWarning("Button is not found. (value: " + value + ")");
}

rx::Observable<std::string> RadioButtonGroup::ObserveSelectedValue() const {
  return selectedValue.Observe().Where([](const std::string& value) { return !value.empty(); });
}

}  // namespace ui
