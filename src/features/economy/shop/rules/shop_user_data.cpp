#include "features/economy/shop/rules/shop_user_data.h"

#include "app/stored_data/owned_quantity.h"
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
  return stored.ObserveStoredDataDelta().AsUnit().Merge(guildChanged);
}

void ShopUserData::SetFacilities(const proto::GuildFacilityList& reply) {
  for (const auto& facility : reply.facilities()) facilityLevels[facility.master_id()] = facility.level();
}

void ShopUserData::SetShopItems(const proto::GuildShopItemList& reply) {
  for (const auto& item : reply.list()) guildShopItems[item.shop_item_id()] = item;
  guildChanged.OnNext({});
}

void ShopUserData::SetDetail(std::shared_ptr<const proto::GuildDetail> reply) {
  detail = std::move(reply);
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

ShopUserData::GuildMembers ShopUserData::OtherGuildMembers() const {
  if (!detail) return {};
  GuildMembers members(detail->members().begin(), detail->members().end());
  std::erase_if(members, [this](const auto& member) {
    const uint64_t id = member.player_summary().player_id();
    return id == stored.Get<puser::Player>()->id() ||
           std::ranges::any_of(stored.playerList, [id](const auto& own) { return own->id() == id; });
  });
  return members;
}

std::optional<uint32_t> ShopUserData::FacilityLevel(uint32_t facilityId) const {
  const auto found = facilityLevels.find(facilityId);
  return found == facilityLevels.end() ? std::nullopt : std::optional(found->second);
}

uint32_t ShopUserData::GetGuildDomainRank() const {
  const auto field = detail ? master::Find<pmaster::GvgBattleField>(detail->gvg_leader_field_id()) : nullptr;
  const auto contents =
      field ? master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id()) : nullptr;
  return contents ? contents->rarity() : 0;
}

}  // namespace economy
