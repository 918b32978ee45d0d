#include "schema/serializer.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/message.h>

#include <algorithm>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/errors.h"
#include "schema_files.h"

namespace schema {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::DescriptorPool;
using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// Type keys are ordered by package, then by name.
constexpr std::string_view kFamilies[] = {"pcommon", "pmaster", "pmisc", "zuzoderaz", "proto", "puser"};

// Name parts that are sorted as if they were another word.
constexpr std::pair<std::string_view, std::string_view> kFiledAs[] = {{"roriz", "ali"}, {"multiplay", "ph"}};

std::string FiledName(const Descriptor& record) {
  std::string name = record.name();
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
  for (const auto& [word, filedAs] : kFiledAs)
    if (const auto at = name.find(word); at != std::string::npos) name.replace(at, word.size(), filedAs);
  const auto family = std::ranges::find(kFamilies, record.file()->package()) - std::begin(kFamilies);
  return std::to_string(family) + name;
}

// A map entry type is identified by its key and value types.
std::string EntryName(const Descriptor& entry) {
  const FieldDescriptor& value = *entry.map_value();
  const std::string& record = value.message_type() ? value.message_type()->full_name() : std::string();
  return std::string(entry.map_key()->type_name()) + ',' + value.type_name() + ' ' + record;
}

// Maps every type's descriptor to its key.
class KnownTypes {
 public:
  KnownTypes() {
    std::map<std::string, const Descriptor*> records;
    for (const char* name : SchemaFiles()) {
      const auto& file = *DescriptorPool::generated_pool()->FindFileByName(name);
      for (int i = 0; i < file.message_type_count(); ++i)
        records.emplace(FiledName(*file.message_type(i)), file.message_type(i));
    }
    for (const auto& [name, record] : records) {
      keys[record] = count++;
      for (int i = 0; i < record->enum_type_count(); ++i) keys[record->enum_type(i)] = count++;
    }
    for (const auto& [name, record] : records) AddEntries(*record);
  }

  int Find(const void* type) const {
    const auto found = keys.find(type);
    return found == keys.end() ? -1 : found->second;
  }
  int Count() const { return count; }

 private:
  void AddEntries(const Descriptor& record) {
    for (int i = 0; i < record.field_count(); ++i) {
      if (!record.field(i)->is_map()) continue;
      const Descriptor& entry = *record.field(i)->message_type();
      const auto [known, isNew] = entries.emplace(EntryName(entry), count);
      if (isNew) ++count;
      keys[&entry] = known->second;
    }
  }

  std::unordered_map<const void*, int> keys;
  std::map<std::string, int> entries;
  int count = 0;
};

const KnownTypes& Types() {
  static const KnownTypes types;
  return types;
}

// Checks that the key is known and belongs to the value's own type.
template <class Type>
bool HasCodec(int key, const Type& type) {
  if (key < 0 || key >= Types().Count()) return false;
  if (key != Types().Find(&type))
    throw engine::CastError("A value of type " + type.full_name() + " can't be written or read under the key " +
                            std::to_string(key) + ".");
  return true;
}

void RequireMember(EnumValue value) {
  if (!value.type->FindValueByNumber(value.number))
    throw engine::FormatError(value.type->full_name() + " has no member " + std::to_string(value.number) + ".");
}

}  // namespace

int ProtoSerializer::GetKeyImpl(const Descriptor& type) const { return Types().Find(&type); }
int ProtoSerializer::GetKeyImpl(const EnumDescriptor& type) const { return Types().Find(&type); }

void ProtoSerializer::Serialize(int key, const Message& value, std::string& bytes) const {
  if (!HasCodec(key, *value.GetDescriptor())) return;
  // A map entry may still lack its value, so a partial message must be accepted.
  if (!value.AppendPartialToString(&bytes))
    throw engine::FormatError("A " + value.GetDescriptor()->full_name() + " is too large to be written.");
}

void ProtoSerializer::Serialize(int key, EnumValue value, std::string& bytes) const {
  if (!HasCodec(key, *value.type)) return;
  RequireMember(value);
  google::protobuf::io::StringOutputStream stream(&bytes);
  google::protobuf::io::CodedOutputStream writer(&stream);
  writer.WriteTag(1 << 3);
  writer.WriteVarint32SignExtended(value.number);
}

void ProtoSerializer::Deserialize(int key, Message& value, std::string_view& bytes) const {
  if (!HasCodec(key, *value.GetDescriptor())) return;
  // Protobuf needs an empty value in a map entry that came without one.
  const FieldDescriptor* mapped = value.GetDescriptor()->map_value();
  if (mapped && mapped->message_type()) value.GetReflection()->MutableMessage(&value, mapped);
  if (!value.ParseFrom<Message::kMerge>(google::protobuf::StringPiece(bytes.data(), bytes.size())))
    throw engine::FormatError("These " + std::to_string(bytes.size()) + " bytes are no " +
                              value.GetDescriptor()->full_name() + ".");
  bytes = {};
}

void ProtoSerializer::Deserialize(int key, EnumValue& value, std::string_view& bytes) const {
  if (!HasCodec(key, *value.type)) return;
  google::protobuf::io::CodedInputStream reader(reinterpret_cast<const uint8_t*>(bytes.data()),
                                                static_cast<int>(bytes.size()));
  uint64_t number = 0;
  if (!reader.ReadVarint64(&number))
    throw engine::FormatError("The number of a " + value.type->full_name() + " is cut short.");
  const EnumValue read{value.type, static_cast<int32_t>(number)};
  RequireMember(read);
  value = read;
  bytes.remove_prefix(reader.CurrentPosition());
}

}  // namespace schema
