// The header of each frame between client and relay server, in the format of MessageProtocol. A record follows it.

#pragma once

#include <cstddef>
#include <cstdint>

#include "realtime/relay/op_code.h"

namespace realtime {

struct RequestHead {
  static constexpr size_t Size = 5;
  int32_t messageId = 0;
  OpCode code{};
};

enum class FrameType : uint8_t { Message = 0, Reply = 1 };

struct FrameHead {
  static constexpr size_t Size = 6;
  FrameType type{};
  int32_t messageId = 0;  // id of the request; 0 if it answers none
  OpCode code{};
};

}  // namespace realtime
