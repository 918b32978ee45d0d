// A dropdown with translated options, whose open list shows the chosen one in its middle.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/dropdown.h"

namespace ui {

// How far a list is scrolled to show an item in its middle, as far as the list goes.
float ScrollToCenter(int index, float itemHeight, float viewportHeight, float contentHeight);

class DropdownView : public engine::Dropdown {
 public:
  // Changes only.
  rx::Observable<int> SelectObservable() const { return selected; }

  void Open();
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnCancel() override {}  // the back key closes the list, and nothing else with the same press

 protected:
  void Created() override;
  void Update() override;
  engine::SceneObject& CreateList(const engine::ScrollArea& original) override;

 private:
  void CenterChoice();

  engine::Setting<std::vector<std::string>> listLocalizeKey{this, "listLocalizeKey"};  // the options' terms
  engine::RefList<engine::SceneObject> onObjects{this, "onObjects"}, offObjects{this, "offObjects"};  // open or closed
  engine::Weak<engine::ScrollArea> openList;
  rx::Subject<int> selected;
};

}  // namespace ui
