// Buttons for the pages of a long list, with the range of the current one. Hidden if there is a single page.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace ui {

class PagingView : public engine::Component {
 public:
  void SetPage(int page, int total, int pageSize);  // pages count from 1
  rx::Observable<int> ObservePageChange() const;

 private:
  void Created() override;

  engine::Ref<engine::Button> previousButton{this, "previousButton"}, nextButton{this, "nextButton"};
  engine::Ref<engine::Text> rangeText{this, "rangeText"};
  int page = 0;  // 0 before the first SetPage
};

}  // namespace ui
