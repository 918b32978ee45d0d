// A world in the selection, with the player's character there. The constructor asks the world's server.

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
  // Contains an error if the world is closed or this installation has no player there.
  using Response = std::shared_ptr<const proto::PlayerExist>;

  // The error dialog for a missing network. All worlds share it, so that it opens only once.
  using OfflineQuestion = std::shared_ptr<engine::Task<bool>>;

  WorldInformation(const app::ApiDomain& apiDomain, uint32_t latestNumber, const OfflineQuestion& offline);

  // Emits the reply once it has arrived, also to later subscribers.
  rx::Observable<Response> ObserveResponse() const { return response; }

  const app::ApiDomain apiDomain;
  const bool isLatest;

 private:
  rx::ReplaySubject<Response> response{1};
  rx::CompositeDisposable request;
};

}  // namespace home
