#include "features/gvg/field/battles/battle_interaction_adapter.h"

#include "audio/sound.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/entry/room/battle_room.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "realtime/service/realtime_client.h"

namespace gvg {
namespace {

engine::Task<> WaitForLeader(battle::GvgBattleEntryInteractor& interactor, std::string roomId, uint8_t team,
                             BattleEntry entry) {
  co_await interactor.StandbyForEntry(roomId, entry.request.gvgBattleType, team, entry.option);
}

bool IsInRoom(const std::string& name) {
  const auto* const room = realtime::RealtimeClient::Current().CurrentRoom();
  return room && room->name == name;
}

}  // namespace

BattleInteractionAdapter::BattleInteractionAdapter() {
  // From now on the battle scene needs the room, even if the war ends the battle before the scene shows it.
  subscriptions << presenter.ObserveSucceeded().Subscribe([this](auto) {
    awaitedBattleId.reset();
    roomId.clear();
  });
  subscriptions << presenter.ObserveFaild().Subscribe([this](auto) { BattleFailed(); });
}

// A player who leaves the war must leave the room, too, or couldn't enter another one.
BattleInteractionAdapter::~BattleInteractionAdapter() {
  entering.Clear();
  if (!roomId.empty() && realtime::RealtimeClient::Exists()) battle::AbandonRoom().Forget();
}

void BattleInteractionAdapter::GoToBattleScene(const Battle& battle, bool isLeader, eTeam side,
                                               const BattleEntry& entry) {
  interactor.SetTracker(trackers.Create(battle.battleId, battle.multiplayRoomId, entry.request));
  Begin(battle, [this, isLeader, team = TeamNumber(side), entry] {
    return isLeader ? interactor.EnterAfterStandby(roomId, team, entry.request, entry.option)
                    : WaitForLeader(interactor, roomId, team, entry);
  });
}

void BattleInteractionAdapter::JoinToBattleScene(const Battle& battle, eTeam side,
                                                 const realtime::messages::GvgIntrudeRequest& request) {
  interactor.SetTracker(trackers.Create(battle.battleId, battle.multiplayRoomId, request));
  Begin(battle,
        [this, team = TeamNumber(side), request] { return interactor.IntrudeAfterStandby(roomId, team, request); });
}

void BattleInteractionAdapter::Begin(const Battle& battle, Entry enter) {
  constexpr int kBattleSe = 10467;
  awaitedBattleId = battle.battleId;
  releasing.Clear();
  roomId = battle.multiplayRoomId;
  entering = EnterOnceFree(std::move(enter)).Owned();
  audio::Sound::Instance().PlaySE(kBattleSe);
}

// The client may still be opening or leaving the room of an earlier battle, and can't request another until that is
// done.
engine::Task<> BattleInteractionAdapter::EnterOnceFree(Entry enter) {
  co_await battle::AbandonRoom();
  try {
    co_await enter();
  } catch (const engine::Cancelled&) {
    throw;
  } catch (const std::exception&) {  // tell the war server, which would otherwise keep waiting
    engine::LogException(std::current_exception());
    BattleFailed();
  }
}

// The room may still be opening, so wait for it before leaving it.
engine::Task<> BattleInteractionAdapter::LeaveRoom() {
  co_await engine::Until([this] { return IsInRoom(roomId); });
  co_await interactor.ReleaseStandby();
  roomId.clear();
}

void BattleInteractionAdapter::ReleaseStandby(int battleId) {
  if (awaitedBattleId != battleId) return;
  awaitedBattleId.reset();
  entering.Clear();
  releasing = LeaveRoom().Owned();
  // The war server may take the player for a winner who is still in the battle.
  if (WarSgl::Instance().GetPlayer()->battleId == battleId) WebuSocketManager::Instance().Send(to_server::BattleExit{});
}

// Doesn't cancel the entry, because the entry itself may be the caller.
void BattleInteractionAdapter::BattleFailed() {
  if (!awaitedBattleId) return;
  awaitedBattleId.reset();
  releasing = LeaveRoom().Owned();
  WebuSocketManager::Instance().Send(to_server::BattleFailed{});
}

}  // namespace gvg
