/*
 * Checks how records are encoded, decoded and searched by type. Expected bytes are written as hex
 * text, made from a record in text form by Bytes.
 */
#include "schema/record.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/text/names.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/monster.pb.h"
#include "pmisc/battle.pb.h"
#include "pmisc/guild.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/enumeration.h"
#include "schema/fields.h"
#include "support/record.h"

namespace schema {
namespace {

std::string Hex(std::string_view bytes) {
  std::string text;
  char digits[4];
  // Two digits and a space make 3 characters, and the terminating null fills the fourth. The
  // returned 3 is the length to append, so the null stays out.
  for (const unsigned char byte : bytes) text.append(digits, std::snprintf(digits, sizeof digits, "%02x ", byte));
  if (!text.empty()) text.pop_back();
  return text;
}

template <class T>
std::string Bytes(const std::string& text) {
  return Hex(Encode(Record<T>(text)));
}

// The encoding must match the servers' byte for byte.
TEST(Record, EncodingMatchesTheServers) {
  // A key is the field number times 8 plus the wire type: 0x78 is field 15 with type 0, a varint.
  EXPECT_EQ(Bytes<pmisc::Guild>("join_type: 2"), "78 02");
  EXPECT_EQ(Bytes<pmisc::GuildBoard>("seq: 1 is_guild_announcement: 1"), "10 01 38 01");
  EXPECT_EQ(Bytes<pmisc::BattleMember>("room_id: 'abc' status: 'open'"), "12 03 61 62 63 1a 04 6f 70 65 6e");
  // Varints carry 7 bits per byte, the lowest first: 0xac gives 44, and 2 times 128 makes 300.
  EXPECT_EQ(Bytes<pmisc::Boost>("guild_id: 300"), "08 ac 02");
  // Repeated numbers are packed into one field: key, length 2, then both values.
  EXPECT_EQ(Bytes<proto::GuildYellResult>("player_ids: [1, 2]"), "22 02 01 02");
  // In a map entry the value 0 is written too, as 10 00.
  EXPECT_EQ(Bytes<proto::GuildDungeon>("stage_list { key: 101 value: 0 }"), "22 04 08 65 10 00");
  EXPECT_EQ(Bytes<proto::StoredConditionProgress>("del: [1, 2]"), "1a 02 01 02");
  EXPECT_EQ(Bytes<pmaster::AncientTowerConfigList>("list { stage_id: 5 reward_group_id: 300 }"),
            "0a 05 08 05 20 ac 02");
  EXPECT_EQ(Bytes<pmaster::Monster>("monster_break_id: 1"), "98 06 01");
  EXPECT_EQ(Bytes<pmaster::Monster>("model_scale: 1"), "6d 00 00 80 3f");
  EXPECT_EQ(Bytes<pmaster::MonsterList>("list {}"), "0a 00");
}

TEST(Record, UnknownFieldsAreKept) {
  // After field 15 comes field 2047, which the type doesn't know: its key is fa 7f, its length 1
  // and its content "!".
  const std::string bytes = "\x78\x02\xfa\x7f\x01!";
  EXPECT_EQ(Encode(*Decode<pmisc::Guild>(bytes)), bytes);
}

TEST(Record, InvalidBytesFailWithTheTypeName) {
  // In order: a key without its value, a length of 127 with nothing behind it, an invalid key, and
  // a varint that doesn't end.
  for (const std::string_view bytes : {"\x78", "\x0a\x7f", "\x07", "\xff\xff\xff\xff\xff"}) {
    try {
      Decode<pmisc::Guild>(bytes);
      ADD_FAILURE() << Hex(bytes);
    } catch (const engine::FormatError& error) {
      EXPECT_NE(std::string(error.what()).find("pmisc.Guild"), std::string::npos);
    }
  }
}

TEST(Record, PartsOutliveTheReply) {
  auto reply =
      Decode<proto::GuildDetail>(Encode(Record<proto::GuildDetail>("guild { name: 'Dawn' } members { point: 5 }")));
  // The shared part keeps the whole reply alive, so it stays valid after reply.reset().
  const auto guild = Share(reply, reply->guild());
  const auto member = Share(reply, reply->members(0));
  // A part that isn't set gives null, not an empty record.
  EXPECT_EQ(Share(reply, reply->donation()), nullptr);
  reply.reset();
  EXPECT_EQ(guild->name(), "Dawn");
  EXPECT_EQ(member->point(), 5u);
}

TEST(Fields, AreFoundByType) {
  const auto reply = std::make_shared<const proto::GuildDetail>(
      Record<proto::GuildDetail>("stored_data { generation: 9 currency {} player { id: 3 } }"));
  const auto delta = FindPart<proto::StoredData>(reply);
  ASSERT_TRUE(delta);
  EXPECT_EQ(delta->generation(), 9u);
  EXPECT_EQ(FindPart<pcommon::Error>(reply), nullptr);

  const auto guild = Record<proto::GuildDetail>("members { point: 2 } members { point: 1 } guild {}");
  const auto members = Rows(guild, *proto::GuildMember::descriptor());
  ASSERT_EQ(members.size(), 2u);
  // The rows are pointers into the record, in its order, so they are valid as long as guild is.
  EXPECT_EQ(members[1], &guild.members(1));
  EXPECT_TRUE(Rows(guild, *pmisc::GuildBoard::descriptor()).empty());
  // The field guild holds a single record and no list, so asking for its rows is an error.
  EXPECT_THROW(Rows(guild, *pmisc::Guild::descriptor()), engine::ArgumentError);
}

TEST(Enumeration, UnknownNumbersHaveNoMember) {
  EXPECT_EQ(Member<proto::Rarity::Enum>(2), proto::Rarity::Hn);
  // Cut to 32 bits, the last number would be 0, so the range has to be checked before the
  // conversion.
  for (const int64_t number : {int64_t{99}, int64_t{-1}, int64_t{1} << 32})
    EXPECT_EQ(Member<proto::Rarity::Enum>(number), std::nullopt);
  EXPECT_EQ(engine::EnumName(proto::Rarity::Hn), "Hn");
  // A value without a name is written as its number.
  EXPECT_EQ(engine::EnumName(proto::Rarity::Enum(99)), "99");
}

}  // namespace
}  // namespace schema
