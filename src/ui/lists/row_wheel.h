// Selects the row in the middle of a list while the player scrolls, and centres it when the list stops. The list needs
// enough padding to centre the first and the last row:
//
//   ui::RowWheel& wheel = floors->Object().Add<ui::RowWheel>();
//   subscriptions << wheel.ObserveChosen().Subscribe([this](int row) { Show(row); });
//   wheel.Connect(*floors, openedRow);

#pragma once

#include "engine/rx/subject.h"
#include "ui/lists/scroll_view.h"

namespace ui {

class RowWheel : public engine::Component {
 public:
  void Connect(ScrollView& value, int row);  // call it once the list is filled; shows the row without scrolling
  void MoveTo(int row);                      // scrolls to the row, even if the list still turns
  rx::Observable<int> ObserveChosen() const { return chosen; }  // emits rows selected by scrolling

 private:
  void Update() override;
  void Rest();

  engine::Weak<ScrollView> list;
  int row = 0;
  glm::vec2 placed{0}, room{0};  // `placed`: scroll position that shows the row
  double scrolledAt = 0;
  rx::Subject<int> chosen;
};

}  // namespace ui
