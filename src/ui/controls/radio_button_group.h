// Choices of which one holds:
//
//   engine::Ref<ui::RadioButtonGroup> quality{this, "quality"};
//   subscriptions << quality->ObserveSelectedValue().Subscribe([](const std::string& value) { … });
//
// The layout says how many there are and what each stands for.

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
  // At once if it is selected, then each time it becomes so.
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

  // The first one with that value. Without such a one nothing changes, and the log says so.
  void SelectByValue(const std::string& value);
  const std::string& SelectedValue() const { return selectedValue.Value(); }
  // The selected value at once, if there is one, and then its changes.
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
