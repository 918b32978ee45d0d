// A dropdown with translated options. Its list opens with the selected option in the middle.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/dropdown.h"

namespace ui {

// Returns the scroll position that shows an item in the middle, as far as the list allows.
float ScrollToCenter(int index, float itemHeight, float viewportHeight, float contentHeight);

class DropdownView : public engine::Dropdown {
 public:
  // Emits changes only.
  rx::Observable<int> SelectObservable() const { return selected; }

  void Open();
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnCancel() override {}  // the back key closes the list; the same press mustn't do anything else

 protected:
  void Created() override;
  void Update() override;
  engine::SceneObject& CreateList(const engine::ScrollArea& original) override;

 private:
  void CenterChoice();

  engine::Setting<std::vector<std::string>> listLocalizeKey{this, "listLocalizeKey"};  // terms of the options
  // Visible while the list is open or closed, respectively.
  engine::RefList<engine::SceneObject> onObjects{this, "onObjects"}, offObjects{this, "offObjects"};
  engine::Weak<engine::ScrollArea> openList;
  rx::Subject<int> selected;
};

}  // namespace ui
