// The results of requests to the realtime service. A failure that the service reports is a result, not an exception.

#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "realtime/service/disconnect_cause.h"

namespace realtime {

struct CodeAndMsg {
  int16_t code = 0;
  std::string msg;
  bool operator==(const CodeAndMsg&) const = default;

  static CodeAndMsg ReAuthFailed() { return {0, "re-auth faield"}; }
};

// The error code that dialogs about failed connections show.
struct ExternalErrorCode {
  static CodeAndMsg FailedConnectParty() { return {24001, "Failed connect party."}; }
  static CodeAndMsg FailedConnectRealtime() { return {24002, "Failed connect realtime."}; }
  static CodeAndMsg FailedConnectMultiplay() { return {24003, "Failed connect multiplay."}; }
};

struct ConnectionResult {
  bool isSuccess = false;
  DisconnectCause cause{};

  static ConnectionResult Success() { return {true}; }
  static ConnectionResult Fail(DisconnectCause cause) { return {false, cause}; }
};
using LobbyResult = ConnectionResult;

struct RoomResult {
  bool isSuccess = false;
  CodeAndMsg codeAndMsg;

  static RoomResult Success() { return {true, {}}; }
  static RoomResult Fail(CodeAndMsg why) { return {false, std::move(why)}; }
  static RoomResult Fail(DisconnectCause cause);
};

}  // namespace realtime
