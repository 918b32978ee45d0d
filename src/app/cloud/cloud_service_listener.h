// Connects the client to its cloud services: sends errors to the crash reporter, and receives push messages and links.

#pragma once

#include "app/singleton.h"
#include "engine/log.h"
#include "engine/rx/subject.h"
#include "engine/task/task.h"

namespace app {

class CloudServiceListener : public Singleton<CloudServiceListener, Lifetime::Process> {
 public:
  CloudServiceListener();

  // The push token of this installation; empty until it is known.
  const std::string& Token() const { return token; }
  // Requests the push token if it isn't known yet.
  engine::Task<> GetTokenAsync();

  // Emits the target of each received link, as a text for scene navigation.
  rx::Observable<std::string> ObserveTransition() const { return transition; }

 private:
  void OnDynamicLinkReceived(std::string_view link);

  std::string token;
  rx::Subject<std::string> transition;
  engine::LogListener errors;
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
