// Profiles of players and bots.

#include "world/handlers/social/profiles.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "pmisc/guild.pb.h"
#include "proto/common.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/arena/arena_league.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

// Without a guild the summary stays unset, and ShowProfile relies on that when it decides whether
// the player can be invited.
void AddGuild(Request& request, const proto::StoredData& data, proto::PlayerDetail& detail) {
  const auto* const guild = FindGuild(request, data.guild_info().guild_id());
  if (!guild) return;
  *detail.mutable_guild_summary() = *guild;
  detail.mutable_guild_member()->set_role(data.guild_info().guild_member_role());
}

// Ranks all contestants of the latest season to find one of them. The place is the position in
// that list plus 1, so the first entry has rank 1. Somebody who isn't in it keeps rank and points
// at 0.
void AddArena(Request& request, uint64_t playerId, proto::PlayerDetail& detail) {
  const auto ranking = RankContestants(request, LatestArenaSeason(request));
  const auto own = std::ranges::find(ranking, playerId, [](const auto& each) { return each.player.player_id(); });
  if (own == ranking.end()) return;
  detail.set_arena_ranking(static_cast<uint32_t>(own - ranking.begin()) + 1);
  detail.set_arena_total_point(own->points);
}

}  // namespace

// Needs no request, only stored data, so the caller has to bring the power. The current job must
// be in the job list, because at() fails without it.
proto::PlayerDetail ProfileOf(const proto::StoredData& data, uint32_t power) {
  proto::PlayerDetail detail;
  *detail.mutable_player() = data.player();
  for (const auto& [id, job] : data.job().list()) *detail.add_jobs() = job;
  *detail.mutable_current_job() = data.job().list().at(data.player().job_id());
  *detail.mutable_current_job_deck() = CurrentDeck(data);
  for (const auto& [id, piece] : data.equipment().list()) *detail.add_equipments() = piece;
  for (const auto& [id, elixir] : data.elixir().list()) *detail.add_elixirs() = elixir;
  detail.set_power(power);
  detail.set_max_damage(data.player().max_damage());
  detail.set_total_yell(data.player().total_yell());
  // AssessPower later uses this count directly as the step for animas.
  detail.set_anima_user_achieve(static_cast<uint32_t>(
      std::ranges::count_if(data.anima().list(), [](const auto& anima) { return anima.second.put() != 0; })));
  // While no tower is open, the floor number stays unset.
  if (const auto tower = master::ContentsMaster::FindInPeriodByType(proto::ContentsType::Tower))
    detail.set_floor_number(TowerFloorOf(data, tower->id()));
  detail.set_total_win(data.arena().total_win());
  detail.set_max_win_streak(data.arena().max_consecutive_win());
  return detail;
}

// Starts with the overload that works from stored data alone, then adds what depends on other
// players or the guild. An unknown id refuses the request.
proto::PlayerDetail ProfileOf(Request& request, uint64_t playerId) {
  const auto& data = request.DataOf(playerId);
  auto detail = ProfileOf(data, PowerOf(request, playerId));
  AddGuild(request, data, detail);
  AddArena(request, playerId, detail);
  const auto contribution = ContributionOf(request, SummaryOf(request, playerId));
  detail.set_total_guild_point(contribution.point());
  detail.set_weekly_guild_point(contribution.weekly_point());
  return detail;
}

// Reads the jobs, equipment, elixirs and power in the message, so ProfileOf has to fill it first.
// It appends to the list of assessments; a second call on the same message would list each type
// twice.
void AssessPower(proto::PlayerDetail& detail) {
  uint32_t jobLevels = 0, enhancement = 0;
  for (const auto& job : detail.jobs()) jobLevels += job.level();
  // The best single piece counts, not the sum: pieces at 3, 7 and 5 give 7.
  for (const auto& piece : detail.equipments()) enhancement = std::max(enhancement, piece.enhancement());
  constexpr uint32_t kAchievementRanksPerStep = 3;
  // Job levels are rounded down and achievement ranks up: job levels of 87 in total give step 8,
  // and achievement rank 7 gives (7 + 2) / 3 = 3.
  const std::pair<proto::PowerAssessmentType::Enum, uint32_t> steps[] = {
      {proto::PowerAssessmentType::Job, jobLevels / 10},
      {proto::PowerAssessmentType::Anima, detail.anima_user_achieve()},
      {proto::PowerAssessmentType::Achievement,
       (detail.player().achievement_rank() + kAchievementRanksPerStep - 1) / kAchievementRanksPerStep},
      {proto::PowerAssessmentType::Elixir, static_cast<uint32_t>(detail.elixirs_size())},
      {proto::PowerAssessmentType::EnhancementBonus, enhancement}};
  for (const auto& [type, step] : steps) {
    auto& assessment = *detail.add_power_assessment_list();
    assessment.set_power_assessment_type(type);
    // Anything above 10 is cut to 10, for example 14 elixirs.
    assessment.set_step(std::min(step, 10u));
  }
  // Starts at 1 and, unlike the steps, has no upper limit: a power of 25000 gives rank 3.
  detail.set_power_assessment_rank(1 + detail.power() / 10000);
}

namespace {

proto::PlayerDetail ShowProfile(Request& request) {
  const uint64_t id = request.PathId();
  auto detail = ProfileOf(request, id);
  AssessPower(detail);
  // Relations, blocks and invitations only make sense towards somebody else, so for the player's
  // own profile these fields stay unset.
  if (id == request.PlayerId()) return detail;

  const auto relation = RelationTo(request, id);
  detail.set_is_friend(relation.is_friend());
  detail.set_is_friend_request(relation.is_friend_request());
  detail.set_is_friend_approval(relation.is_friend_approval());
  // The two flags look in opposite directions. The first is about the requesting player's block on
  // the other one, the second about the other player's block list.
  detail.set_can_block(!relation.is_blocking());
  detail.set_is_blocked(request.DataOf(id).block().list().contains(request.PlayerId()));
  const uint64_t ownGuild = request.Data().guild_info().guild_id();
  // Only somebody without a guild can be invited, and only if no invitation from the requesting
  // player's guild is waiting already. AddGuild has set the summary if there is a guild.
  detail.set_can_guild_invite(!detail.has_guild_summary() && !HasRequest(request, kInvitation, ownGuild, id));
  return detail;
}

void ChangeFavorites(Request& request) {
  puser::Player& player = request.Player();
  // An id of 0 empties the slot and skips the lookup. Any other id goes through Owned first, whose
  // result isn't needed here.
  const auto take = [&request](const std::string& field) {
    const uint64_t id = request.Id(field);
    if (id != 0) Owned(*request.Data().mutable_equipment(), id);
    return id;
  };
  player.set_favorite_equipment_id_1(take("equipment_id_1"));
  player.set_favorite_equipment_id_1_costume(take("equipment_id_1_costume"));
  player.set_favorite_equipment_id_1_stylish_head(take("equipment_id_1_stylish_head"));
  player.set_favorite_equipment_id_1_stylish_body(take("equipment_id_1_stylish_body"));
  player.set_favorite_equipment_id_2(take("equipment_id_2"));
  player.set_favorite_equipment_id_2_costume(take("equipment_id_2_costume"));
  player.set_favorite_equipment_id_2_stylish_head(take("equipment_id_2_stylish_head"));
  player.set_favorite_equipment_id_2_stylish_body(take("equipment_id_2_stylish_body"));
  player.set_favorite_equipment_id_3(take("equipment_id_3"));
  player.set_favorite_equipment_id_3_costume(take("equipment_id_3_costume"));
  player.set_favorite_equipment_id_3_stylish_head(take("equipment_id_3_stylish_head"));
  player.set_favorite_equipment_id_3_stylish_body(take("equipment_id_3_stylish_body"));
  // Checked after all the slots are set, since it is about the new choice as a whole. Only the
  // three main ids count: a costume or stylish piece alone isn't enough.
  Require(player.favorite_equipment_id_1() + player.favorite_equipment_id_2() + player.favorite_equipment_id_3() != 0,
          "the last favourite stays");
}

const Routes profileRoutes = {{"/player/detail", ShowProfile}, {"/player/change/favorite", ChangeFavorites}};

}  // namespace
}  // namespace world
