/*
 * Checks, character for character, the text that ToString gives for messages held in a Message.
 * Labels and separators differ between messages, so the expected texts are written out in full.
 */
#include "realtime/events/message_text.h"

#include <gtest/gtest.h>

#include "realtime/events/content.h"
#include "realtime/messages/battle_enter_response.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/sample_messages.h"
#include "realtime/messages/skill_messages.h"

namespace realtime {

using namespace messages;

TEST(MessageText, FormatsArraysAndNestedMessages) {
  const SkillUnit unit{{{3, 1, OperationType::DamageHp, HitRating::Critical, -1, 0, 500, 0.5}}};
  // The label may differ from the type: SkillInvokeResponse prints CommandResultResponse.
  // BoxColors puts a comma after each element, SkillNumbers only between elements. Enums appear by
  // name and booleans as False. The [i] before HpRate is literal text and not an index, and
  // BattleEnterResponse prints its name alone.
  const struct {
    Message message;
    std::string text;
  } cases[] = {
      {SkillInvokeResponse{1, 0, 201, {unit}},
       "[CommandResultResponse]Id:1, Index:0, SkillId:201, \n[SkillUnit]\n[HitEffect]TargetId:3, TargetIndex:1 "
       "Type:DamageHp, Rating:Critical, AttrEffect:-1, Special:0, RelativeValue:500, Interval:0.5"},
      {SkillSealResponse{1, 0, {4, 5}},
       "[SkillSealResponse]Id:1, Index:0, SkillNumbers:4,5, AbortSkillId:0, CoolTime:0"},
      {DropRewardResponse{7, {0, 2}}, "[DropReward]CharacterId:7, BoxColors:0,2,"},
      {DropRewardResponse{7, {}}, "[DropReward]CharacterId:7, BoxColors:"},
      {SampleComposite{{5, "five"}, {}, {{1, 2, 3}, {}}},
       "SampleClass: IntValue:5, StrValue:five\n\nSampleStruct: X:1, Y:2, Z:3,SampleStruct: X:0, Y:0, Z:0"},
      {GvgIntrudeRequest{{}, {42, {0.5}, {1}}},
       "[GvgIntrudeRequest]Team:[GvgTeam]TeamNr:0 IsFortressDestroyed:False WithinVisibilityBuilding:False "
       "ShrineOccupancy:0 GuildId:0 GuildLevel:0 Player:[GvgPlayer]PlayerId:42  [i]HpRate:0.5, MpRate:1\n"},
      {BattleEnterResponse{}, "BattleEnterResponse"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.message.ToString(), c.text);
}

}  // namespace realtime
