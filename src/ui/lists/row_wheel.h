// Chooses the row in the middle of a list while the player scrolls, and brings it to its place when the list comes to
// rest. The list needs so much room before and after its rows that the first and the last can get there.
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
  void Connect(ScrollView& value, int row);                     // once the list is filled; that row is there at once
  void MoveTo(int row);                                         // glides there
  rx::Observable<int> ObserveChosen() const { return chosen; }  // by scrolling

 private:
  void Update() override;
  void Rest();

  engine::Weak<ScrollView> list;
  int row = 0;
  glm::vec2 placed{0}, room{0};  // the position that is known to show the row
  double scrolledAt = 0;
  rx::Subject<int> chosen;
};

}  // namespace ui
