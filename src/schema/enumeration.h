// What a record's plain number means. A newer server may send a number that this client has no member for.

#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/generated_enum_reflection.h>

#include <cstdint>
#include <optional>

namespace schema {

// `Member<proto::Difficulty::Enum>(row.difficulty())`: nothing when the enumeration lacks that number.
template <class Enum>
std::optional<Enum> Member(int64_t number) {
  const auto value = static_cast<Enum>(number);
  if (value != number || !google::protobuf::GetEnumDescriptor<Enum>()->FindValueByNumber(value)) return std::nullopt;
  return value;
}

}  // namespace schema
