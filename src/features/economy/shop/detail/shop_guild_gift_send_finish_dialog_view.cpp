#include "features/economy/shop/detail/shop_guild_gift_send_finish_dialog_view.h"

#include "engine/scene/scene_object.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"

namespace economy {

void ShopGuildGiftSendFinishDialogView::Show(const ShopItem& item, uint64_t toPlayerId) {
  itemNameText->SetText(item.Name());
  bonusIconView->Object().SetActive(!item.BonusList().empty());
  if (!item.BonusList().empty()) bonusIconView->SetBonus(item.BonusList().front());
  bonusIconView->OpenDetailsOnTap();

  const auto members = item.UserData()->OtherGuildMembers();
  const auto receiver =
      std::ranges::find(members, toPlayerId, [](const auto& member) { return member.player_summary().player_id(); });
  thumbnailPlayerIcon->Object().SetActive(receiver != members.end());
  if (receiver == members.end()) return;
  thumbnailPlayerIcon->LoadPlayer(assets::ThumbnailPlayerData::From(receiver->player_summary()));
  playerNameText->SetText(receiver->player_summary().nickname());
  subscriptions << thumbnailPlayerIcon->ObserveOnTapButton().Subscribe(
      [this, toPlayerId](auto) { Run(social::PlayerProfileDialogLauncher::Launch(toPlayerId)); });
}

}  // namespace economy
