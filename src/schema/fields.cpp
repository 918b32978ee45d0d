#include "schema/fields.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/reflection.h>

#include "engine/errors.h"

namespace schema {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

const Message* FindPart(const Message& whole, const Descriptor& type) {
  const Descriptor& fields = *whole.GetDescriptor();
  for (int i = 0; i < fields.field_count(); ++i) {
    const FieldDescriptor* field = fields.field(i);
    if (field->message_type() == &type && !field->is_repeated() && whole.GetReflection()->HasField(whole, field))
      return &whole.GetReflection()->GetMessage(whole, field);
  }
  return nullptr;
}

std::vector<const Message*> Rows(const Message& whole, const Descriptor& type) {
  const Descriptor& fields = *whole.GetDescriptor();
  for (int i = 0; i < fields.field_count(); ++i) {
    const FieldDescriptor* field = fields.field(i);
    if (field->message_type() != &type || !field->is_repeated()) continue;
    std::vector<const Message*> rows;
    rows.reserve(whole.GetReflection()->FieldSize(whole, field));
    for (const Message& row : whole.GetReflection()->GetRepeatedFieldRef<Message>(whole, field)) rows.push_back(&row);
    return rows;
  }
  throw engine::ArgumentError(fields.full_name() + " has no list of " + type.full_name() + ".", "type");
}

}  // namespace schema
