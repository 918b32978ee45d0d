// Loads everything that the title needs: the server's settings, a session for this installation, the master data and
// the resource list.

#pragma once

#include "net/auth/authorization_sequence.h"

namespace home {

// Logs the progress of a slow loading process every five seconds.
class LoadTimeWatch {
 public:
  LoadTimeWatch();
  ~LoadTimeWatch();  // logs the total time if it has logged before
  void Advance() { ++state; }

 private:
  void Tell() const;

  int state = 0, count = 0;
  const double start;
  rx::CompositeDisposable ticking;
};

// Never ends for a banned account; the player sees a message.
engine::Task<> AuthorizeInstallation(net::AuthorizationSequence::OpenSupport openSupport);
// Never ends if the player gives up after an error, because the client restarts.
engine::Task<> LoadTablesAndResourceList();

}  // namespace home
