#include "features/story/tutorials/visibility_handlers.h"

#include "net/network_events.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"
#include "scene/back_key_event.h"
#include "ui/alerts/quit_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace story {

using realtime::MultiplayManager;

rx::Observable<rx::Unit> HttpHandler::ObserveShow() const {
  return net::NetworkEvents::ObserveDidNetworkError().AsUnit();
}

rx::Observable<rx::Unit> HttpHandler::ObserveHide() const {
  return net::NetworkEvents::ObserveWillNetworkError().AsUnit();
}

MultiplayHandler::MultiplayHandler() {
  const auto& client = realtime::RealtimeClient::Current();
  subscriptions << client.connectionEvent.disconnected.Subscribe([this, &client](auto) {
    disconnected = true;
    const auto* const room = client.CurrentRoom();
    reconnectEvent.OnNext({.roomName = room ? room->name : "", .rejoinDisabled = true});
  });
}

rx::Observable<rx::Unit> MultiplayHandler::ObserveShow() const { return MultiplayManager::ObserveApplicationError(); }

rx::Observable<rx::Unit> MultiplayHandler::ObserveHide() const {
  const auto lost = disconnected.Observe().Where(std::identity()).AsUnit();
  return MultiplayManager::ObserveWillApplicationError().AsUnit().Merge(lost);
}

std::shared_ptr<TutorialBackKeyHandler> TutorialBackKeyHandler::Handle(rx::CompositeDisposable& owner) {
  const auto handler = std::make_shared<TutorialBackKeyHandler>();
  handler->DisableBackKey();
  owner << [handler] { handler->Dispose(); };
  return handler;
}

void TutorialBackKeyHandler::DisableBackKey() {
  serial = scene::BackKeyEvent::DisableUntilDisposed([this] { serial = AskToQuit().Owned(); });
}

engine::Task<> TutorialBackKeyHandler::AskToQuit() {
  hide.OnNext({});
  if (co_await ui::AnswerOf(ui::QuitConfirmationDialog()) != ui::BackKeyButton::Negative) co_return;
  show.OnNext({});
  DisableBackKey();
}

engine::Task<> TutorialBackKeyHandler::SuspendRoutine(std::function<engine::Task<>()> routine) {
  serial.Clear();
  co_await routine();
  DisableBackKey();
}

}  // namespace story
