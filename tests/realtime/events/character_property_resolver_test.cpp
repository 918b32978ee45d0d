/*
 * Checks the resolvers that lay out character properties in one range of indices, and the packers
 * that put two numbers into one integer. The sections lie end to end, so the start of each depends
 * on the lengths of those before it. The accumulating resolver takes and returns codes made by
 * AccumBuffDebuffPacker.
 */
#include "realtime/events/character_property_resolver.h"

#include <gtest/gtest.h>

#include "realtime/events/character_accum_property_resolver.h"
#include "realtime/events/data_packers.h"

namespace realtime {

std::vector<CharacterProperty> AllProperties() {
  std::vector<CharacterProperty> all;
  for (int i = 0; i <= 12; ++i) all.push_back(static_cast<CharacterProperty>(i));
  return all;
}

TEST(CharacterPropertyResolver, SectionsFollowOneAnother) {
  // Defaults take 0 to 12, buffs 13 and 14, debuffs 15 and 16, ailments 17 to 19 and possessions
  // 20 to 22. The list {4, 9} serves both buffs and debuffs.
  const CharacterPropertyResolver resolver(AllProperties(), {4, 9}, {1, 2, 3}, {0, 1, 2});
  EXPECT_EQ(resolver.Length(), 23);

  const struct {
    int index;
    CharacterPropertyType type;
  } cases[] = {{0, CharacterPropertyType::Default},     {12, CharacterPropertyType::Default},
               {13, CharacterPropertyType::Buff},       {15, CharacterPropertyType::Debuff},
               {17, CharacterPropertyType::Ailment},    {20, CharacterPropertyType::Possession},
               {22, CharacterPropertyType::Possession}, {-1, CharacterPropertyType::Default}};
  for (const auto& c : cases) EXPECT_EQ(resolver.ResolveType(c.index), c.type) << c.index;
  EXPECT_THROW(resolver.ResolveType(23), engine::ArgumentOutOfRange);
  // ResolveType counts -1 as Default, while ResolveDefaultType rejects it.
  EXPECT_THROW(resolver.ResolveDefaultType(-1), engine::ArgumentOutOfRange);

  // 9 is second in {4, 9}, hence 13 + 1 here and 15 + 1 for the debuff.
  EXPECT_EQ(resolver.ResolveBuffIndex(9), 14);
  EXPECT_EQ(resolver.ResolveDebuffIndex(9), 16);
  EXPECT_EQ(resolver.ResolveDebuffType(16), 9);
  EXPECT_EQ(resolver.ResolvePossessionType(resolver.ResolvePossessionIndex(2)), 2);
  EXPECT_THROW(resolver.ResolveBuffIndex(5), engine::ArgumentError);
}

TEST(CharacterAccumPropertyResolver, EachBuffStepHasANumber) {
  const CharacterAccumPropertyResolver resolver({CharacterAccumProperty::Id, CharacterAccumProperty::Index}, {3, 7});
  // Two plain properties, then five steps for each of two ids, once as buffs and once as debuffs.
  // That makes 22 the first index out of range.
  EXPECT_EQ(resolver.Length(), 2 + 2 * 10);

  const int index = resolver.ResolveAccumDebuffIndex(AccumBuffDebuffPacker::Pack(7, 2));
  EXPECT_EQ(resolver.ResolveType(index), CharacterAccumPropertyType::AccumDebuff);
  const auto code = resolver.ResolveAccumDebuffType(index);
  EXPECT_EQ(AccumBuffDebuffPacker::UnPackValue(code), 7);
  EXPECT_EQ(AccumBuffDebuffPacker::UnPackNumber(code), 2);
  EXPECT_THROW(resolver.ResolveType(22), engine::ArgumentOutOfRange);
}

TEST(AccumBuffDebuffPacker, MatchesTheServersFormat) {
  // 3 * 5 + 5 = 20. Steps run from 1 to 5, so a plain 20 / 5 would give the wrong value, 4.
  EXPECT_EQ(AccumBuffDebuffPacker::Pack(3, 5), 20);
  EXPECT_EQ(AccumBuffDebuffPacker::UnPackValue(20), 3);
  EXPECT_EQ(AccumBuffDebuffPacker::UnPackNumber(20), 5);
  EXPECT_THROW(AccumBuffDebuffPacker::Pack(3, 0), engine::ArgumentOutOfRange);
  EXPECT_THROW(AccumBuffDebuffPacker::Pack(3, 6), engine::ArgumentOutOfRange);
}

TEST(SkillDataPacker, MatchesTheServersFormat) {
  // The index fills the upper 32 bits: 2 * 4294967296 + 1500.
  EXPECT_EQ(SkillDataPacker::Pack(2, 1500), 8'589'936'092);
  EXPECT_EQ(SkillDataPacker::UnpackIndex(8'589'936'092), 2);
  EXPECT_EQ(SkillDataPacker::UnpackSkillId(8'589'936'092), 1500);
}

TEST(IdIndexDataPacker, MatchesTheServersFormat) {
  // The id starts at bit 16 and the index at bit 8. A negative id keeps its sign.
  EXPECT_EQ(IdIndexDataPacker::Pack(7, 3), 0x70300);
  EXPECT_EQ(IdIndexDataPacker::UnpackId(IdIndexDataPacker::Pack(-7, 3)), -7);
  EXPECT_EQ(IdIndexDataPacker::UnpackIndex(0x70300), 3);
}

}  // namespace realtime
