// The player's session is sent only where nobody else can read it.

#pragma once

#include <string_view>

namespace realtime {

// Returns whether a service may receive the session: its connection is encrypted, or stays on this machine. Logs an
// error otherwise, because the service will take the player for a stranger.
bool MaySendSession(std::string_view address, bool isEncrypted);

}  // namespace realtime
