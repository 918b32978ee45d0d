// What the title fetches before anybody can play: the server's settings, a session for this installation, the master
// data and the resource list.

#pragma once

#include "net/auth/authorization_sequence.h"

namespace home {

// Tells the log every five seconds how far loads have come that take longer.
class LoadTimeWatch {
 public:
  LoadTimeWatch();
  ~LoadTimeWatch();  // once more, if it had to tell
  void Advance() { ++state; }

 private:
  void Tell() const;

  int state = 0, count = 0;
  const double start;
  rx::CompositeDisposable ticking;
};

// The account is shut out, and told so: a wait without an end.
engine::Task<> AuthorizeInstallation(net::AuthorizationSequence::OpenSupport openSupport);
// The client starts anew when the player gives up on a load: then this doesn't end either.
engine::Task<> LoadTablesAndResourceList();

}  // namespace home
