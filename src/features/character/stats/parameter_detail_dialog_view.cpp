#include "features/character/stats/parameter_detail_dialog_view.h"

namespace common {

rx::Disposable ParameterDetailDialogView::Open(const std::string& title, const character::ParameterSet& values) {
  return ui::OpenClosable<ParameterDetailDialogView>([title, values](ParameterDetailDialogView& view) {
    view.SetTitle(title);
    view.SetParameter(values);
  });
}

void ParameterDetailDialogView::SetParameter(const character::ParameterSet& values) {
  using character::DisplayParameter;
  lists[0]->SetParameters(DisplayParameter::Specials(), values);
  lists[1]->SetParameters(DisplayParameter::Basics(), values);
  lists[2]->SetParameters(DisplayParameter::Others(), values);
}

}  // namespace common
