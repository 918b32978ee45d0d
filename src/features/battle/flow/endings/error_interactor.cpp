#include "features/battle/flow/endings/error_interactor.h"

#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/state/requests/battle_repository.h"
#include "realtime/service/multiplay_app_error.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

constexpr int64_t kNotifyOnlyLevel = 3;

rx::Observable<rx::Unit> QuitIfNotifyOnly(IBattleRepository& repository, realtime::MultiplayAppError& error) {
  const auto& client = realtime::RealtimeClient::Current();
  const std::string roomName = client.InRoom() ? client.CurrentRoom()->name : "";
  if (roomName.empty()) {
    engine::LogError(engine::Format("Is not in room. code:{0} msg:{1}", error.proto.code(), error.proto.msg()));
  } else if (error.proto.level() == kNotifyOnlyLevel) {
    error.isCountdown = true;  // the error dialog reads this right after the event
    return engine::FromTask([&repository, roomName] { return DespiteRefusal(repository.Quit(roomName)); });
  }
  return rx::Return(rx::Unit());
}

}  // namespace

rx::Observable<rx::Unit> ErrorInteractor::ObserveApplicationError(rx::Disposable stopAtOnce) const {
  using realtime::MultiplayManager;
  const auto handled = MultiplayManager::ObserveWillApplicationError().First().SelectMany(
      [&battles = repository, stopAtOnce](const auto& error) {
        stopAtOnce.Dispose();
        return QuitIfNotifyOnly(battles, *error);
      });
  return handled.CombineLatest(MultiplayManager::ObserveApplicationErrorAndLeave().AsUnit()).First().AsUnit();
}

rx::Observable<realtime::DisconnectCause> ErrorInteractor::ObserveDisconnected() const {
  return realtime::RealtimeClient::Current().connectionEvent.disconnected;
}

}  // namespace battle
