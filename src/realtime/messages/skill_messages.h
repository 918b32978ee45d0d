// The results of skill, potion and switch commands. `id` and `index` name the acting character by its deck and its
// index there. Times are in seconds, and members are in wire order.

#pragma once

#include <cstdint>
#include <vector>

#include "realtime/messages/enumerations.h"

namespace realtime::messages {

// The server's answer to the player's own skill or switch command.
struct SkillInputResponse {
  uint8_t index = 0;
  int32_t skillId = 0;
  SkillInputResult result{};
  static constexpr const char* Text = "[SkillInputResponse]Index:{0}, SkillId:{1}, Result:{2}";
};

// A character begins to cast a skill, or to move to its target.
struct SkillActivateResponse {
  int16_t id = 0;
  uint8_t index = 0;
  int16_t targetId = 0;
  int32_t skillId = 0;
  float castTime = 0;
  static constexpr const char* Text =
      "[SkillActivateResponse]Id:{0}, Index:{1}, TargetId:{2}, SkillId:{3}, CastTime:{4}";
};

// An effect on one target.
struct HitEffect {
  int16_t targetId = 0;
  uint8_t targetIndex = 0;
  OperationType type{};
  HitRating rating{};
  int8_t attrEffect = 0;
  int32_t special = 0;        // the slot of a possession
  int32_t relativeValue = 0;  // the amount, or the value that belongs to the operation
  float interval = 0;         // delay before the effect

  static HitEffect CreateHeal(int16_t targetId, uint8_t targetIndex, OperationType type, HitRating rating,
                              int32_t relativeValue, float interval) {
    return {targetId, targetIndex, type, rating, 0, 0, relativeValue, interval};
  }
  static HitEffect CreateOther(int16_t targetId, uint8_t targetIndex, OperationType type, int32_t relativeValue,
                               float interval) {
    return {targetId, targetIndex, type, HitRating::Normal, 0, 0, relativeValue, interval};
  }
  static constexpr const char* Text =
      "[HitEffect]TargetId:{0}, TargetIndex:{1} Type:{2}, Rating:{3}, AttrEffect:{4}, Special:{5}, "
      "RelativeValue:{6}, Interval:{7}";
};

// The effects that a skill applies at the same time.
struct SkillUnit {
  std::vector<HitEffect> hitEffects;
  static constexpr const char* Text = "[SkillUnit]{0:\n#}";
};

struct SkillInvokeResponse {
  int16_t id = 0;
  uint8_t index = 0;
  int32_t skillId = 0;
  std::vector<SkillUnit> skillUnits;
  static constexpr const char* Text = "[CommandResultResponse]Id:{0}, Index:{1}, SkillId:{2}, {3:\n#}";
};

struct SkillCoolResponse {
  int16_t id = 0;
  uint8_t index = 0;
  int32_t skillId = 0;
  float coolTime = 0;  // remaining time
  float initialCoolTime = 0;
  static constexpr const char* Text =
      "[SkillCoolResponse]Id:{0}, Index:{1}, SkillId:{2}, CoolTime:{3}, InitialCoolTime:{4}";
};

struct SkillSealResponse {
  int16_t id = 0;
  uint8_t index = 0;
  std::vector<uint32_t> skillNumbers;  // all currently sealed skills
  int32_t abortSkillId = 0;            // the skill that the seal interrupted; 0 for none
  float coolTime = 0;                  // of the interrupted skill
  static constexpr const char* Text =
      "[SkillSealResponse]Id:{0}, Index:{1}, SkillNumbers:{2}, AbortSkillId:{3}, CoolTime:{4}";
};

struct SkillCancelResponse {
  int16_t id = 0;
  uint8_t index = 0;
  int32_t skillId = 0;
  static constexpr const char* Text = "[SkillCancelResponse]Id:{0}, Index:{1}, SkillId:{2}";
};

struct PotionInvokeResponse {
  int16_t id = 0;
  uint32_t itemId = 0;
  float coolTime = 0;
  std::vector<HitEffect> hitEffects;
  static constexpr const char* Text = "[PotionInvokeResponse]Id:{0}, ItemId:{1}, CoolTime:{2}";
};

// The client sends this to itself, by way of the server.
struct PotionSettingInput {
  PotionSettingType type{};
  uint8_t value = 0;  // a PotionSettingAutoValue or a rank
  static constexpr const char* Text = "PotionSettingInput: Type:{0}, Value:{1}";
};

struct SwitchResponse {
  int16_t id = 0;
  uint8_t index = 0;              // of the character switched in
  std::vector<int32_t> ailments;  // passed on to that character
  static constexpr const char* Text = "[SwitchResponse]ID:{0} Index:{1}, Ailments:{2:\n#}";
};

struct PassiveInvokeResponse {
  int16_t id = 0;
  uint8_t index = 0;
  uint32_t passiveSkillId = 0;
  uint32_t equipmentId = 0;
  static constexpr const char* Text = "[PassiveInvokeResponse]Id:{0} Index:{1} PassiveSkillId:{2}, EquipmentId:{3}";
};

struct PossessionReleaseResponse {
  int16_t id = 0;
  uint8_t index = 0;
  SkillUnit skillUnit;
  std::vector<PossessionType> possessions;
  static constexpr const char* Text = "[PossessionReleaseResponse] Id:{0}, Index:{1}, SkillUnit:{2}, Possessions:{3}";
};

}  // namespace realtime::messages
