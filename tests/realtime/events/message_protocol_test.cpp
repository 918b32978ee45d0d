/*
 * Checks the binary form of realtime messages against fixed bytes, with malformed input and by a
 * round trip of each listed type. Filler gives a message distinct numbers and texts by visiting
 * its fields, and the typed test sends it through the functions registered for its type. Malformed
 * input may end in an engine::Error, but not in a crash or another exception.
 */
#include "realtime/events/message_protocol.h"

#include <gtest/gtest.h>

#include <random>

#include "realtime/events/message_type.h"
#include "realtime/messages/battle_enter_response.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/messages/profile.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/raid_stats_response.h"
#include "realtime/messages/sample_messages.h"
#include "realtime/messages/skill_messages.h"

namespace realtime {
namespace {

using namespace messages;

std::string Hex(std::string_view bytes) {
  std::string text;
  // With a signed char, bytes from 0x80 up would be negative, and the shift would give an index
  // outside the digits.
  for (const unsigned char byte : bytes) {
    constexpr char digits[] = "0123456789ABCDEF";
    text += {digits[byte >> 4], digits[byte & 15], ' '};
  }
  if (!text.empty()) text.pop_back();
  return text;
}

TEST(MessageProtocol, MatchesTheBattleServersFormat) {
  const GvgPlayer player{42, {1, 0.5, 0}, {1, 1, 1}};
  // Numbers are written low byte first and without padding: 301 is 2D 01 00 00, and 0.5 is 00 00
  // 00 3F. An array starts with a count of two bytes, so {0, 2} becomes 02 00 00 02. The length of
  // a string uses seven bits of each byte, low bits first, so 200 becomes C8 01.
  const struct {
    std::string bytes;
    std::string expected;
  } cases[] = {
      {Serialize(Potion{301, 5}), "2D 01 00 00 05 00 00 00"},
      {Serialize(BattleResumeResponse{}), "00 00 00 00 00 00 00 00 00 00"},
      {Serialize(HitEffect{3, 1, OperationType::DamageHp, HitRating::Critical, -1, 0, 500, 0.5}),
       "03 00 01 01 03 FF 00 00 00 00 F4 01 00 00 00 00 00 3F"},
      {Serialize(SkillInputResponse{1, 201, SkillInputResult::MpShortage}), "01 C9 00 00 00 04"},
      {Serialize(PossessionReleaseResponse{1, 2, {}, {PossessionType::PossessionB}}), "01 00 02 00 00 01 00 02"},
      {Serialize(DropRewardResponse{7, {0, 2}}), "07 00 02 00 00 02"},
      {Serialize(MidwayReadyResponse{true, 2, 0.5, {}, {}}), "01 02 00 00 00 3F 00 00 00 00 00"},
      {Serialize(GuildFacility{12, 3}), "0C 00 00 00 03 00 00 00"},
      {Serialize(player),
       "2A 00 00 00 00 00 00 00 03 00 00 00 80 3F 00 00 00 3F 00 00 00 00 03 00 00 00 80 3F 00 00 80 3F 00 00 80 3F"},
      {Serialize(SampleComposite{{}, {}, {{1, 2, 3}}}),
       "00 00 00 00 00 00 00 01 00 00 00 80 3F 00 00 00 40 00 00 40 40"},
      {Serialize(SampleClass{1, std::string(200, 'a')}).substr(0, 7), "01 00 00 00 C8 01 61"},
  };
  for (const auto& c : cases) EXPECT_EQ(Hex(c.bytes), c.expected);
}

TEST(MessageProtocol, AnyByteButZeroIsTrue) {
  // The explicit length keeps the zero bytes, at which a plain literal would end.
  EXPECT_TRUE(Deserialize<PotionSetting>(std::string_view("\x02\0\0\0\0", 5)).isAuto);
  EXPECT_FALSE(Deserialize<PotionSetting>(std::string_view("\0\0\0\0\0", 5)).isAuto);
}

TEST(MessageProtocol, InvalidMessagesArentWritten) {
  // Counts are signed 16-bit numbers, so 32767 elements are the most an array can have.
  EXPECT_THROW(Serialize(SkillCommandResumeResponse{std::vector<uint32_t>(32768)}), engine::ArgumentError);
  EXPECT_NO_THROW(Serialize(SkillCommandResumeResponse{std::vector<uint32_t>(32767)}));

  // An id of 8 bytes, then a count of 3 with 12 bytes and a count of 2 with 8 bytes: 32 in all.
  // The two arrays of a player must be equally long, both in reading and in writing.
  const std::string threeAndTwoRates("\x2A\0\0\0\0\0\0\0\x03\0aaaabbbbcccc\x02\0aaaabbbb", 32);
  EXPECT_THROW(Deserialize<GvgPlayer>(threeAndTwoRates), engine::ArgumentError);
  EXPECT_THROW(Serialize(GvgPlayer{42, {1, 1, 1}, {1, 1}}), engine::ArgumentError);
}

TEST(MessageProtocol, ImpossibleCountsThrow) {
  // After the character id 7, the count FF FF reads as -1.
  const std::string negativeCount("\x07\0\xFF\xFF", 4);
  EXPECT_THROW(Deserialize<DropRewardResponse>(negativeCount), engine::FormatError);
  // A set top bit announces another length byte, so a run of FF doesn't end the length.
  const std::string endlessLength("\xFF\xFF\xFF\xFF\xFF\xFF", 6);
  EXPECT_THROW(Deserialize<BattleExitResponse>(endlessLength), engine::FormatError);
}

// Sets each member of a message to a different value, and gives each array two elements.
class Filler {
 public:
  template <class T>
  void Fill(T& value) {
    // bool is tested before IsNumber, so that it becomes true and doesn't use up a number.
    if constexpr (std::is_same_v<T, bool>) {
      value = true;
    } else if constexpr (IsNumber<T>) {
      value = static_cast<T>(++last);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = "text " + std::to_string(++last);
    } else if constexpr (IsArray<T>) {
      // One size for all arrays also meets the rule that both arrays of a GvgPlayer are equally
      // long.
      value.resize(2);
      for (auto& element : value) Fill(element);
    } else {
      VisitFields(value, [this](auto&... fields) { (this->Fill(fields), ...); });
    }
  }

 private:
  // Nested messages and elements share this counter, so two number fields read in the wrong order
  // change the bytes.
  int last = 0;
};

template <class T>
class EveryMessage : public testing::Test {};

using Registered =
    testing::Types<SkillInputResponse, SkillActivateResponse, SkillInvokeResponse, SkillCoolResponse, SkillSealResponse,
                   SkillCancelResponse, PotionInvokeResponse, PotionSettingInput, SkillUnit, HitEffect, DeckResponse,
                   CharacterResponse, BattleEnterResponse, WaveResponse, NextWaveReponse, MidwayReadyResponse,
                   DropRewardResponse, BattleExitResponse, TreasureBattleStatus, PossessionReleaseResponse,
                   SwitchResponse, PassiveInvokeResponse, Profile, BreakRecoveryTimeResponse, GvgEntryRequest,
                   GvgIntrudeRequest, GvgTeam, GvgPlayer, GuildFacility, RaidStatsResponse, RankingRow, SampleClass,
                   SampleStruct, SampleComposite>;
TYPED_TEST_SUITE(EveryMessage, Registered);

TYPED_TEST(EveryMessage, ComesBackAsItWasSentAndSurvivesDamagedBytes) {
  TypeParam message;
  Filler().Fill(message);
  const auto& type = FindMessageType(typeid(message));
  const auto bytes = type.serialize(&message);
  // Comparing bytes needs no equality operator on the messages.
  EXPECT_EQ(type.serialize(type.deserialize(bytes).get()), bytes);
  // Bytes after the end of a message are ignored.
  EXPECT_NO_THROW(type.deserialize(bytes + "more"));

  // Each cut, down to no bytes at all, must be noticed as a format error.
  for (size_t length = 0; length < bytes.size(); ++length) {
    EXPECT_THROW(type.deserialize(bytes.substr(0, length)), engine::FormatError) << length;
  }
  // The fixed seed repeats the same damage in each run.
  std::mt19937 random(1);
  for (int i = 0; i < 2000; ++i) {
    auto damaged = bytes;
    for (int hits = 0; hits < 3; ++hits) damaged[random() % damaged.size()] = static_cast<char>(random());
    // Damaged bytes may still form a valid message, so both success and an engine::Error are fine
    // here.
    try {
      type.deserialize(damaged);
    } catch (const engine::Error&) {
    }
  }
}

}  // namespace
}  // namespace realtime
