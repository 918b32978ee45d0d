// Stops and releases the battle logic of everybody in the room, as a tutorial does while it explains something.

#pragma once

#include "engine/rx/observable.h"

namespace figures {

class ITimeControlBroker {
 public:
  virtual ~ITimeControlBroker() = default;
  // Whether it was sent. The sender stops too, once the event comes back.
  virtual bool PublishStop(bool stop) = 0;
  virtual rx::Observable<bool> ObserveStop() = 0;
};

// Only the room's master client may send.
class MultiplayTimeControlBroker final : public ITimeControlBroker {
 public:
  static MultiplayTimeControlBroker& Default();

  bool PublishStop(bool stop) override;
  rx::Observable<bool> ObserveStop() override;
};

}  // namespace figures
