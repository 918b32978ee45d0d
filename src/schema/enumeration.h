// Turns the plain numbers in records into enumerators. A newer server may send a number for which this client has no
// enumerator: check it where the record is read, so that later look-ups never meet an unknown value.

#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/generated_enum_reflection.h>

#include <bitset>
#include <cstdint>
#include <optional>
#include <string>

#include "engine/text/names.h"

namespace schema {

// Logs an unknown number, once for each enumeration and number.
void LogUnknown(const std::string& enumeration, int64_t number);

// Tells whether an enumeration has a member for the number. For enumerations of the client itself this works from 0 to
// 255, and the full definition must be included: a forward declaration has no members.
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

// Converts a number, or returns nothing if the enumeration lacks it:
// `Member<proto::Difficulty::Enum>(row.difficulty())`.
template <class Enum>
std::optional<Enum> Member(int64_t number) {
  return IsMember<Enum>(number) ? std::optional(static_cast<Enum>(number)) : std::nullopt;
}

// Converts a number, or returns `otherwise` if the enumeration lacks it: `Known(monster.dead_type(),
// DeadType::Normal)`. An unknown number is logged unless it is 0, the value of an unset field. Without `otherwise`, as
// in `Known<proto::Race::Enum>(monster.race_id())`, an unknown number reads like an unset field.
template <class Enum>
Enum Known(int64_t number, Enum otherwise = {}) {
  if (IsMember<Enum>(number)) return static_cast<Enum>(number);
  if (number != 0) LogUnknown(engine::TypeName<Enum>(), number);
  return otherwise;
}

}  // namespace schema
