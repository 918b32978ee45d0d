// Connects the client with the services behind it: errors go to the crash reporter, and links from outside come in.

#pragma once

#include "app/singleton.h"
#include "engine/log.h"
#include "engine/rx/subject.h"
#include "engine/task/task.h"

namespace app {

class CloudServiceListener : public Singleton<CloudServiceListener, Lifetime::Process> {
 public:
  CloudServiceListener();

  // Under which push messages reach this installation; empty while unknown.
  const std::string& Token() const { return token; }
  // Asks for it unless it is known.
  engine::Task<> GetTokenAsync();

  // Where a received link wants to lead: the text that scene navigation understands.
  rx::Observable<std::string> ObserveTransition() const { return transition; }

 private:
  void OnDynamicLinkReceived(std::string_view link);

  std::string token;
  rx::Subject<std::string> transition;
  engine::LogListener errors;
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
