#include "features/social/lobby/entry/party_risks.h"

#include <algorithm>

#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "net/api/battle_api.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace social {
namespace {

// The ticket that a battle in this area costs; 0 if it is free.
uint32_t TicketOf(uint32_t areaId) {
  const auto stage = master::FirstWith<&pmaster::Stage::area_id>(areaId);
  const auto contents = stage ? master::FindContents(*stage) : nullptr;
  if (!contents) return 0;
  const auto cost = dungeons::DungeonBattleStartCost::Find(contents->contents_resource_id(), stage->id());
  return cost.IsFree() ? 0 : cost.Item()->id;
}

}  // namespace

void PartyRisks::Follow(uint32_t area, const LobbyRoom& room) {
  // Members who return may have fought meanwhile, so their presence is compared, too.
  std::vector<std::pair<uint64_t, bool>> present;
  std::vector<uint64_t> ids;
  for (const auto& member : room.members) {
    present.emplace_back(member.id, member.isInLobby);
    ids.push_back(member.id);
  }
  if (area == areaId && present == members) return;
  if (area != areaId) known.Clear();
  areaId = area;
  ticketId = TicketOf(area);
  members = std::move(present);
  asking = areaId != 0 && room.isInRoom ? Load(std::move(ids)).Owned() : rx::Disposable();
}

engine::Task<> PartyRisks::Load(std::vector<uint64_t> ids) {
  known = *co_await net::DungeonRiskApi::GetRisk(areaId, ids).UntilAnswered();
  answered.OnNext({});
}

void PartyRisks::AddTo(std::vector<LobbyMember>& shown) const {
  for (auto& member : shown) {
    const auto risk = known.risk_map().find(member.id);
    if (risk == known.risk_map().end()) continue;
    const auto battles = known.challenge_unit_map().find(member.id);
    member.risk = {risk->second, battles == known.challenge_unit_map().end() ? 0 : battles->second, ticketId};
  }
}

// The leader's risk counts. In an automatically matched party, the highest risk counts.
uint32_t PartyRisks::OfBattle(const LobbyRoom& room) const {
  if (areaId == 0 || !room.isInRoom) return 0;
  uint32_t risk = 0;
  for (const auto& member : room.members) {
    if (member.risk && (room.isMatched || member.isLeader)) risk = std::max(risk, member.risk->reached);
  }
  return risk != 0 ? risk : dungeons::DungeonRiskUtil::GetStoredRisk(areaId);
}

}  // namespace social
