// A guild's warehouse, from which its leader hands out presents. data/world/shared/warehouse.txt fills it.

#include "world/handlers/guild/warehouse.h"

#include <algorithm>
#include <utility>

#include "app/clock/game_day.h"
#include "engine/random/random.h"
#include "features/guild/hall/rules/guild_donation.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/look_up.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/social/player_summaries.h"
#include "world/notices.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint32_t kPresentsPerWeek = 20, kPresentsPerMember = 3;
using HistoryType = proto::GuildWarehouseHistoryType;

std::vector<proto::GuildWarehouseHistory> PresentsOfWeek(Request& request, uint64_t guildId) {
  std::vector<proto::GuildWarehouseHistory> presents;
  for (const auto& entry : request.Shared<proto::GuildWarehouseHistoryList>().histories()) {
    if (entry.guild_id() == guildId && entry.type() == HistoryType::Reward &&
        app::IsSameWeekdate(entry.created_at(), request.Now()))
      presents.push_back(entry);
  }
  return presents;
}

proto::GuildWarehouseList ListWarehouse(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  proto::GuildWarehouseList reply;
  for (const auto& slot : request.Shared<pmisc::GuildWarehouseList>().list()) {
    if (slot.guild_id() != guildId) continue;
    auto& added = *reply.add_slots();
    added.set_guild_id(guildId);
    added.set_item_id(slot.item_id());
    added.set_quantity(slot.quantity());
  }
  reply.set_present_count(static_cast<uint32_t>(PresentsOfWeek(request, guildId).size()));
  reply.set_total_present_limit(kPresentsPerWeek);
  return reply;
}

// The latest first.
proto::GuildWarehouseHistoryList ListWarehouseHistory(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  const auto& all = request.Shared<proto::GuildWarehouseHistoryList>().histories();
  proto::GuildWarehouseHistoryList reply;
  for (auto entry = all.rbegin(); entry != all.rend(); ++entry)
    if (entry->guild_id() == guildId) *reply.add_histories() = *entry;
  return reply;
}

auto FindSlot(google::protobuf::RepeatedPtrField<pmisc::GuildWarehouse>& slots, uint64_t guildId, uint32_t itemId) {
  return std::ranges::find_if(slots,
                              [=](const auto& each) { return each.guild_id() == guildId && each.item_id() == itemId; });
}

void TakeFromWarehouse(Request& request, uint64_t guildId, uint32_t itemId, uint64_t quantity) {
  auto& slots = *request.Shared<pmisc::GuildWarehouseList>().mutable_list();
  const auto slot = FindSlot(slots, guildId, itemId);
  if (slot == slots.end() || slot->quantity() < quantity) RefuseInReply(net::ApiErrorCode::WarehouseNoContentsError);
  slot->set_quantity(slot->quantity() - static_cast<uint32_t>(quantity));
  if (slot->quantity() == 0) slots.erase(slot);
}

proto::GuildWarehouseHistory& AddEntry(Request& request, uint64_t guildId, HistoryType::Enum type, uint32_t itemId,
                                       uint32_t quantity) {
  auto& all = *request.Shared<proto::GuildWarehouseHistoryList>().mutable_histories();
  MakeRoom(request, all, [=](const auto& each) { return each.guild_id() == guildId; });
  auto& entry = *all.Add();
  entry.set_id(request.NewId());
  entry.set_guild_id(guildId);
  entry.set_type(type);
  entry.set_item_id(itemId);
  entry.set_quantity(quantity);
  entry.set_created_at(request.Date());
  return entry;
}

void Store(Request& request, uint64_t guildId, const proto::RewardInfo& reward, GuildDeed deed) {
  const auto itemId = static_cast<uint32_t>(reward.target_id());
  auto& slots = *request.Shared<pmisc::GuildWarehouseList>().mutable_list();
  const auto known = FindSlot(slots, guildId, itemId);
  auto& slot = known == slots.end() ? *slots.Add() : *known;
  slot.set_guild_id(guildId);
  slot.set_item_id(itemId);
  slot.set_quantity(slot.quantity() + reward.quantity());
  AddEntry(request, guildId, HistoryType::Get, itemId, reward.quantity())
      .set_put_reason_text(static_cast<uint32_t>(deed));
}

// Sends items from the warehouse to a member's present box.
void GiveTo(Request& request, const proto::PlayerSummary& member, uint32_t itemId, uint32_t quantity) {
  auto& entry = AddEntry(request, member.guild_id(), HistoryType::Reward, itemId, quantity);
  entry.set_reward_player_id(member.player_id());
  entry.set_reward_player_nickname(member.nickname());

  auto& event = AddHistory(request, member.guild_id(), proto::GuildHistoryIdentityType::PresentFromWarehouse);
  event.set_player_name_1(member.nickname());
  event.set_item_id(itemId);
  event.set_count(quantity);

  proto::RewardInfo present;
  present.set_target_type(proto::RewardItemCategory::Item);
  present.set_target_id(itemId);
  present.set_quantity(quantity);
  SendPresentTo(request, member.player_id(), present, "From your guild", proto::PresentBoxSenderCategory::Guild);
  if (member.player_id() != request.PlayerId())
    TellOf(request, proto::PushNotificationGenericType::GuildWarehousePresent, "", member.player_id());
}

// Null without a limit.
auto MostAtOnce(uint32_t itemId) {
  return master::GuildWarehouseRewardLimitMaster::FindByItemType(Existing(master::Find<pmaster::Item>(itemId)).type());
}

void Present(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request, guild::GuildRight::GiveFromWarehouse).id();
  // Ignore receivers who have left the guild.
  auto receivers = MembersOf(request, guildId);
  std::erase_if(receivers, [chosen = request.Ids("target_player_ids")](const proto::PlayerSummary& member) {
    return std::ranges::count(chosen, member.player_id()) == 0;
  });
  const uint32_t itemId = request.Number("item_id"), quantity = request.Number("quantity");
  Require(!receivers.empty() && quantity > 0, "nothing is handed out");
  if (PresentsOfWeek(request, guildId).size() + receivers.size() > kPresentsPerWeek)
    RefuseInReply(net::ApiErrorCode::WarehouseGiftTotalCountError);
  const auto most = MostAtOnce(itemId);
  if (most && quantity > most->count()) RefuseInReply(net::ApiErrorCode::WarehouseGiftItemCountError);
  const auto hasEnough = [presents = PresentsOfWeek(request, guildId)](const proto::PlayerSummary& member) {
    return std::cmp_greater_equal(
        std::ranges::count(presents, member.player_id(), &proto::GuildWarehouseHistory::reward_player_id),
        kPresentsPerMember);
  };
  if (std::ranges::any_of(receivers, hasEnough)) RefuseInReply(net::ApiErrorCode::WarehouseGiftPersonalCountError);
  TakeFromWarehouse(request, guildId, itemId, uint64_t{quantity} * receivers.size());
  for (const auto& member : receivers) GiveTo(request, member, itemId, quantity);
}

const Routes warehouseRoutes = {{"/guild/warehouse/list", ListWarehouse},
                                {"/guild/warehouse/history/list", ListWarehouseHistory},
                                {"/guild/warehouse/present", Present}};

}  // namespace

void GrantToGuild(Request& request, uint32_t rewardGroupId, GuildDeed deed,
                  google::protobuf::RepeatedPtrField<proto::RewardInfo>& received) {
  auto& guild = GuildOfPlayer(request);
  for (const auto& reward : DrawRewards(request, rewardGroupId)) {
    const auto& item = Existing(master::Find<pmaster::Item>(static_cast<uint32_t>(reward.target_id())));
    if (items::MasterItem(item).CanDonation())
      DonateItem(request, item, reward.quantity());
    else if (item.type() != proto::ItemCategory::GuildCoin)
      Store(request, guild.id(), reward, deed);
    else if (item.sub_category() == guild::SandCategoryOf(net::GuildDonateType::StartSand))
      guild.set_star(guild.star() + reward.quantity());
    else
      guild.set_moon(guild.moon() + reward.quantity());
    *received.Add() = reward;
  }
}

void HandOutForBots(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  const auto presents = PresentsOfWeek(request, guildId);
  const auto own = static_cast<uint32_t>(
      std::ranges::count(presents, request.PlayerId(), &proto::GuildWarehouseHistory::reward_player_id));
  const bool isNew = app::IsSameAppdate(JoinedAt(request, request.PlayerId()), request.Now());
  if (isNew || IsLedByPlayer(request, guildId) || presents.size() >= kPresentsPerWeek || own >= kPresentsPerMember)
    return;

  std::vector<pmisc::GuildWarehouse> stock;
  for (const auto& slot : request.Shared<pmisc::GuildWarehouseList>().list())
    if (slot.guild_id() == guildId) stock.push_back(slot);
  if (stock.empty()) return;
  const auto& slot = stock[static_cast<size_t>(request.Random().Next(static_cast<int>(stock.size())))];
  const auto most = MostAtOnce(slot.item_id());
  const uint32_t quantity = std::min(slot.quantity(), most ? most->count() : 1);
  TakeFromWarehouse(request, guildId, slot.item_id(), quantity);
  GiveTo(request, SummaryOf(request, request.PlayerId()), slot.item_id(), quantity);
}

void AddReceivedPresents(Request& request, uint64_t guildId, proto::GuildMemberList& reply) {
  reply.set_peronal_present_limit(kPresentsPerMember);
  for (const auto& present : PresentsOfWeek(request, guildId)) {
    auto& entry = *reply.add_weekly_guild_warehouse_history();
    entry.set_item_id(present.item_id());
    entry.set_quantity(present.quantity());
    entry.set_reward_player_id(present.reward_player_id());
    for (auto& member : *reply.mutable_members())
      if (member.player_summary().player_id() == present.reward_player_id())
        member.set_present_count(member.present_count() + 1);
  }
}

}  // namespace world
