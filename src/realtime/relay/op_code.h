// What client and relay server tell each other.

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

// What one post may have: letters of its text, and bytes of what it carries besides.
constexpr size_t kLongestPost = 200, kLongestAttachment = 1000;
constexpr int kMostLineBreaks = 5;

// The relay's error codes that the client acts on.
enum class ErrorCode : int32_t {
  Uncompleted = 0,  // the client's own: no answer came
  AuthRetryFailed = 1401,
  Auth = 10401,
  RoomIsFull = 20002,
  ChatPermission = 20101,
};

enum class ConnectionState : uint8_t { Close = 0, Connecting = 1, Open = 2 };

}  // namespace realtime
