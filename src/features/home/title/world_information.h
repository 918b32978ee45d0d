// One world that the player may choose, and who they are there. Its own server is asked, once.

#pragma once

#include <memory>

#include "app/build_information/build_information.h"
#include "engine/rx/subject.h"
#include "engine/task/task.h"

namespace proto {
class PlayerExist;
}

namespace home {

class WorldInformation {
 public:
  // With an error where the world is closed, or nobody of this installation plays there.
  using Response = std::shared_ptr<const proto::PlayerExist>;

  // What the player is asked while there is no network, which is the same for all worlds.
  using OfflineQuestion = std::shared_ptr<engine::Task<bool>>;

  WorldInformation(const app::ApiDomain& apiDomain, uint32_t latestNumber, const OfflineQuestion& offline);

  // At once if it is there.
  rx::Observable<Response> ObserveResponse() const { return response; }

  const app::ApiDomain apiDomain;
  const bool isLatest;

 private:
  rx::ReplaySubject<Response> response{1};
  rx::CompositeDisposable request;
};

}  // namespace home
