// What a record's plain number means. A newer server may send a number that this client has no member for. It ends
// where a row or reply is read, so that no look-up behind it meets one.

#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/generated_enum_reflection.h>

#include <bitset>
#include <cstdint>
#include <optional>
#include <string>

#include "engine/text/names.h"

namespace schema {

// Once for each enumeration and number.
void LogUnknown(const std::string& enumeration, int64_t number);

// Of enumerations that are the client's own, the members 0 to 255 are known. Their definition must be included: one
// that is only declared has no members.
template <class Enum>
bool IsMember(int64_t number) {
  if constexpr (google::protobuf::is_proto_enum<Enum>::value) {
    const auto value = static_cast<int>(number);
    return value == number && google::protobuf::GetEnumDescriptor<Enum>()->FindValueByNumber(value);
  } else {
    static const auto members = [] {
      std::bitset<256> named;
      for (size_t i = 0; i < named.size(); ++i) named[i] = engine::EnumName(static_cast<Enum>(i)) != std::to_string(i);
      return named;
    }();
    return number >= 0 && number < static_cast<int64_t>(members.size()) && members[static_cast<size_t>(number)];
  }
}

// `Member<proto::Difficulty::Enum>(row.difficulty())`: nothing when the enumeration lacks that number.
template <class Enum>
std::optional<Enum> Member(int64_t number) {
  return IsMember<Enum>(number) ? std::optional(static_cast<Enum>(number)) : std::nullopt;
}

// `Known(monster.dead_type(), DeadType::Normal)`: a number that the enumeration lacks becomes `otherwise`. The log
// tells of it unless it is 0, as in a field that isn't set. `Known<proto::Race::Enum>(monster.race_id())` reads an
// unknown number as if the field weren't set.
template <class Enum>
Enum Known(int64_t number, Enum otherwise = {}) {
  if (IsMember<Enum>(number)) return static_cast<Enum>(number);
  if (number != 0) LogUnknown(engine::TypeName<Enum>(), number);
  return otherwise;
}

}  // namespace schema
