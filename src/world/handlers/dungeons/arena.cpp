// The arena's lists, its daily reward, and the deck that fights there for the player.

#include <algorithm>

#include "app/clock/game_day.h"
#include "engine/random/random.h"
#include "features/dungeons/arena/rules/dungeon_arena_daily_reward.h"
#include "net/api/ranking_api.h"
#include "net/errors/api_error_code.h"
#include "proto/enum_battle.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/arena/arena_league.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/profiles.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

proto::ArenaSeasonResponse ShowSeasons(Request& request) { return ArenaSeasons(request); }

// Offers mostly opponents who are ahead of the player, some of them far. The weakest one nearby is always there, so
// that a newcomer can beat somebody.
proto::ArenaOpponentResponse FindOpponents(Request& request) {
  constexpr size_t kOffered = 5, kAhead = 12, kBehind = 2;
  auto all = RankContestants(request, LatestArenaSeason(request));
  const uint32_t own = ArenaPlaceOf(request, request.PlayerId());
  const size_t place = own != 0 ? own - 1 : all.size();
  const size_t first = place - std::min(place, kAhead);
  std::vector<size_t> near;
  for (size_t i = first; i < std::min(all.size(), std::max(place + 1 + kBehind, first + kAhead)); ++i) {
    if (i != place) near.push_back(i);
  }
  const auto powerOf = [&all](size_t i) { return all[i].player.power(); };
  while (near.size() > kOffered) {
    const auto drawn = near.begin() + request.Random().Next(static_cast<int>(near.size()));
    if (drawn != std::ranges::min_element(near, {}, powerOf)) near.erase(drawn);
  }

  proto::ArenaOpponentResponse reply;
  reply.set_ranking(own);
  auto& offered = request.Private<proto::ArenaOpponentResponse>();  // a battle asks for one of them
  offered.Clear();
  for (const size_t i : near) {
    auto& opponent = *reply.add_list();
    opponent.set_rank(static_cast<uint32_t>(i + 1));
    *opponent.mutable_opponent() = TeamOf(request, all[i]);
    offered.add_list()->mutable_opponent()->mutable_player_summary()->set_player_id(all[i].player.player_id());
  }
  return reply;
}

proto::ArenaHistoryResponse ShowHistory(Request& request) {
  proto::ArenaHistoryResponse reply;
  for (const auto& battle : request.Private<proto::ArenaHistoryResponse>().list()) {
    const auto opponent = FindContestant(request, battle.opponent().player_summary().player_id());
    if (!opponent) continue;
    auto& shown = *reply.add_list();
    shown = battle;
    *shown.mutable_opponent() = TeamOf(request, *opponent);
  }
  return reply;
}

bool IsListed(Request& request, net::ArenaRankingType type, const Contestant& contestant) {
  const uint64_t id = contestant.player.player_id();
  if (type == net::ArenaRankingType::All) return true;
  if (contestant.isDummy) return false;
  if (type == net::ArenaRankingType::Friend)
    return id == request.PlayerId() || RelationTo(request, id).is_friend() != 0;
  const uint64_t guildId = request.Data().guild_info().guild_id();
  return guildId != 0 && contestant.player.guild_id() == guildId;
}

void DescribeGuild(Request& request, uint64_t guildId, proto::GuildInfo& info) {
  const auto* guild = FindGuild(request, guildId);
  if (!guild) return;
  info.set_guild_id(guildId);
  info.set_guild_name(guild->name());
  info.set_guild_symbol(guild->symbol());
  info.set_guild_symbol_frame(guild->symbol_frame());
  info.set_guild_symbol_frame_color(guild->symbol_frame_color());
}

proto::ArenaRankingResponse ShowRanking(Request& request) {
  const auto type = request.Member<net::ArenaRankingType>("type");
  auto listed = RankContestants(request, request.Number("season_id"));
  std::erase_if(listed, [&](const Contestant& each) { return !IsListed(request, type, each); });

  proto::ArenaRankingResponse reply;
  reply.set_total(static_cast<uint32_t>(listed.size()));
  const size_t limit = request.Number("limit"), begin = (std::max(request.Number("page"), 1u) - 1) * limit;
  for (size_t i = 0; i < listed.size(); ++i) {
    const auto& contestant = listed[i];
    if (contestant.player.player_id() == request.PlayerId()) reply.set_ranking(static_cast<uint32_t>(i + 1));
    if (i < begin || i >= begin + limit) continue;
    auto& place = *reply.add_list();
    place.set_rank(static_cast<uint32_t>(i + 1));
    place.set_comment(contestant.comment);
    place.mutable_ranker()->set_is_dummy(contestant.isDummy);
    *place.mutable_ranker()->mutable_player_summary() = contestant.player;
    DescribeGuild(request, contestant.player.guild_id(), *place.mutable_guild_info());
    place.mutable_guild_info()->set_guild_member_role(contestant.player.guild_member_type());
  }
  return reply;
}

// The profile of a made-up opponent, by its place in the season's ranking.
proto::PlayerDetail ShowDummy(Request& request) {
  const auto all = RankContestants(request, LatestArenaSeason(request));
  const uint64_t place = request.PathId();
  Require(0 < place && place <= all.size(), "nobody has that place");
  const auto& player = all[place - 1].player;
  auto profile = ProfileOf(MakeUpRecords(player).Get<proto::StoredData>(), player.power());
  AssessPower(profile);
  return profile;
}

void RegisterTeam(Request& request) {
  const uint64_t id = request.Id("job_deck_id");
  Owned(*request.Data().mutable_job_deck(), id);
  request.Data().mutable_arena()->set_job_deck_id(id);
}

// Grants the reward of the highest step that today's points reach.
void ReceiveDailyReward(Request& request) {
  auto& arena = *request.Data().mutable_arena();
  if (!app::IsSameAppdate(arena.daily_acquired_at(), request.Now()))
    RefuseInReply(net::ApiErrorCode::RewardSessionError);
  Require(!app::IsSameAppdate(arena.daily_reward_received_at(), request.Now()), "today's reward has been received");
  const auto steps = dungeons::DungeonArenaDailyRewardModel::CreateList();
  const auto* reached = dungeons::DungeonArenaDailyRewardModel::FindRewardByDailyArenaPoint(steps, arena.daily_point());
  Require(reached != nullptr, "no reward has been reached");

  for (auto reward : DrawRewards(request, reached->rewardGroupId)) {
    reward.set_quantity(Boosted(request, proto::BoostSourceMain::ArenaDailyReward, reward.quantity()));
    GrantOrSendPresent(request, reward);
  }
  arena.set_daily_reward_received_point(arena.daily_point());
  arena.set_daily_reward_received_at(request.Date());
}

const Routes arenaRoutes = {{"/arena/dummy", ShowDummy},          {"/arena/history", ShowHistory},
                            {"/arena/jobdeck/set", RegisterTeam}, {"/arena/opponent", FindOpponents},
                            {"/arena/ranking", ShowRanking},      {"/arena/reward/daily/receive", ReceiveDailyReward},
                            {"/arena/season", ShowSeasons}};

}  // namespace
}  // namespace world
