#include "ui/messages/follow_others.h"

#include "engine/log.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "net/api/player_api.h"
#include "net/network_events.h"
#include "ui/messages/notify_listener.h"

namespace ui {
namespace {

engine::Task<> ReloadWhenOutdated(std::function<engine::Task<>()> reload, std::shared_ptr<bool> isOutdated) {
  while (true) {
    co_await engine::Until([isOutdated] { return *isOutdated; });
    *isOutdated = false;
    try {
      co_await reload();
    } catch (...) {
      engine::LogException(std::current_exception());
    }
  }
}

}  // namespace

rx::Observable<rx::Unit> ObserveOthers() {
  constexpr double kPollSeconds = 30;
  return rx::Interval(kPollSeconds)
      .AsUnit()
      .Merge(NotifyListener::Instance().NotifyAsObservable().AsUnit())
      .Merge(net::NetworkEvents::ObserveRefusal());
}

rx::Disposable ReloadAfter(const rx::Observable<rx::Unit>& events, std::function<engine::Task<>()> reload) {
  const auto isOutdated = std::make_shared<bool>(false);
  const auto watch = events.Subscribe([isOutdated](auto) { *isOutdated = true; });
  const auto reloading = ReloadWhenOutdated(std::move(reload), isOutdated).Owned();
  return rx::Disposable([watch, reloading] {
    watch.Dispose();
    reloading.Dispose();
  });
}

rx::Disposable FollowOthers(std::function<engine::Task<>()> reload) {
  return ReloadAfter(ObserveOthers(), std::move(reload));
}

engine::Task<> UpdateStoredData() { co_await net::PlayerApi::PlayerSync().UntilAnswered(); }

}  // namespace ui
