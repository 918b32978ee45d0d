// Returns the names of types and enumerators as in the code, for logs and messages.

#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/generated_enum_reflection.h>

#include <cstddef>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

// Splits the compiler's text for `Values` into names; a number without an enumerator has an empty one.
std::vector<std::string_view> SplitEnumerators(std::string_view signature);
std::string_view LastName(std::string_view signature);

template <class Enum, Enum... Values>
std::vector<std::string_view> ListEnumerators() {
  return SplitEnumerators(__PRETTY_FUNCTION__);
}

// Knows enumerators from 0 to 255, and all members of enumerations in the message schema. Other values are returned as
// numbers.
template <class Enum>
  requires std::is_enum_v<Enum>
std::string EnumName(Enum value) {
  if constexpr (google::protobuf::is_proto_enum<Enum>::value) {
    const auto* member = google::protobuf::GetEnumDescriptor<Enum>()->FindValueByNumber(value);
    return member ? member->name() : std::to_string(value);
  }
  static const auto names = []<size_t... Number>(std::index_sequence<Number...>) {
    return ListEnumerators<Enum, static_cast<Enum>(Number)...>();
  }(std::make_index_sequence<256>());
  const auto number = static_cast<long long>(value);
  const bool hasName = number >= 0 && number < 256 && !names[static_cast<size_t>(number)].empty();
  return hasName ? std::string(names[static_cast<size_t>(number)]) : std::to_string(number);
}

// The type's name without namespaces.
template <class T>
std::string TypeName() {
  return std::string(LastName(__PRETTY_FUNCTION__));
}

}  // namespace engine
