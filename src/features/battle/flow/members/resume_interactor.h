// Brings this client back into its battle after the connection was lost.

#pragma once

#include <memory>
#include <string>

#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "realtime/messages/battle_enter_response.h"
#include "realtime/service/auto_reconnect.h"

namespace battle {

class IBattleRepository;

class ResumeInteractor {
 public:
  explicit ResumeInteractor(IBattleRepository& repository) : repository(repository) {}

  // Rejoins after each reconnection, until disposed. Dispose it before the interactor is destroyed.
  rx::Disposable SubscribeResume(const realtime::IAutoReconnect& reconnect);

  rx::Observable<std::shared_ptr<const realtime::messages::BattleEnterResponse>> ObserveResumeSuccess() const;
  // Emits once the battle has been quit with the game server.
  rx::Observable<rx::Unit> ObserveResumeFailed() const;

 private:
  void Rejoin(realtime::DisconnectState state);
  engine::Task<> RejoinRoom(realtime::DisconnectState state);

  IBattleRepository& repository;
  rx::Subject<std::string> failedRooms;
  rx::SerialDisposable rejoin;
  std::string soughtRoom;  // while the client is on its way back
};

}  // namespace battle
