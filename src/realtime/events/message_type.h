// The registry of battle message types, by the code that the battle server uses for them.

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

namespace realtime {

struct MessageType {
  uint8_t code;
  bool isArray;  // an array of that type's messages
  const std::type_info* type;
  std::string (*serialize)(const void* message);
  std::shared_ptr<const void> (*deserialize)(std::string_view bytes);
  std::string (*toText)(const void* message);
};

const MessageType& FindMessageType(const std::type_info& type);
const MessageType& FindMessageType(uint8_t code, bool isArray);

}  // namespace realtime
