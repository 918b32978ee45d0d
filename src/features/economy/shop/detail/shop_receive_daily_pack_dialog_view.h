// The rewards of a collection from a daily pack.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/shop/detail/shop_detail_daily_pack_progress_view.h"
#include "ui/dialogs/open_closable.h"

namespace economy {

class ShopReceiveDailyPackDialogView : public ui::InformationDialogView {
 public:
  void Show(const std::string& packName, const common::Bonuses& received, const ShopDetailDailyPack& pack);

 private:
  engine::Ref<engine::Text> packNameText{this, "packNameText"}, remainText{this, "remainText"};
  engine::Ref<common::BonusIconListView> rewards{this, "rewards"};
  engine::Ref<ShopDetailDailyPackProgressView> progress{this, "progress"};
};

}  // namespace economy
