// Radio buttons, of which one is selected:
//
//   engine::Ref<ui::RadioButtonGroup> quality{this, "quality"};
//   subscriptions << quality->ObserveSelectedValue().Subscribe([](const std::string& value) { … });
//
// The layout defines their number and values.

#pragma once

#include <string>

#include "engine/rx/property.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace ui {

class RadioButton : public engine::Component {
 public:
  RadioButton();
  ~RadioButton() override;

  const std::string& Value() const { return value; }
  bool IsSelected() const { return isSelected.Value(); }
  void Select() { isSelected = true; }
  void Deselect() { isSelected = false; }
  // Emits at once if the button is selected, then each time it becomes selected.
  rx::Observable<rx::Unit> ObserveSelected() const;
  void SetInteractable(bool isInteractable);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Button> clickListener{this, "clickListener"};
  engine::RefList<engine::SceneObject> contentsOnSelected{this, "contentsOnSelected"};
  engine::RefList<engine::SceneObject> contentsOnNotSelected{this, "contentsOnNotSelected", 0};
  engine::Setting<std::string> value{this, "value"};
  rx::ReactiveProperty<bool> isSelected;
};

class RadioButtonGroup : public engine::Component {
 public:
  ~RadioButtonGroup() override;

  // Selects the first button with that value. If there is none, logs that and changes nothing.
  void SelectByValue(const std::string& value);
  const std::string& SelectedValue() const { return selectedValue.Value(); }
  // Emits the selected value at once, if there is one, then its changes.
  rx::Observable<std::string> ObserveSelectedValue() const;

  const engine::RefList<RadioButton>& Buttons() const { return radioButtons; }

 protected:
  void Created() override;

 private:
  engine::RefList<RadioButton> radioButtons{this, "radioButtons", 3};
  engine::Ref<RadioButton> defaultOption{this, "defaultOption", engine::SameAs{"radioButtons/0"}};
  rx::ReactiveProperty<std::string> selectedValue;
};

}  // namespace ui
