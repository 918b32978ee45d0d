#include "features/home/review/app_review_dialog.h"

#include "app/build_information/server_information.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "features/home/review/rules/app_review.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/web/web_view_request.h"

namespace home {

engine::Task<> ShowReview() {
  if (!AppReview::TakeFlag()) co_return;
  const auto system = engine::AppServices().system;
  if (system->CanAskForReview()) co_return system->AskForReview();
  const std::string store = app::ServerInformation::Instance().StoreReviewUrl();
  if (store.empty()) co_return;  // a game that is in no store, like that of the local world
  const auto openStore = [store] { ui::WebViewRequest::Open(store); };
  co_await ui::UntilClosed(ui::OpenOkCancel(app::Term("Dialog/AppReviewMessage"), openStore));
}

}  // namespace home
