// The market for mercenaries. The world's own players are for hire, but for those who lead the rankings.

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/npc.pb.h"
#include "proto/lobby.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/profiles.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using app::AppDateTime;

constexpr uint32_t kHighestLevel = 50;  // of the sample jobs

proto::BattlePlayer DeckOf(Request& request, const proto::PlayerSummary& neighbour) {
  const auto profile = ProfileOf(neighbour, FindGuild(request, neighbour.guild_id()));
  proto::BattlePlayer player;
  *player.mutable_player_summary() = neighbour;
  *player.mutable_job_deck() = profile.current_job_deck();
  for (const auto& piece : profile.equipments()) (*player.mutable_equipment())[piece.id()] = piece;
  return player;
}

auto& RunningHires(Request& request) {
  auto& hires = *request.Data().mutable_mercenary_hire()->mutable_list();
  std::vector<uint64_t> over;
  for (const auto& [id, hire] : hires)
    if (AppDateTime::ParseDateTime(hire.expired_at()) <= request.Now()) over.push_back(id);
  for (const uint64_t id : over) hires.erase(id);
  return hires;
}

// The strongest first. A mercenary has the id of their player.
proto::MercenaryList ListMercenaries(Request& request) {
  const auto& hires = RunningHires(request);
  proto::MercenaryList reply;
  for (const auto& neighbour : request.Shared<proto::PlayerSummaryList>().players()) {
    if (neighbour.job_level() > kHighestLevel || hires.contains(neighbour.player_id())) continue;
    auto& mercenary = *reply.add_list();
    mercenary.set_id(neighbour.player_id());
    mercenary.set_player_id(neighbour.player_id());
    mercenary.set_job_id(neighbour.job_id());
    mercenary.set_level(neighbour.job_level());
    mercenary.set_total_job_level(3 * neighbour.job_level());
    mercenary.set_hired(neighbour.job_level() / 4);
    *mercenary.mutable_battle_player() = DeckOf(request, neighbour);
    *mercenary.mutable_other_player() = RelationTo(request, neighbour.player_id());
  }
  std::ranges::stable_sort(*reply.mutable_list(), std::ranges::greater(), &proto::MercenaryDetail::level);
  return reply;
}

void Hire(Request& request) {
  const uint64_t id = request.Id("mercenary_id");
  const uint32_t hours = request.Number("time");
  const auto rows = master::MercenaryMaster::FindAll();
  const auto offer = std::ranges::find_if(rows, [=](const auto* row) { return row->hire_duration() / 60 == hours; });
  Require(offer != rows.end(), "nobody is for hire for so long");
  auto& hires = RunningHires(request);
  Require(hires.size() < master::MasterUtil::GetConstantValue<uint32_t>("mercenary_max_employ_count"),
          "the player can't hire more");
  const auto* const neighbour = FindNeighbour(request, id);
  if (!neighbour || neighbour->job_level() > kHighestLevel || hires.contains(id))
    Refuse(net::ApiErrorCode::MercenaryNotFoundError);
  Pay(request, app::Currency::Dodo, (*offer)->hire_cost());
  auto& hire = hires[id];
  hire.set_mercenary_id(id);
  hire.set_expired_at(request.Date(int64_t{(*offer)->hire_duration()} * 60));
  *hire.mutable_battle_player() = DeckOf(request, *neighbour);
}

void Fire(Request& request) {
  Require(RunningHires(request).erase(request.Id("mercenary_id")) > 0, "the player hasn't hired this mercenary");
}

void Register(Request& request) {
  auto& own = *request.Data().mutable_mercenary();
  own.set_job_id(request.Player().job_id());
  own.set_level(request.Data().job().list().at(request.Player().job_id()).level());
  own.set_limit(request.Number("limit"));
  own.set_removed(0);
}

void Cancel(Request& request) { request.Data().mutable_mercenary()->set_removed(1); }

// Who hires is in data/world/players/sample/mercenaries.txt.
proto::MercenaryHistory ListHistory(Request& request) {
  proto::MercenaryHistory reply;
  for (const auto& entry : request.Private<puser::MercenaryHistoryList>().list()) {
    *reply.add_players() = RelationTo(request, entry.mercenary_player_id());
    reply.set_reward_dodo(reply.reward_dodo() + entry.dodo());
  }
  return reply;
}

void ReceiveReward(Request& request) {
  auto& reward = *request.Data().mutable_mercenary_reward();
  Require(reward.reward() != 0 && reward.received() == 0 && app::IsSameAppday(reward.day(), request.Now()),
          "nothing was earned today");
  reward.set_received(1);
  Grant(request, proto::RewardItemCategory::Dodo, reward.reward());
}

const Routes mercenaryRoutes = {
    {"/mercenary/list", ListMercenaries}, {"/mercenary/hire", Hire},     {"/mercenary/fire", Fire},
    {"/mercenary/register", Register},    {"/mercenary/cancel", Cancel}, {"/mercenary/history", ListHistory},
    {"/mercenary/reward", ReceiveReward}};

}  // namespace
}  // namespace world
