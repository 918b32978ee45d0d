// The detail of a gift: the player chooses the member of the guild who gets it.

#pragma once

#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "ui/lists/scroll_list_controller.h"

namespace economy {

class GuildGiftMemberView : public engine::Component {
 public:
  void Show(const proto::GuildMember& member, bool isSelected, std::function<void()> onTap);

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<common::ThumbnailPlayerIconView> playerIcon{this, "playerIcon"};  // a tap on it opens the profile
  engine::Ref<engine::Text> nameText{this, "nameText"}, pointText{this, "pointText"};
  engine::Ref<engine::SceneObject> selected{this, "selected"};
  rx::CompositeDisposable taps;
};

class ShopDetailGuildGiftView : public ShopDetailBaseView {
 private:
  void Show(const ShopItem& shown) override;
  ProductPurchasePtr MakePurchase() const override;
  void ShowMembers();
  void Select(const proto::PlayerSummary& player);

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<GuildGiftMemberView, proto::GuildMember>> members;
  proto::PlayerSummary receiver;  // empty: nobody is chosen
};

}  // namespace economy
