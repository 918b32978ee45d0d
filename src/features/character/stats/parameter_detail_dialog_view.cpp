/*
 * Opens a dialog that splits one set of stats over three lists by kind.
 */
#include "features/character/stats/parameter_detail_dialog_view.h"

namespace character {

rx::Disposable ParameterDetailDialogView::Open(const std::string& title, const ParameterSet& values) {
  // Title and values are captured by copy, so the callback doesn't depend on the caller's
  // arguments.
  return ui::OpenClosable<ParameterDetailDialogView>([title, values](ParameterDetailDialogView& view) {
    view.SetTitle(title);
    view.SetParameter(values);
  });
}

void ParameterDetailDialogView::SetParameter(const ParameterSet& values) {
  // The indexes must match the order of the lists in the layout.
  lists[0]->SetParameters(DisplayParameter::Specials(), values);
  lists[1]->SetParameters(DisplayParameter::Basics(), values);
  lists[2]->SetParameters(DisplayParameter::Others(), values);
}

}  // namespace character
