#include "features/economy/shop/detail/shop_receive_daily_pack_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "ui/sounds/in_build_se.h"

namespace economy {

void ShopReceiveDailyPackDialogView::Show(const std::string& packName, const common::Bonuses& received,
                                          const ShopDetailDailyPack& pack) {
  ui::Play(ui::InBuildSe::ItemGet);
  packNameText->SetText(packName);
  remainText->SetText(app::Term("Shop/DailyPackRemainDays", pack.remainDayCount));
  rewards->SetBonuses(received);
  rewards->OpenDetailsOnTap();
  progress->Show(pack, true);
}

}  // namespace economy
