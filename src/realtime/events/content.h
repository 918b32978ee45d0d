// The content of an event: nothing, a value of a basic type, or a battle message. Types are exact: a uint8_t can't be
// read as an int16_t.

#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "realtime/events/message_type.h"

namespace realtime {

using Value = std::variant<std::monostate, bool, uint8_t, int16_t, int32_t, int64_t, float, std::string>;
using Table = std::map<std::string, Value>;
using ByteChanges = std::map<uint8_t, int32_t>;
using ShortChanges = std::map<int16_t, int16_t>;

template <class T>
constexpr bool IsMessage = std::is_class_v<T> && std::is_aggregate_v<T>;
template <class T>
constexpr bool IsMessage<std::vector<T>> = IsMessage<T>;

// An immutable battle message, or an array of messages of one type.
class Message {
 public:
  template <class T>
    requires IsMessage<T>
  Message(T message) : type(&FindMessageType(typeid(T))), message(std::make_shared<const T>(std::move(message))) {}

  // Null if the message is of another type.
  template <class T>
  std::shared_ptr<const T> As() const {
    return *type->type == typeid(T) ? std::static_pointer_cast<const T>(message) : nullptr;
  }

  const MessageType& Type() const { return *type; }
  std::string ToString() const { return type->toText(message.get()); }
  std::string Serialize() const { return type->serialize(message.get()); }
  static Message Deserialize(const MessageType& type, std::string_view bytes) {
    return Message(type, type.deserialize(bytes));
  }

  template <class Writer>
  void WriteTo(Writer& writer) const {
    writer.Write(type->code);
    writer.Write(type->isArray);
    writer.Write(Serialize());
  }
  template <class Reader>
  static Message ReadFrom(Reader& reader) {
    const auto code = reader.template ReadNew<uint8_t>();
    const auto& type = FindMessageType(code, reader.template ReadNew<bool>());
    return Deserialize(type, reader.template ReadNew<std::string>());
  }

 private:
  Message(const MessageType& type, std::shared_ptr<const void> message) : type(&type), message(std::move(message)) {}

  const MessageType* type;
  std::shared_ptr<const void> message;
};

using Content = std::variant<std::monostate, bool, uint8_t, int16_t, int32_t, int64_t, float, std::string,
                             std::vector<uint8_t>, std::vector<int32_t>, Table, ByteChanges, ShortChanges,
                             std::vector<ByteChanges>, std::vector<ShortChanges>, Message>;

}  // namespace realtime
