// The members of a guild, who can cheer each other once a day.

#include <algorithm>

#include "app/clock/game_day.h"
#include "net/errors/api_error_code.h"
#include "proto/guild.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/warehouse.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint32_t kCoins = 5, kDodo = 200;  // for a yell that is sent or received

// A player's yells of today: those that they have sent, and those that they have answered.
pmisc::GuildYellList& Yells(Request& request, uint64_t playerId) {
  auto& yells = request.RecordsOf(playerId).Get<pmisc::GuildYellList>();
  auto& list = *yells.mutable_list();
  list.erase(std::remove_if(list.begin(), list.end(),
                            [&](auto& yell) { return !app::IsSameAppdate(yell.sended_at(), request.Now()); }),
             list.end());
  return yells;
}

bool HasYell(const pmisc::GuildYellList& yells, uint64_t sender, uint64_t receiver) {
  return std::ranges::any_of(yells.list(), [=](const pmisc::GuildYell& yell) {
    return yell.sender_player_id() == sender && yell.receiver_player_id() == receiver;
  });
}

bool HasYell(Request& request, uint64_t sender, uint64_t receiver) {
  return HasYell(Yells(request, request.PlayerId()), sender, receiver);
}

// Bots send every member a yell each day.
bool HasUnansweredYell(Request& request, uint64_t sender) {
  const uint64_t self = request.PlayerId();
  return !HasYell(request, sender, self) && (IsBot(request, sender) || HasYell(Yells(request, sender), sender, self));
}

uint32_t SentToday(Request& request) {
  return static_cast<uint32_t>(std::ranges::count(Yells(request, request.PlayerId()).list(), request.PlayerId(),
                                                  &pmisc::GuildYell::sender_player_id));
}

proto::GuildMemberList ListMembers(Request& request) {
  const uint64_t guildId = request.PathId();
  const auto* const guild = FindGuild(request, guildId);
  if (!guild) RefuseInReply(net::ApiErrorCode::GuildDeletedError);
  const bool isOwn = guildId == request.Data().guild_info().guild_id();

  proto::GuildMemberList reply;
  reply.set_max_member_count(guild->member_max_count());
  reply.set_today_sent_count(SentToday(request));
  for (const auto& summary : MembersOf(request, guildId)) {
    auto& member = *reply.add_members();
    *member.mutable_player_summary() = summary;
    const auto contribution = ContributionOf(request, summary);
    member.set_point(contribution.point());
    member.set_weekly_point(contribution.weekly_point());
    member.set_can_send_yell(isOwn && !HasYell(request, request.PlayerId(), summary.player_id()));
    member.set_has_yell(isOwn && HasUnansweredYell(request, summary.player_id()));
  }
  if (isOwn) AddReceivedPresents(request, guildId, reply);
  return reply;
}

template <bool isSending>
proto::GuildYellResult ExchangeYells(Request& request) {
  const uint64_t self = request.PlayerId();
  const auto members = MemberIds(request, GuildOfPlayer(request).id());
  const auto targets = request.Ids("target_player_id");
  proto::GuildYellResult reply;
  for (const uint64_t other : members) {
    if (other == self || std::ranges::count(targets, other) == 0) continue;
    const uint64_t sender = isSending ? self : other, receiver = isSending ? other : self;
    if (isSending ? HasYell(request, sender, receiver) : !HasUnansweredYell(request, other)) continue;
    auto& yell = *Yells(request, self).add_list();
    yell.set_sender_player_id(sender);
    yell.set_receiver_player_id(receiver);
    yell.set_sended_at(request.Date());
    reply.add_player_ids(other);
  }
  const auto count = static_cast<uint64_t>(reply.player_ids_size());
  if (count == 0) RefuseInReply(net::ApiErrorCode::GuildYellLimitError);
  reply.set_today_sent_count(SentToday(request));
  if (isSending) {
    reply.set_guild_coin(kCoins * count);
    Grant(request, proto::RewardItemCategory::GuildCoin, reply.guild_coin());
  } else {
    reply.set_dodo(kDodo * count);
    Grant(request, proto::RewardItemCategory::Dodo, reply.dodo());
  }
  return reply;
}

const Routes memberRoutes = {{"/guild/member/list", ListMembers},
                             {"/guild/yell/send", ExchangeYells<true>},
                             {"/guild/yell/send/all", ExchangeYells<true>},
                             {"/guild/yell/receive", ExchangeYells<false>}};

}  // namespace
}  // namespace world
