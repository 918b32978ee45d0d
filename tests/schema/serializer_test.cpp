/*
 * Checks the keys that ProtoSerializer gives to message and enumeration types, and the bytes it
 * writes and reads under them. Type and New look up linked types and make empty messages, which
 * the tests pass through Serialize and Deserialize. Deserialize takes its input view by reference,
 * so some tests also check how much was consumed. Unsuitable types and enumeration numbers must
 * throw, while unknown keys do nothing.
 */
#include "schema/serializer.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/errors.h"
#include "pcommon/common.pb.h"
#include "proto/enum_item.pb.h"
#include "schema/every_type.h"
#include "support/record.h"

namespace schema {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::DescriptorPool;
using google::protobuf::Message;
using google::protobuf::MessageFactory;

const ProtoSerializer serializer;

const Descriptor& Type(const std::string& name) {
  return *DescriptorPool::generated_pool()->FindMessageTypeByName(name);
}

std::unique_ptr<Message> New(const Descriptor& type) {
  return std::unique_ptr<Message>(MessageFactory::generated_factory()->GetPrototype(&type)->New());
}

TEST(ProtoSerializer, KeysAreOrderedByPackageAndName) {
  const std::pair<const char*, int> keys[] = {
      {"pcommon.Error", 0},
      {"pcommon.Resources", 3},
      {"pmaster.Achievement", 4},
      {"pmaster.RorizApItem", 22},
      {"pmaster.All", 44},
      {"pmisc.AccountReward", 515},
      {"zuzoderaz.Channel", 643},
      {"proto.AccountAuthorize", 658},
      {"proto.ActionLog", 664},
      {"proto.ActionlogAuthenticate", 665},
      {"puser.AbyssFever", 1151},
      {"puser.VipList", 1318},
      {"pcommon.Resources.ResourceEntry", 1319},
      {"proto.ArenaPlayer.EquipmentsEntry", 1322},
      {"proto.BattleCloseRequest.MonsterSlainEntry", 1326},
  };
  for (const auto& [name, key] : keys) EXPECT_EQ(serializer.GetKeyImpl(Type(name)), key) << name;
  // An enumeration takes the key after that of the message around it. A type outside the numbering
  // gives -1.
  EXPECT_EQ(serializer.GetKeyImpl(*proto::Rarity::Enum_descriptor()), serializer.GetKeyImpl(Type("proto.Rarity")) + 1);
  EXPECT_EQ(serializer.GetKeyImpl(Type("google.protobuf.FileDescriptorProto")), -1);
}

TEST(ProtoSerializer, EveryTypeSurvivesARoundTrip) {
  std::set<int> keys;
  for (const Descriptor* type : EveryRecord()) {
    const int key = serializer.GetKeyImpl(*type);
    keys.insert(key);

    const auto written = New(*type);
    FillRecord(*written);
    std::string bytes, again;
    serializer.Serialize(key, *written, bytes);
    const auto read = New(*type);
    std::string_view reader = bytes;
    serializer.Deserialize(key, *read, reader);
    serializer.Serialize(key, *read, again);
    EXPECT_EQ(again, bytes) << type->full_name();
    // A type with fields must leave bytes, so a key that Serialize ignores can't pass the round
    // trip as two empty strings.
    EXPECT_EQ(bytes.empty(), type->field_count() == 0) << type->full_name();

    for (int i = 0; i < type->enum_type_count(); ++i) {
      const auto& enumeration = *type->enum_type(i);
      const int number = enumeration.value(enumeration.value_count() - 1)->number();
      keys.insert(key + 1);
      std::string member;
      serializer.Serialize(key + 1, EnumValue{&enumeration, number}, member);
      // Serialize writes a tag before the number, but Deserialize expects the number alone, so the
      // one-byte tag is cut off.
      std::string_view behindTag = std::string_view(member).substr(1);
      EnumValue value{&enumeration, 0};
      serializer.Deserialize(key + 1, value, behindTag);
      EXPECT_EQ(value.number, number) << enumeration.full_name();
      EXPECT_TRUE(behindTag.empty());
    }
  }
  // 1399 different keys, of which the largest is 1398, fill the range from 0 without a gap,
  // provided none is negative.
  EXPECT_EQ(keys.size(), 1399u);
  EXPECT_EQ(*keys.rbegin(), 1398);
}

TEST(ProtoSerializer, DeserializeMergesIntoTheValue) {
  auto error = Record<pcommon::Error>("code: 7 msg: 'old'");
  // 0x10 is field 2 as a varint (2 * 8 + 0), so only the level changes.
  std::string_view bytes = "\x10\x02";
  serializer.Deserialize(0, error, bytes);
  EXPECT_EQ(error.DebugString(), "code: 7\nlevel: 2\nmsg: \"old\"\n");
}

TEST(ProtoSerializer, MapEntryMayLackItsValue) {
  const Descriptor& type = Type("proto.ArenaPlayer.EquipmentsEntry");
  const auto entry = New(type);
  std::string_view bytes = "\x08\x07";
  serializer.Deserialize(serializer.GetKeyImpl(type), *entry, bytes);
  EXPECT_EQ(entry->GetReflection()->GetUInt64(*entry, type.map_key()), 7u);
  std::string again;
  serializer.Serialize(serializer.GetKeyImpl(type), *New(type), again);
  // An empty entry still writes both fields: 08 00 for the key and 12 00 for a value of length
  // zero. The explicit length keeps the zero bytes in the expected string.
  EXPECT_EQ(again, std::string("\x08\0\x12\0", 4));
}

TEST(ProtoSerializer, KeyOfAnotherTypeThrows) {
  std::string_view bytes = "\x08\x01";
  std::string written;
  pcommon::Nocontent other;
  EXPECT_THROW(serializer.Deserialize(0, other, bytes), engine::CastError);
  EXPECT_THROW(serializer.Serialize(0, other, written), engine::CastError);
  // Key 0 belongs to pcommon.Error and so throws for another type, whereas these keys lie outside
  // 0 to 1398 and are ignored, without consuming or writing bytes.
  for (const int unknown : {-1, 1399, 5000}) {
    serializer.Deserialize(unknown, other, bytes);
    serializer.Serialize(unknown, other, written);
  }
  EXPECT_EQ(bytes.size(), 2u);
  EXPECT_EQ(written, "");
}

TEST(ProtoSerializer, EnumerationRejectsUnknownNumbers) {
  const auto& rarity = *proto::Rarity::Enum_descriptor();
  const int key = serializer.GetKeyImpl(rarity);
  EnumValue value{&rarity, 3};
  // In turn: the number 8, which the enumeration lacks; -1 as a ten-byte varint; a byte that
  // announces another which never comes; and no input at all.
  for (const std::string_view bytes : {"\x08", "\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01", "\x87", ""}) {
    std::string_view reader = bytes;
    EXPECT_THROW(serializer.Deserialize(key, value, reader), engine::FormatError);
  }
  EXPECT_EQ(value.number, 3);
  std::string written;
  EXPECT_THROW(serializer.Serialize(key, EnumValue{&rarity, 8}, written), engine::FormatError);
  EXPECT_EQ(written, "");
}

}  // namespace
}  // namespace schema
