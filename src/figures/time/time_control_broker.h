// Pauses and resumes the battle logic of all players in a room, for example during a tutorial's explanation.

#pragma once

#include "engine/rx/observable.h"

namespace figures {

class ITimeControlBroker {
 public:
  virtual ~ITimeControlBroker() = default;
  // Returns whether the event was sent. The sender also pauses when the event comes back.
  virtual bool PublishStop(bool stop) = 0;
  virtual rx::Observable<bool> ObserveStop() = 0;
};

// Only the room's master client can send.
class MultiplayTimeControlBroker final : public ITimeControlBroker {
 public:
  static MultiplayTimeControlBroker& Default();

  bool PublishStop(bool stop) override;
  rx::Observable<bool> ObserveStop() override;
};

}  // namespace figures
