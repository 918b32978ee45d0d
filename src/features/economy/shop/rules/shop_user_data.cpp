#include "features/economy/shop/rules/shop_user_data.h"

#include "app/context/guild_context.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/player_queries.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/enumeration.h"

namespace economy {

bool ShopUserData::May(guild::GuildRight right) const {
  if (IsGuildMaster()) return guild::HasRight(net::GuildMemberType::Leader, right);
  return IsGuildSubMaster() && guild::HasRight(net::GuildMemberType::SubLeader, right);
}

uint64_t ShopUserData::GetCurrencyQuantity(const pmaster::ShopPayment& payment) const {
  return app::HeldQuantity(stored, schema::Known<app::Currency>(payment.type()), payment.item_id(), Guild().get());
}

rx::Observable<rx::Unit> ShopUserData::ObserveChanged() const {
  return stored.ObserveStoredDataDelta()
      .AsUnit()
      .Merge(guildChanged)
      .Merge(app::GuildContext::Instance().ObserveUpdateGuildDetail().Skip(1).AsUnit());
}

void ShopUserData::SetShopItems(const proto::GuildShopItemList& reply) {
  for (const auto& item : reply.list()) guildShopItems[item.shop_item_id()] = item;
  guildChanged.OnNext({});
}

void ShopUserData::SetContest(guild::GvESchedule::Response reply) {
  contest.SetGvETopResponse(std::move(reply));
  guildChanged.OnNext({});
}

const guild::GvESchedule* ShopUserData::Contest() {
  contest.Update();
  return contest.Status() == guild::GvEStatus::None ? nullptr : &contest;
}

const pmisc::GuildShopItem* ShopUserData::FindGuildShopItem(uint32_t shopItemId) const {
  const auto found = guildShopItems.find(shopItemId);
  return found == guildShopItems.end() ? nullptr : &found->second;
}

bool ShopUserData::HasRole(proto::GuildMemberRole::Enum role) const {
  return app::IsInGuild(stored) && stored.Get<proto::GuildInfo>()->guild_member_role() == static_cast<uint32_t>(role);
}

std::shared_ptr<const proto::GuildDetail> ShopUserData::GuildDetail() const {
  const auto& latest = app::GuildContext::Instance().GuildDetail();
  const bool isOwn =
      latest && app::IsInGuild(stored) && latest->guild().id() == stored.Get<proto::GuildInfo>()->guild_id();
  return isOwn ? latest : nullptr;
}

std::shared_ptr<const pmisc::Guild> ShopUserData::Guild() const {
  const auto detail = GuildDetail();
  return detail ? std::shared_ptr<const pmisc::Guild>(detail, &detail->guild()) : nullptr;
}

bool ShopUserData::IsReachedGuildLevel(uint32_t level) const {
  const auto detail = GuildDetail();
  return detail && detail->lv() >= level;
}

ShopUserData::GuildMembers ShopUserData::OtherGuildMembers() const {
  const auto detail = GuildDetail();
  if (!detail) return {};
  GuildMembers members(detail->members().begin(), detail->members().end());
  std::erase_if(members, [this](const auto& member) {
    const uint64_t id = member.player_summary().player_id();
    return id == stored.Get<puser::Player>()->id() ||
           std::ranges::any_of(stored.playerList, [id](const auto& own) { return own->id() == id; });
  });
  return members;
}

uint32_t ShopUserData::GetGuildDomainRank() const {
  const auto detail = GuildDetail();
  const auto field = detail ? master::Find<pmaster::GvgBattleField>(detail->gvg_leader_field_id()) : nullptr;
  const auto contents =
      field ? master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id()) : nullptr;
  return contents ? contents->rarity() : 0;
}

}  // namespace economy
