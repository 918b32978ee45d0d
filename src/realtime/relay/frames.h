// How each frame between client and relay server begins, in the bytes of MessageProtocol. The record follows.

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
  int32_t messageId = 0;  // of the request that it answers
  OpCode code{};
};

}  // namespace realtime
