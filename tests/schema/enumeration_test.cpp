/*
 * Checks how numbers from records become enum members, and what replaces those without one.
 */
#include "schema/enumeration.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "proto/enum_battle.pb.h"

namespace schema {
namespace {

enum class Size : uint8_t { S = 1, M, L };

TEST(Enumeration, UnknownNumbersReadAsTheDefault) {
  const engine::LogCapture log;
  EXPECT_EQ(Known(3, Size::M), Size::L);
  // Cut to 8 bits, 257 would become 1 and pass for S. The second 4 isn't logged again, which
  // leaves 4, 257 and -1.
  for (const int64_t unknown : {0, 4, 4, 257, -1}) EXPECT_EQ(Known(unknown, Size::M), Size::M) << unknown;
  EXPECT_EQ(log.Entries().size(), 3u);  // 0 is an unset field, which isn't logged
  EXPECT_TRUE(log.Contains("Size has no member 257"));
}

TEST(Enumeration, SchemaEnumsDefaultToNone) {
  const engine::LogCapture log;
  EXPECT_EQ(Known<proto::Race::Enum>(1), proto::Race::Enum(1));
  EXPECT_EQ(Known<proto::Race::Enum>(99), proto::Race::None);
  // Cut to 32 bits, this number would be 1, a valid member.
  EXPECT_EQ(Member<proto::Race::Enum>((int64_t{1} << 32) + 1), std::nullopt);
}

}  // namespace
}  // namespace schema
