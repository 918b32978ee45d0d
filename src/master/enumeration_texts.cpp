#include "master/enumeration_texts.h"

#include <google/protobuf/descriptor.h>

#include "engine/errors.h"
#include "master/master_util.h"
#include "proto/enum_system.pb.h"

namespace master {

using proto::EnumGroup;

// Each group of enumeration names has a range of a thousand text ids.
const std::string& Localize(proto::EnumGroup_Enum group, uint32_t value) {
  return MasterUtil::GetText(1000 * group + value);
}

proto::EnumGroup_Enum GroupOf(const google::protobuf::EnumDescriptor& type) {
  // The generated enumerations are all called Enum; the enclosing record has the actual name.
  const std::string& name = type.containing_type()->name();
  if (name == "HairType") return EnumGroup::HairTyp;
  EnumGroup::Enum group;
  if (EnumGroup::Enum_Parse(name, &group)) return group;
  throw engine::ArgumentError("The members of " + name + " have no texts.", "value");
}

}  // namespace master
