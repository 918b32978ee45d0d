/*
 * Fills one member's row of the present dialog from a PresentReceiver: the player, the role in the
 * guild, the weekly points, the selection and the items already received.
 */
#include "features/guild/warehouse/present/present_receiver_view.h"

#include "features/guild/warehouse/rules/guild_warehouse.h"
#include "master/look_up.h"
#include "master/summaries/player_summaries.h"
#include "net/api/guild_api.h"
#include "pmaster/item.pb.h"
#include "schema/enumeration.h"

namespace guild {

void GuildWarehouseWHRewardSelectNodeView::Set(const PresentReceiver& receiver) {
  const auto summary = std::make_shared<master::PlayerSummaryData>();
  // Copies the summary into shared ownership, so the label doesn't depend on the lifetime of the
  // receiver.
  summary->player = std::make_shared<const proto::PlayerSummary>(receiver.member.player_summary());
  player->Set(summary);
  memberIcon->SetType(schema::Known<net::GuildMemberType>(summary->player->guild_member_type()));
  contribution->SetValue(static_cast<uint32_t>(receiver.member.weekly_point()));
  SetSelected(receiver.isSelected);

  const auto& items = receiver.receivedItems;
  nothingReceived->SetActive(items.empty());
  for (size_t i = 0; i < receivedItems.size(); ++i) {
    // Null for a place past the end and for an item without a master row; both hide the icon. With
    // two known items, the third icon is hidden.
    const auto item = i < items.size() ? master::Find<pmaster::Item>(items[i].item_id()) : nullptr;
    receivedItems[i]->Active(item != nullptr);
    if (!item) continue;
    receivedItems[i]->SetBonus(ItemBonus(*item, items[i].quantity()));
    receivedItems[i]->OpenDetailsOnTap();
  }
}

}  // namespace guild
