// Confirms that a gift was sent, and shows its receiver.

#pragma once

#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/economy/shop/rules/shop_item.h"
#include "ui/dialogs/open_closable.h"

namespace economy {

class ShopGuildGiftSendFinishDialogView : public ui::InformationDialogView {
 public:
  // A member who has left the guild meanwhile isn't shown.
  void Show(const ShopItem& item, uint64_t toPlayerId);

 private:
  engine::Ref<common::BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::Text> itemNameText{this, "itemNameText"}, playerNameText{this, "playerNameText"};
  engine::Ref<common::ThumbnailPlayerIconView> thumbnailPlayerIcon{this, "thumbnailPlayerIcon"};
};

}  // namespace economy
