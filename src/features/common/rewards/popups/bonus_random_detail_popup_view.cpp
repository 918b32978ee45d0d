#include "features/common/rewards/popups/bonus_random_detail_popup_view.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "pmaster/item.pb.h"

namespace common {

void BonusRandomDetailPopupView::Setup(const Bonus& box, bool isShowQuantity) {
  subscriptions << maskButton->ObserveClick().Subscribe([this](auto) { SendResult(); });
  bonusIconView->ShowQuantity(isShowQuantity);
  bonusIconView->SetBonus(box);
  bonusIconView->SetButtonInteractable(false);
  nameText->SetText(box.Name());
  descriptionText->SetText(box.Description());
  titleScrollviewText->SetText(box.item->type() == proto::ItemCategory::RandomBox
                                   ? app::Term("Dialog/TitleRewardDetailRandomBox")
                                   : app::Term("Dialog/TitleRewardDetailChoiceBox"));
  ShowBonusList(*randomScrollView, BonusFactory::CreateListByGroupID(box.item->reward_group_id()),
                BonusDetails::PlainPopup);
}

}  // namespace common
