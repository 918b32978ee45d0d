/*
 * Allows the session on an encrypted connection without looking at the address; otherwise only a
 * loopback address passes, and a refusal is logged.
 */
#include "realtime/service/session_privacy.h"

#include "engine/log.h"
#include "engine/net/url.h"
#include "engine/text/format.h"

namespace realtime {

bool MaySendSession(std::string_view address, bool isEncrypted) {
  if (isEncrypted || engine::IsLoopback(address)) return true;
  engine::LogError(engine::Format(
      "The session isn't sent to {0}: the connection isn't encrypted. A server on another machine needs TLS.",
      address));
  return false;
}

}  // namespace realtime
