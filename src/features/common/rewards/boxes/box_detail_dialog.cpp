#include "features/common/rewards/boxes/box_detail_dialog.h"

#include "features/common/rewards/boxes/random_box_emission_rate_dialog_view.h"
#include "features/common/rewards/boxes/selection_box_detail_view.h"

namespace common {

rx::Disposable BoxDetailDialog::OpenRandomBoxEmissionRate(master::Rows<pmaster::Item> randomBoxes) {
  return ui::OpenClosable<RandomBoxEmissionRateDialogView>(
      [boxes = std::vector(randomBoxes.begin(), randomBoxes.end())](auto& view) { view.Setup(boxes); });
}

rx::Disposable BoxDetailDialog::OpenSelectionBoxDetail(master::Rows<pmaster::Reward> rewards) {
  return ui::OpenClosable<SelectionBoxDetailView>(
      [offered = std::vector(rewards.begin(), rewards.end())](auto& view) { view.Setup(offered); });
}

}  // namespace common
