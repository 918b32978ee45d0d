#include "schema/record.h"

#include <google/protobuf/arena.h>

#include "engine/errors.h"
#include "schema/serializer.h"

namespace schema {
namespace {

using google::protobuf::Arena;
using google::protobuf::Descriptor;
using google::protobuf::Message;
using google::protobuf::MessageFactory;

int KeyOf(const Descriptor& type) {
  const int key = ProtoSerializer().GetKeyImpl(type);
  if (key < 0) throw engine::ArgumentError(type.full_name() + " is no record of the schema.", "type");
  return key;
}

}  // namespace

std::shared_ptr<const Message> Decode(const Descriptor& type, std::string_view bytes) {
  const int key = KeyOf(type);
  const auto memory = std::make_shared<Arena>();
  Message* record = MessageFactory::generated_factory()->GetPrototype(&type)->New(memory.get());
  ProtoSerializer().Deserialize(key, *record, bytes);
  return {memory, record};
}

const Descriptor& FindType(std::string_view signature) {
  // The compiler's signature reads "… [with T = proto::Nocontent; …]".
  std::string name(signature.substr(signature.find("T = ") + 4));
  name.resize(name.find_first_of(";]"));
  if (const auto colons = name.find("::"); colons != std::string::npos) name.replace(colons, 2, ".");
  const auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(name);
  if (!type) throw engine::ArgumentError(name + " is no record of the schema.", "T");
  return *type;
}

std::string Encode(const Message& record) {
  std::string bytes;
  ProtoSerializer().Serialize(KeyOf(*record.GetDescriptor()), record, bytes);
  return bytes;
}

}  // namespace schema
