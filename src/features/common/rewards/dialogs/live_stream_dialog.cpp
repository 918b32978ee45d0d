#include "features/common/rewards/dialogs/live_stream_dialog.h"

#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"
#include "master/master_util.h"
#include "ui/sounds/in_build_se.h"
#include "ui/web/web_view_request.h"

namespace common {

void LiveStreamDialog::Show(Type type) {
  ui::OpenClosable<LiveStreamDialog>([type](LiveStreamDialog& view) { view.Setup(type); }).Forget();
}

void LiveStreamDialog::Setup(Type type) {
  textTitle->SetText(type == Type::Banner ? app::Term("Dialog/LiveStreamDialogTitle") : app::Term("Field/LiveStream"));
  RunOn(buttonBroadcast->ObserveClick(), [this] { return TransitionURL("live_stream_broadcast_url"); });
  RunOn(buttonWatch->ObserveClick(), [this] { return TransitionURL("live_stream_watch_url"); });
}

engine::Task<> LiveStreamDialog::TransitionURL(const char* constantKey) {
  ui::Play(ui::InBuildSe::Ok);
  {
    // Let the sound start before the other app takes over.
    const auto lock = app::LockInput(app::InteractableMask::Dialog);
    co_await engine::NextFrame();
  }
  const auto url = master::MasterUtil::GetConstantValue<std::string>(constantKey);
  if (!url.empty()) ui::WebViewRequest::Open(url);
  SendResult();
}

}  // namespace common
