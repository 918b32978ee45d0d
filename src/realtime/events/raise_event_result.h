// One event as it arrived in the room.

#pragma once

#include <cstdint>
#include <string>

#include "realtime/events/content.h"
#include "realtime/events/ev_code.h"

namespace realtime {

struct RaiseEventResult {
  EvCode evCode{};
  Content content;
  int32_t senderId = 0;  // actor number; 0 is the server

  // The content as a `T`, none if it is anything else. Battle messages come as a shared_ptr that may be kept.
  template <class T>
  auto As() const {
    if constexpr (IsMessage<T>) {
      const auto* message = std::get_if<Message>(&content);
      return message ? message->As<T>() : nullptr;
    } else {
      return std::get_if<T>(&content);
    }
  }

  // The same where anything else is a fault. An enumeration travels as its number.
  template <class T>
  auto Cast() const {
    if constexpr (std::is_enum_v<T>) {
      return static_cast<T>(Cast<std::underlying_type_t<T>>());
    } else {
      const auto value = As<T>();
      if (!value) ThrowCastError();
      if constexpr (IsMessage<T>) {
        return value;
      } else {
        return T(*value);
      }
    }
  }

 private:
  [[noreturn]] void ThrowCastError() const;
};

}  // namespace realtime
