#include "master/enumeration_texts.h"

#include <google/protobuf/descriptor.h>

#include "engine/errors.h"
#include "master/master_util.h"
#include "proto/enum_system.pb.h"

namespace master {

using proto::EnumGroup;

// Each group has a thousand texts.
const std::string& Localize(proto::EnumGroup_Enum group, uint32_t value) {
  return MasterUtil::GetText(1000 * group + value);
}

proto::EnumGroup_Enum GroupOf(const google::protobuf::EnumDescriptor& type) {
  // All enumerations are called Enum; the record around them has the name.
  const std::string& name = type.containing_type()->name();
  if (name == "HairType") return EnumGroup::HairTyp;
  EnumGroup::Enum group;
  if (EnumGroup::Enum_Parse(name, &group)) return group;
  throw engine::ArgumentError("The members of " + name + " have no texts.", "value");
}

}  // namespace master
