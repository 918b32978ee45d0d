// A received event.

#pragma once

#include <cstdint>
#include <string>

#include "realtime/events/content.h"
#include "realtime/events/ev_code.h"

namespace realtime {

struct RaiseEventResult {
  EvCode evCode{};
  Content content;
  int32_t senderId = 0;  // actor number; 0 for the server

  // Returns the content as a `T`; none if it has another type. A battle message is returned as a shared_ptr that may be
  // kept.
  template <class T>
  auto As() const {
    if constexpr (IsMessage<T>) {
      const auto* message = std::get_if<Message>(&content);
      return message ? message->As<T>() : nullptr;
    } else {
      return std::get_if<T>(&content);
    }
  }

  // Returns the content as a `T`; throws if it has another type. An enumeration is sent as its number.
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
