/*
 * Shows the waiting message after a delay, and only if the player is in a party at that moment.
 */
#include "features/battle/stage/screen/message_presenter.h"

#include "engine/rx/time.h"
#include "realtime/service/multiplay_manager.h"
#include "ui/messages/general_message_view.h"

namespace battle {

MessagePresenter::MessagePresenter(ui::GeneralMessageView& waitForOtherPlayers) : view(&waitForOtherPlayers) {}

rx::Disposable MessagePresenter::ReserveWaitForOtherPlayerMessage() {
  constexpr double kDelaySeconds = 3;
  // The callback holds its own weak view instead of this, so it doesn't depend on the presenter's
  // lifetime.
  return rx::Timer(kDelaySeconds).Subscribe([view = view](uint64_t) {
    if (view && realtime::MultiplayManager::InParty()) view->Show();
  });
}

void MessagePresenter::HideWaitForOtherPlayerMessage() {
  if (view) view->Hide();
}

}  // namespace battle
