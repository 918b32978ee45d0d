/*
 * Shows which character would be deleted and asks twice before deleting it. A click opens the
 * dialog with the checkbox, and only its OK button answers true and leads to the second question,
 * which names the world. After the request, a soft reset discards the current state of the client.
 */
#include "features/home/settings/delete_player_view.h"

#include "app/build_information/server_information.h"
#include "app/stored_data/player_queries.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "net/api/player_api.h"
#include "puser/job.pb.h"
#include "puser/player.pb.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace home {
namespace {

std::string CurrentWorldName() {
  return app::ToWorldName(app::ServerInformation::Instance().CurrentApiDomain().number);
}

engine::Task<> DeleteAsync() {
  // Needs a stored player, which Created() checks before it connects the button. If the request
  // throws, the reset below isn't reached.
  co_await net::PlayerApi::DeleteAsync(app::StoredContext::Instance().Get<puser::Player>()->id());
  scene::SoftReset::Exec();
}

engine::Task<> AskAndDelete() {
  using View = DeletePlayerConfirmDialogView;
  const ui::ClosableDialog<View>::Builder builder(ui::ResidentView<View>(), [](View& view) { view.Setup(); });
  if (!co_await ui::AnswerOf(builder.BuildOnWindow())) co_return;

  const std::string question = app::Term("Settings/DeletePlayerDialogBody2", CurrentWorldName());
  // The deletion isn't awaited, so this task ends while the request is still running.
  if (co_await ui::Confirm(question, app::Term("Settings/DeletePlayerDialogButton2"))) DeleteAsync().Forget();
}

}  // namespace

DeletePlayerConfirmDialogView::DeletePlayerConfirmDialogView() = default;
DeletePlayerConfirmDialogView::~DeletePlayerConfirmDialogView() = default;

// Clears the tick on each setup, so an earlier consent doesn't count again.
void DeletePlayerConfirmDialogView::Setup() { checkMark->SetOn(false); }

void DeletePlayerConfirmDialogView::Created() {
  // Works in both directions: removing the tick disables the OK button again.
  subscriptions << checkMark->ObserveOn().Subscribe([this](bool isOn) { buttonOK->SetInteractable(isOn); });
  subscriptions << buttonOK->ObserveClick().Subscribe([this](auto) { SendResult(true); });
  subscriptions << buttonCancel->ObserveClick().Merge(ObserveCloseClicked()).Subscribe([this](auto) {
    SendResult(false);
  });
}

DeletePlayerView::DeletePlayerView() = default;
DeletePlayerView::~DeletePlayerView() = default;

void DeletePlayerView::Created() {
  const auto& stored = app::StoredContext::Instance();
  const auto player = stored.Get<puser::Player>();
  const auto job = app::CurrentJob(stored);
  // Without a player the view hides itself and the button stays unconnected.
  if (!player) return Object().SetActive(false);

  // Without a current job the text shows level 0.
  playerText->SetText(
      app::Term("Settings/DeletePlayerWho", player->nickname(), job ? job->level() : 0, CurrentWorldName()));
  RunOn(button->ObserveClick(), AskAndDelete);
}

}  // namespace home
