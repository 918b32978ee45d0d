// Names for players of the schema's enumerations, such as stats, rarities and categories:
//
//   Localize(proto::TargetParam::Hp)
//   Localize(proto::EnumGroup::Rarity, item.rarity())    // for a record's plain number

#pragma once

#include <google/protobuf/generated_enum_reflection.h>

#include <cstdint>
#include <string>

namespace proto {
enum EnumGroup_Enum : int;
}

namespace master {

const std::string& Localize(proto::EnumGroup_Enum group, uint32_t value);

// Finds the text group with the enumeration's name.
proto::EnumGroup_Enum GroupOf(const google::protobuf::EnumDescriptor& type);
template <class Enum>
  requires google::protobuf::is_proto_enum<Enum>::value
const std::string& Localize(Enum value) {
  static const auto group = GroupOf(*google::protobuf::GetEnumDescriptor<Enum>());
  return Localize(group, value);
}

}  // namespace master
