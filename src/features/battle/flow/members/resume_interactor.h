// Returns the client to its battle after a lost connection.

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

  // Rejoins the room after each reconnection until the result is disposed. Dispose it before this object is destroyed.
  rx::Disposable SubscribeResume(const realtime::IAutoReconnect& reconnect);

  rx::Observable<std::shared_ptr<const realtime::messages::BattleEnterResponse>> ObserveResumeSuccess() const;
  // Emits once, when the client has told the game server to quit the battle.
  rx::Observable<rx::Unit> ObserveResumeFailed() const;

 private:
  void Rejoin(realtime::DisconnectState state);
  engine::Task<> RejoinRoom(realtime::DisconnectState state);

  IBattleRepository& repository;
  rx::Subject<std::string> failedRooms;
  rx::SerialDisposable rejoin;
  std::string soughtRoom;  // the room's name until the client is back in it
};

}  // namespace battle
