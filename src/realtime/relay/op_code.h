// Operation and error codes of the relay server's protocol.

#pragma once

#include <cstddef>
#include <cstdint>

namespace realtime {

enum class OpCode : uint8_t {
  Empty = 0,
  Error = 1,
  Auth = 2,
  StatNumSub = 5,
  Subscribe = 6,
  Unubscribe = 7,
  ChatPublish = 11,
  ChatRecieve = 12,
  ChatBadge = 13,
  RelayPublish = 21,
  RelayRecieve = 22,
};

// The limits of a post: characters of its text, and bytes of its attachment.
constexpr size_t kLongestPost = 200, kLongestAttachment = 1000;
constexpr int kMostLineBreaks = 5;
// Only the service writes posts of higher types, such as comments on a war.
constexpr uint32_t kLastPlayersType = 2;

// Error codes that the client handles.
enum class ErrorCode : int32_t {
  Uncompleted = 0,  // set by the client: no reply came
  AuthRetryFailed = 1401,
  Auth = 10401,
  RoomIsFull = 20002,
  ChatPermission = 20101,
};

enum class ConnectionState : uint8_t { Close = 0, Connecting = 1, Open = 2 };

}  // namespace realtime
