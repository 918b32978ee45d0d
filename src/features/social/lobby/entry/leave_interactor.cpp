#include "features/social/lobby/entry/leave_interactor.h"

#include "app/text/localized_format_string.h"
#include "features/social/party/rules/party_instance.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_countdown.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace social {

LeaveInteractor::LeaveInteractor(party::PartyInstance& party) {
  const auto& events = party.EventListener();
  const std::pair<party::PartyEvent::Signal, const char*> reasons[] = {
      {events.ObserveLeftRoom(), "Lobby/NotifyLeaveParty"},
      {events.ObserveDisbandRoom(), "Lobby/NotifyDisbandParty"},
      {events.ObservePlayerKicked(), "Lobby/NotifyKickedParty"},
      {events.ObserveDisconnectedAsUnit(), "Lobby/LobbyConnectError"}};
  for (const auto& [event, term] : reasons)
    subscriptions << event.Subscribe([this, term = term](auto) { Leave(term); });
}

void LeaveInteractor::Leave(const std::string& term) {
  if (std::exchange(hasLeft, true)) return;
  left.OnNext({});
  Run(TellAndGoBack(term));
}

engine::Task<> LeaveInteractor::TellAndGoBack(std::string term) {
  ui::AlertDialogCountdown countdown([term](int secondsLeft) { return app::Term(term, secondsLeft).ToString(); },
                                     ui::AlertDialogCountdown::PartyDurationSeconds);
  const auto dialog = ui::AlertDialog::Builder([&](ui::AlertDialogView& view) { return countdown.Start(view); })
                          .SetPositiveButton(app::Term("Close"), [] {})
                          .SetBackKeyButton(ui::BackKeyButton::Positive)
                          .BuildOnWindow();
  countdown.OnCompleted([&] { dialog->Close(); });
  co_await ui::UntilClosed(dialog);
  scene::Transition::Back();
}

}  // namespace social
