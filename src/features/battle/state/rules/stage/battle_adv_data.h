// Short story lines during a battle, which only some stages have.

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
  std::string voiceId;  // empty if there is no voice
  std::string word;
  AppearPosType posType;
};

// A group of lines with its trigger.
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
  float executionWaitTime;  // seconds from the start of the wave
  uint32_t masterId;        // the id of the monster or NPC that triggers the group
  float hpRate;
  uint32_t activeSkillId;
  std::vector<BattleAdvDialogueData> battleAdvDialogueDatas;
  int16_t targetId = 0;  // the deck of that character when it is on the field, or 0
};

}  // namespace battle
