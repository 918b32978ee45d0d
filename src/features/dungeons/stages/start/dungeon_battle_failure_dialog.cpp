#include "features/dungeons/stages/start/dungeon_battle_failure_dialog.h"

#include "engine/task/waits.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"
#include "ui/alerts/alert_countdown.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace dungeons {

namespace {

constexpr int kMaxEntryFailures = 5;

engine::Task<> CountDownAndRetry(std::function<void()> retry) {
  const auto countdown = std::make_shared<ui::AlertDialogCountdown>([](int seconds) {
    return app::Term("Battle/FailedToEntry").ToString() + "\n" +
           app::Term("Multiplay/QuitCountdown", seconds).ToString();
  });
  const auto dialog =
      ui::AlertDialog::Builder([countdown](ui::AlertDialogView& view) { return countdown->Start(view); })
          .SetPositiveButton(app::Term("ServerError/ButtonOK"))
          .SetBackKeyButton(ui::BackKeyButton::Positive)
          .BuildOnWindow();
  countdown->OnCompleted([weak = std::weak_ptr(dialog)] {
    if (const auto open = weak.lock()) open->Close();
  });
  co_await ui::UntilClosed(dialog);
  retry();
}

}  // namespace

battle::BattleEntryPresenter::Options DungeonBattleFailureDialog::EntryOptions() {
  return {.openFailureDialog = [this] { return Open(); }, .onServerError = &battle::RepeatRun::End};
}

rx::Disposable DungeonBattleFailureDialog::Open() {
  if (!battle::RepeatRun::IsActive()) return ui::Owned(ui::OpenOk(app::Term("Battle/FailedToEntry")));
  if (++retryCount < kMaxEntryFailures) return CountDownAndRetry(onRetry).Owned();
  realtime::RealtimeClient::Current().Setup().view->ShowOverRetry();
  return {};
}

}  // namespace dungeons
