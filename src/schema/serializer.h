// Writes and reads values of the schema by the key of their type: records, entries of their maps, and enumerations.
// Keys live within the process only; no message carries them.

#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace google::protobuf {
class Descriptor;
class EnumDescriptor;
class Message;
}  // namespace google::protobuf

namespace schema {

struct EnumValue {
  const google::protobuf::EnumDescriptor* type;
  int32_t number;
};

class ProtoSerializer {
 public:
  // -1 for a type that the schema doesn't have. All maps of the same key and value types share one.
  int GetKeyImpl(const google::protobuf::Descriptor& type) const;
  int GetKeyImpl(const google::protobuf::EnumDescriptor& type) const;

  // Appends the value to `bytes`. Here and below: a key of another type fails, an unknown key does nothing.
  void Serialize(int key, const google::protobuf::Message& value, std::string& bytes) const;
  void Serialize(int key, EnumValue value, std::string& bytes) const;

  // Merges what `bytes` hold into `value`. They are taken off `bytes`.
  void Deserialize(int key, google::protobuf::Message& value, std::string_view& bytes) const;
  // Reads the number alone: the field's tag before it told that an enumeration follows.
  void Deserialize(int key, EnumValue& value, std::string_view& bytes) const;
};

}  // namespace schema
