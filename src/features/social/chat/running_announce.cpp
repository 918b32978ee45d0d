#include "features/social/chat/running_announce.h"

#include "app/clock/app_date_time.h"
#include "engine/rx/sources.h"
#include "engine/rx/time.h"
#include "streaming/notify.pb.h"

namespace social {

using AnnouncePtr = ui::NotifyListener::AnnouncePtr;

rx::Observable<AnnouncePtr> ObserveRunningAnnounce() {
  const auto latest = ui::NotifyListener::Instance().AnnounceAsObservable().StartWith(nullptr);
  return latest.SelectLatest([](const AnnouncePtr& announce) {
    const int64_t now = app::AppDateTime::ToUnixTime();
    if (!announce || now < announce->startat() || now > announce->endat()) return rx::Return(AnnouncePtr());
    // Timers stand still while the computer sleeps.
    const auto isOver = [announce](auto) { return app::AppDateTime::ToUnixTime() >= announce->endat(); };
    return rx::EveryFrame().Where(isOver).First().Select([](auto) { return AnnouncePtr(); }).StartWith(announce);
  });
}

}  // namespace social
