// The short story lines that some stages show during the fight.

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace pmaster {
class PopupScenario;
class PopupScenarioGroup;
}  // namespace pmaster

namespace battle {

struct BattleAdvDialogueData {
  enum class AppearPosType { Left = 1, Right = 2 };

  BattleAdvDialogueData(const pmaster::PopupScenario& scenario, std::string_view playerName);

  uint32_t pictureId;
  std::string voiceId;  // empty: no voice
  std::string word;
  AppearPosType posType;
};

// A group of lines and when it plays.
struct BattleAdvData {
  enum class ExecutionType {
    WaveStart = 1,
    BattleStart,
    BattleEnd,
    BossEntry,
    TargetEnemyHP,
    TargetEnemySkillCast,
    TargetEnemySkill,
    TargetNpcHP,
    TriggerRequest,
  };

  BattleAdvData(const pmaster::PopupScenarioGroup& group, std::string_view playerName);

  uint32_t stageSequenceId;
  ExecutionType execitetype;
  float executionWaitTime;  // seconds into the wave
  uint32_t masterId;        // of the monster or NPC that triggers it
  float hpRate;
  uint32_t activeSkillId;
  std::vector<BattleAdvDialogueData> battleAdvDialogueDatas;
  int16_t targetId = 0;  // that character's deck, once it is on the field
};

}  // namespace battle
