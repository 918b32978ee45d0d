#include "features/economy/shop/detail/shop_detail_guild_gift_view.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "features/economy/shop/purchase/guild_purchases.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"

namespace economy {

void GuildGiftMemberView::Show(const proto::GuildMember& member, bool isSelected, std::function<void()> onTap) {
  const auto& player = member.player_summary();
  playerIcon->LoadPlayer(assets::ThumbnailPlayerData::From(player));
  nameText->SetText(player.nickname());
  pointText->SetText(app::ToCommaString(static_cast<int64_t>(member.weekly_point())));
  selected->SetActive(isSelected);
  taps.Clear();
  taps << button->ObserveClick().Subscribe([onTap = std::move(onTap)](auto) { onTap(); });
  taps << playerIcon->ObserveOnTapButton().Subscribe(
      [this, id = player.player_id()](auto) { Run(social::PlayerProfileDialogLauncher::Launch(id)); });
}

void ShopDetailGuildGiftView::Show(const ShopItem&) {
  if (!members) ShowMembers();
}

// Lists the members who have contributed most this week first.
void ShopDetailGuildGiftView::ShowMembers() {
  auto candidates = Item()->UserData()->OtherGuildMembers();
  std::ranges::stable_sort(candidates, std::greater(), &proto::GuildMember::weekly_point);
  members.emplace(*scrollView);
  members->SetList(candidates, [this](GuildGiftMemberView& row, const proto::GuildMember& member) {
    const auto& player = member.player_summary();
    row.Show(member, player.player_id() == receiver.player_id(), [this, player] { Select(player); });
  });
}

// A second tap on the chosen member deselects them.
void ShopDetailGuildGiftView::Select(const proto::PlayerSummary& player) {
  receiver = receiver.player_id() == player.player_id() ? proto::PlayerSummary() : player;
  ShowMembers();
  Reload();
}

ProductPurchasePtr ShopDetailGuildGiftView::MakePurchase() const {
  return receiver.player_id() == 0 ? nullptr : std::make_shared<ProductPurchaseGuildGift>(Item(), receiver);
}

}  // namespace economy
