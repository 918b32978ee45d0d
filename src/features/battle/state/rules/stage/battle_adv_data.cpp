/*
 * Builds the story lines of a battle from rows of the master data. A group copies its trigger
 * values and then looks up its scenario rows by the group's id, and each row found becomes one
 * dialogue with the player's name filled into its text.
 */
#include "features/battle/state/rules/stage/battle_adv_data.h"

#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

// The search goes on behind the inserted name, so a name that contains the mark itself can't cause
// an endless loop. With the name "Bo", "Hi <nickname>!" is replaced at 3, searched again from 5
// and becomes "Hi Bo!".
std::string WithNickname(std::string text, std::string_view name) {
  constexpr std::string_view mark = "<nickname>";
  for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + name.size())) {
    text.replace(at, mark.size(), name);
  }
  return text;
}

}  // namespace

// A voice id of "0" in the row means no voice and is stored as an empty string.
BattleAdvDialogueData::BattleAdvDialogueData(const pmaster::PopupScenario& scenario, std::string_view playerName)
    : pictureId(scenario.character_id()),
      voiceId(scenario.voice_id() == "0" ? "" : scenario.voice_id()),
      word(WithNickname(master::MasterUtil::GetText(scenario.text_word()), playerName)),
      posType(schema::Known<AppearPosType>(scenario.appear_position())) {}

BattleAdvData::BattleAdvData(const pmaster::PopupScenarioGroup& group, std::string_view playerName)
    : stageSequenceId(group.stage_sequence_id()),
      execitetype(schema::Known<ExecutionType>(group.start_type())),
      executionWaitTime(group.elapsed_time()),
      masterId(group.monster_id()),
      hpRate(group.monster_hp_rate()),
      activeSkillId(group.monster_active_skill()) {
  for (const auto* scenario : master::PopupScenarioMaster::FindPopupScenarioGroupIds(group.id())) {
    battleAdvDialogueDatas.emplace_back(*scenario, playerName);
  }
}

}  // namespace battle
