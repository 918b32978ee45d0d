#include "features/gvg/field/battles/battle_interaction_adapter.h"

#include "audio/sound.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

engine::Task<> WaitForLeader(battle::GvgBattleEntryInteractor& interactor, std::string roomId, uint8_t team,
                             BattleEntry entry) {
  co_await interactor.StandbyForEntry(roomId, entry.request.gvgBattleType, team, entry.option);
}

}  // namespace

BattleInteractionAdapter::BattleInteractionAdapter() {
  subscriptions << presenter.ObserveFaild().Subscribe([this](auto) { BattleFailed(); });
}

void BattleInteractionAdapter::GoToBattleScene(const Battle& battle, bool isLeader, eTeam side,
                                               const BattleEntry& entry) {
  const auto& [request, option] = entry;
  const std::string& roomId = battle.multiplayRoomId;
  const uint8_t team = TeamNumber(side);
  interactor.SetTracker(trackers.Create(battle.battleId, roomId, request));
  Begin(battle.battleId, isLeader ? interactor.EnterAfterStandby(roomId, team, request, option)
                                  : WaitForLeader(interactor, roomId, team, entry));
}

void BattleInteractionAdapter::JoinToBattleScene(const Battle& battle, eTeam side,
                                                 const realtime::messages::GvgIntrudeRequest& request) {
  const std::string& roomId = battle.multiplayRoomId;
  interactor.SetTracker(trackers.Create(battle.battleId, roomId, request));
  Begin(battle.battleId, interactor.IntrudeAfterStandby(roomId, TeamNumber(side), request));
}

void BattleInteractionAdapter::Begin(int battleId, const engine::Task<>& entry) {
  constexpr int kBattleSe = 10467;
  awaitedBattleId = battleId;
  entering = entry.Owned();
  audio::Sound::Instance().PlaySE(kBattleSe);
}

void BattleInteractionAdapter::ReleaseStandby(int battleId) {
  if (awaitedBattleId != battleId) return;
  awaitedBattleId.reset();
  entering.Clear();
  releasing = interactor.ReleaseStandby().Owned();
}

// The entry itself may be reporting this, so it isn't cancelled here.
void BattleInteractionAdapter::BattleFailed() {
  if (!awaitedBattleId) return;
  awaitedBattleId.reset();
  releasing = interactor.ReleaseStandby().Owned();
  WebuSocketManager::Instance().Send(to_server::BattleFailed{});
}

}  // namespace gvg
