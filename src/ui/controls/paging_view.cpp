#include "ui/controls/paging_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"

namespace ui {

void PagingView::Created() {
  if (page == 0) Object().SetActive(false);  // hidden until the list is loaded
}

void PagingView::SetPage(int value, int total, int pageSize) {
  page = value;
  const int first = (page - 1) * pageSize + 1, last = std::min(total, page * pageSize);
  Object().SetActive(total > pageSize);
  previousButton->SetInteractable(page > 1);
  nextButton->SetInteractable(last < total);
  rangeText->SetText(app::Term("PageRange", first, last, total));
}

rx::Observable<int> PagingView::ObservePageChange() const {
  return previousButton->ObserveClick()
      .Select([this](auto) { return page - 1; })
      .Merge(nextButton->ObserveClick().Select([this](auto) { return page + 1; }));
}

}  // namespace ui
