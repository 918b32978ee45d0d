#include "features/common/rewards/boxes/random_box_emission_rate_dialog_view.h"

#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"

namespace common {

void RewardEmissionRateView::Set(const LabelledRate& row) {
  rewardName->SetText(row.label);
  rewardRate->SetText(engine::Format("{0:0.###}%", row.rate * 100));
}

void RandomBoxEmissionRateListNode::Set(const pmaster::Item& box) {
  title->SetText(master::MasterUtil::GetText(box.text_name()));
  rates->ForEach(GetEmissionRates(box), [](RewardEmissionRateView& view, const LabelledRate& row) { view.Set(row); });
}

void RandomBoxEmissionRateDialogView::Setup(master::Rows<pmaster::Item> boxes) {
  for (const auto* box : boxes) engine::InstantiateChild(*node, scrollRect->Content()->Object()).Set(*box);
}

}  // namespace common
