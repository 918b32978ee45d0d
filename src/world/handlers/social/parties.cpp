// What the game server knows about the party service's rooms.

#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/battle_enter.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/lobby.pb.h"
#include "proto/player.pb.h"
#include "world/handlers/social/friends.h"
#include "world/routes.h"

namespace world {
namespace {

// A party's stage is new to leaders who play since not long ago.
proto::PartySearchResponse FindFirstClears(Request& request) {
  constexpr uint32_t kNewPlayersLevel = 30;
  proto::PartySearchResponse reply;
  const auto wanted = request.Body<proto::PartySearchRequest>();
  for (const auto& party : wanted.parties()) {
    const auto* leader = FindNeighbour(request, party.leader_id());
    (*reply.mutable_is_first_clear())[party.party_id()] = leader && leader->job_level() < kNewPlayersLevel;
  }
  return reply;
}

// Those without an account wear their favourite.
proto::FieldPlayerDetail DescribeNeighbour(const proto::PlayerSummary& neighbour) {
  proto::FieldPlayerDetail detail;
  auto& player = *detail.mutable_player();
  player.set_id(neighbour.player_id());
  player.set_nickname(neighbour.nickname());
  player.set_job_id(neighbour.job_id());
  auto& worn = *detail.add_equipments();
  worn.set_id(1);
  worn.set_equipment_id(neighbour.favorite_equipment());
  detail.mutable_current_job_deck()->set_line1_main_front(worn.id());
  return detail;
}

proto::FieldPlayerDetail DescribePlayer(Request& request, uint64_t playerId) {
  const auto& data = request.RecordsOf(playerId).Get<proto::StoredData>();
  proto::FieldPlayerDetail detail;
  *detail.mutable_player() = data.player();
  const auto& decks = data.job_deck().list();
  const auto deck =
      std::ranges::find_if(decks, [&](const auto& entry) { return entry.second.job_id() == data.player().job_id(); });
  if (deck != decks.end()) *detail.mutable_current_job_deck() = deck->second;
  for (const auto& [id, equipment] : data.equipment().list()) *detail.add_equipments() = equipment;
  return detail;
}

proto::BattleTopResponse DescribeMember(Request& request) {
  const uint64_t playerId = request.Id("player_id");
  const auto* neighbour = FindNeighbour(request, playerId);
  proto::BattleTopResponse reply;
  *reply.add_players() = neighbour ? DescribeNeighbour(*neighbour) : DescribePlayer(request, playerId);
  return reply;
}

// Each member's risk in an area, and how many battles their items pay for. Those without an account are there for the
// first time.
proto::RiskDungeonGetRiskResponse TellRisks(Request& request) {
  const uint32_t areaId = request.Number("area_id");
  const auto stages = master::StageMaster::FindAllInPeriodByAreaId(areaId);
  Require(!stages.empty(), "the area has no open stage");
  const auto resourceId = Existing(master::FindContents(*stages.front())).contents_resource_id();
  const auto cost = dungeons::DungeonBattleStartCost::Find(resourceId, stages.front()->id());

  proto::RiskDungeonGetRiskResponse reply;
  for (const uint64_t playerId : request.Ids("player_ids")) {
    uint32_t& risk = (*reply.mutable_risk_map())[playerId] = 1;
    uint32_t& battles = (*reply.mutable_challenge_unit_map())[playerId] = 1;
    if (FindNeighbour(request, playerId)) continue;
    const auto& data = request.RecordsOf(playerId).Get<proto::StoredData>();
    const auto& risks = data.contents_risk_dungeon().list();
    if (const auto record = risks.find(areaId); record != risks.end()) risk = record->second.risk();
    if (cost.IsFree()) continue;
    const auto& items = data.item().list();
    const auto held = items.find(cost.Item()->id);
    battles = held == items.end() ? 0 : static_cast<uint32_t>(held->second.quantity() / cost.RequiredQuantity());
  }
  return reply;
}

const Routes partyRoutes = {
    {"/battle/party/search", FindFirstClears}, {"/battle/top", DescribeMember}, {"/risk_dungeon/get/risk", TellRisks}};

}  // namespace
}  // namespace world
