// Writes and reads records, map entries and enumerations by a numeric key of their type. Keys are valid within this
// process only; no message carries them.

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
  // Returns the key of a type, -1 if the schema lacks it. All maps with the same key and value types share one key.
  int GetKeyImpl(const google::protobuf::Descriptor& type) const;
  int GetKeyImpl(const google::protobuf::EnumDescriptor& type) const;

  // Appends the value to `bytes`. In this class a key of another type throws, and an unknown key does nothing.
  void Serialize(int key, const google::protobuf::Message& value, std::string& bytes) const;
  void Serialize(int key, EnumValue value, std::string& bytes) const;

  // Merges the encoded fields in `bytes` into `value` and removes them from `bytes`.
  void Deserialize(int key, google::protobuf::Message& value, std::string_view& bytes) const;
  // Reads only the number of an enumeration; the field's tag was read before.
  void Deserialize(int key, EnumValue& value, std::string_view& bytes) const;
};

}  // namespace schema
