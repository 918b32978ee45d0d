// Data about the players in parties.

#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/battle_enter.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/lobby.pb.h"
#include "proto/player.pb.h"
#include "world/database.h"
#include "world/handlers/guild/guild_details.h"
#include "world/handlers/social/player_summaries.h"
#include "world/handlers/social/relief_points.h"
#include "world/people.h"
#include "world/referee/mode_settlement.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

proto::PartySearchResponse FindFirstClears(Request& request) {
  proto::PartySearchResponse reply;
  const auto wanted = request.Body<proto::PartySearchRequest>();
  for (const auto& party : wanted.parties()) {
    // A party is judged by its leader alone. For a leader who doesn't exist the answer is false,
    // and IsNewToStages isn't called.
    const bool exists = request.World().database.FindPlayer(party.leader_id());
    (*reply.mutable_is_first_clear())[party.party_id()] = exists && IsNewToStages(request, party.leader_id());
  }
  return reply;
}

proto::BattleTopResponse DescribeMember(Request& request) {
  const auto& data = request.DataOf(request.Id("player_id"));
  proto::BattleTopResponse reply;
  auto& detail = *reply.add_players();
  *detail.mutable_player() = data.player();
  *detail.mutable_current_job_deck() = CurrentDeck(data);
  // Sends everything the player owns, not only the pieces in the current deck.
  for (const auto& [id, equipment] : data.equipment().list()) *detail.add_equipments() = equipment;
  ShowGuild(request, SummaryOf(request, request.Id("player_id")), detail);
  return reply;
}

// Returns each member's risk in an area, and the number of battles that their items pay for. Bots and deleted players
// always have risk 1 and one battle.
proto::RiskDungeonGetRiskResponse TellRisks(Request& request) {
  const uint32_t areaId = request.Number("area_id");
  // The first open stage stands for the whole area: the cost of a battle and each member's risk
  // are both taken from it.
  const auto stages = master::StageMaster::FindAllInPeriodByAreaId(areaId);
  Require(!stages.empty(), "the area has no open stage");
  const auto resourceId = Existing(master::FindContents(*stages.front())).contents_resource_id();
  const auto cost = dungeons::DungeonBattleStartCost::Find(resourceId, stages.front()->id());

  proto::RiskDungeonGetRiskResponse reply;
  for (const uint64_t playerId : request.Ids("player_ids")) {
    // Both entries are created with 1 and then changed through the references. Whoever is skipped
    // below therefore still has an entry in each map.
    uint32_t& risk = (*reply.mutable_risk_map())[playerId] = 1;
    uint32_t& battles = (*reply.mutable_challenge_unit_map())[playerId] = 1;
    if (IsBot(request, playerId) || !request.World().database.FindPlayer(playerId)) continue;
    const auto& data = request.DataOf(playerId);
    risk = RiskOf(data, *stages.front());
    // A free battle needs no item, so the number stays at 1 and the item of the cost isn't looked
    // at.
    if (cost.IsFree()) continue;
    const auto& items = data.item().list();
    const auto held = items.find(cost.Item()->id);
    // Only battles that can be paid in full count: 7 items at 2 per battle give 3. Without the
    // item it is 0, not the 1 set above.
    battles = held == items.end() ? 0 : static_cast<uint32_t>(held->second.quantity() / cost.RequiredQuantity());
  }
  return reply;
}

const Routes partyRoutes = {
    {"/battle/party/search", FindFirstClears}, {"/battle/top", DescribeMember}, {"/risk_dungeon/get/risk", TellRisks}};

}  // namespace
}  // namespace world
