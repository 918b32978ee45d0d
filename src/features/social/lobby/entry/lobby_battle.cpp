#include "features/social/lobby/entry/lobby_battle.h"

#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"
#include "features/social/party/rules/party_instance.h"
#include "master/look_up.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"

namespace social {

using engine::Task;

LobbyBattle::LobbyBattle(party::PartyInstance& party, bool comesBack)
    : party(party),
      entry(ready, static_cast<uint8_t>(party.IsInRoom() ? party.CurrentRoom()->Property().MaxPlayers()
                                                         : party::RoomProperty::MaxPlayer4)),
      presenter(
          std::make_shared<battle::BattleEntryPresenter>(battle::BattleEntryPresenter::Options{.jump = comesBack})),
      reopening(interactor.ObserveFailed().Subscribe([this](rx::Unit) { entry.EntryError(); })) {}

void LobbyBattle::SelectStage(uint32_t stageId, uint32_t risk) {
  auto stage = stageId == 0 ? nullptr : master::Find<pmaster::Stage>(stageId);
  if (stage && stage->map_id() == 0) stage = nullptr;  // a story, which only a changed client can choose for a party
  const auto byRisk =
      stage && risk != 0 ? master::RiskDungeonMaster::FindRiskDungeonByRisk(stage->area_id(), risk) : nullptr;
  interactor.SelectStage({stage ? &*stage : nullptr, byRisk ? byRisk->stage_sequence_id() : 0});
}

Task<bool> LobbyBattle::JoinOrCreate(std::string battleId) {
  using enum realtime::ClientState;
  const auto& client = realtime::RealtimeClient::Current();
  // The client may still be leaving or entering the room of the last visit.
  co_await engine::Until([&client] { return client.State() != Entering && client.State() != Leaving; });
  if (!client.InRoom()) co_return co_await entry.JoinOrCreate(battleId);
  co_return client.CurrentRoom()->name == battleId || co_await entry.RejoinAnother(battleId);
}

bool LobbyBattle::HasAllPlayers() const {
  const auto count = realtime::PartyService::TryGetPlayerCount();
  return count && count->active == party.PlayerCount();
}

std::string LobbyBattle::NamesWithout(bool (*hasArrived)(const std::string& userId)) const {
  std::string names;
  for (const auto& member : party.CurrentRoom()->Players()) {
    if (hasArrived(std::to_string(member->Id()))) continue;
    names += (names.empty() ? "" : ", ") + member->Property().Nickname();
  }
  // A former member may still be in the realtime room.
  return names.empty() ? app::Term("Lobby/Somebody").ToString() : names;
}

Task<bool> LobbyBattle::WaitForReady() {
  constexpr double kPatienceSeconds = 5;
  const auto isReady = [this] {
    const auto* room = realtime::RealtimeClient::Current().CurrentRoom();
    return room && std::ranges::count_if(room->players, [](const auto& player) {
                     return !player.isInactive && realtime::PlayerProperty::GetBattleState(player.properties) ==
                                                      realtime::BattleState::ReadyInLobby;
                   }) == party.PlayerCount();
  };
  const auto& time = engine::FrameLoop::Current().Time();
  const double deadline = time.game + kPatienceSeconds;
  co_await engine::Until([&] { return isReady() || time.game >= deadline; });
  co_return isReady();
}

}  // namespace social
