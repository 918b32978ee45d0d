#include "ui/messages/follow_others.h"

#include "engine/rx/time.h"
#include "net/api/player_api.h"
#include "net/network_events.h"
#include "ui/messages/notify_listener.h"

namespace ui {

rx::Disposable FollowOthers(std::function<engine::Task<>()> reload) {
  constexpr double kPollSeconds = 30;
  const auto running = std::make_shared<rx::SerialDisposable>();
  const auto watch = rx::Interval(kPollSeconds)
                         .AsUnit()
                         .Merge(NotifyListener::Instance().NotifyAsObservable().AsUnit())
                         .Merge(net::NetworkEvents::ObserveRefusal())
                         .Subscribe([reload = std::move(reload), running](auto) { *running = reload().Owned(); });
  return rx::Disposable([watch, running] {
    watch.Dispose();
    running->Dispose();
  });
}

engine::Task<> UpdateStoredData() { co_await net::PlayerApi::PlayerSync().UntilAnswered(); }

}  // namespace ui
