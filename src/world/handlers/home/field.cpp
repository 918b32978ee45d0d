// The home field: its characters, and the news for the player.

#include "features/social/friends/rules/friend_lists.h"
#include "proto/field.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "world/arena/arena_league.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/economy/shop_packs.h"
#include "world/handlers/guild/guild_details.h"
#include "world/handlers/home/direct_messages.h"
#include "world/handlers/home/housing.h"
#include "world/handlers/home/login_bonus.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/player_summaries.h"
#include "world/handlers/social/ranking_prizes.h"
#include "world/referee/raids.h"
#include "world/routes.h"

namespace world {
namespace {

proto::FieldTopResponse FieldTop(Request& request) {
  proto::FieldTopResponse reply;
  PayEndedRankings(request);
  AddDueLoginBonuses(request, reply);
  if (request.Flag("is_roriz")) EnterRoom(request, reply);
  UpdatePacks(request);
  *reply.mutable_arena_season() = ArenaSeasons(request);
  const auto messages = DirectMessages(request);
  reply.set_direct_message_count(messages.messages_size());
  reply.set_direct_message_badge(!std::ranges::all_of(messages.messages(), &proto::DirectMessage::is_read));
  const auto& others = request.Private<proto::PlayerOtherList>().others();
  reply.set_friend_badge(std::ranges::any_of(
      others, [&](const auto& other) { return social::HasBadge(RelationTo(request, other.player_id())); }));
  ShowGuild(request, reply);
  reply.set_present_box_count(CountPresents(request));  // with those from the guild's contest
  for (const uint64_t id : request.Ids("required_player_id"))
    *reply.add_players() = FieldPlayer(request, SummaryOf(request, id));
  if (request.Flag("skip_raid_history")) return reply;
  *reply.mutable_raid_history_list() = TakeRaidHistory(request);
  *reply.mutable_background_battle_reward() = std::exchange(request.Private<proto::BattleBackgroundReward>(), {});
  return reply;
}

// The home field is where clients are asked to load new master data, as it interrupts nothing there.
const Routes fieldRoutes = {{"/field/top", FieldTop, Needs::LatestTables}};

}  // namespace

}  // namespace world
