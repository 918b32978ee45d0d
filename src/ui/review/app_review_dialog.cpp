#include "ui/review/app_review_dialog.h"

#include "app/build_information/server_information.h"
#include "app/review/app_review.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace ui {

engine::Task<> ShowReview() {
  if (!app::AppReview::TakeFlag()) co_return;
  const auto system = engine::AppServices().system;
  if (system->CanAskForReview()) co_return system->AskForReview();
  const auto openStore = [system] { system->OpenAddress(app::ServerInformation::Instance().StoreReviewUrl()); };
  co_await UntilClosed(OpenOkCancel(app::Term("Dialog/AppReviewMessage"), openStore));
}

}  // namespace ui
