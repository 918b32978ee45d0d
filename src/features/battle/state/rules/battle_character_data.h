// One member of a deck, with everything that the client shows about it.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "features/battle/state/rules/character_types.h"
#include "features/battle/state/rules/commands/command_data.h"
#include "features/battle/state/rules/status/ailment_status.h"
#include "features/battle/state/rules/status/buff_status.h"
#include "features/battle/state/rules/status/life.h"
#include "features/battle/state/rules/status/possession_status.h"
#include "features/battle/state/rules/weapon_data.h"
#include "realtime/messages/deck_response.h"

namespace battle {

// What stays the same during the battle.
struct CharacterDefinition {
  int16_t id = 0;  // of its deck
  uint8_t deckIndex = 0;
  CharacterTypes types = {};
  std::string characterName = {};
  int level = 0;
  uint32_t jobId = 0;
  std::string jobName = {};
  uint32_t awakeningLevel = 0;
  proto::Gender::Enum avatarGender = proto::Gender::Unknown;
  WeaponData weapon = {};
  std::vector<SkillData> skills = {};  // the normal attack first
  int skillCommandSlotNum = 0;         // usable slots of the command bar
  uint32_t hpSplit = 0;                // sections of the HP gauge
  CharacterSize characterSize = CharacterSize::M;
  float characterScale = 1;
  float targetEffectScale = 1;
  float staggerDamageRate = 0;
};

struct ComboData {
  uint32_t maxComboLevel = 1;
  int comboCount = 0;
  int comboLevel = 0;
};

class BattleCharacterData : public CharacterDefinition {
 public:
  // A negative level or HP is an ArgumentOutOfRange.
  BattleCharacterData(CharacterDefinition definition, int32_t currentHp, int32_t maxHp,
                      const realtime::messages::BreakInfo& breakInfo = {});

  bool IsMonster() const { return types.source == CharacterSource::Monster; }
  bool IsBoss() const { return types.bossType != 0; }
  bool IsRaid() const { return types.isRaid; }
  bool IsVanishCamera() const { return types.vanishCameraType != 0; }
  bool HasBreakGauge() const { return breakPoint.Max() > 0; }

  bool IsDead() const { return hp.IsDisplayEmpty(); }  // on screen
  bool IsInactivityOnServer() const { return hp.IsEmpty() || ailment.IsInactivity(); }
  bool IsIllnessStone() const { return ailment.IsStone() || ailment.IsFrozen(); }
  bool IsIllnessAilment() const { return ailment.IsIllness(); }
  bool IsNotMoveSituation() const { return IsDead() || IsIllnessStone(); }

  std::vector<std::string> GetSkillStateNames() const;  // each once
  // Null when there is none.
  const SkillData* FindSkillData(int skillId) const;
  CommandDataSkill* FindSkillCommand(int skillId);
  CommandDataSkill* FindSkillCommandFromNumber(uint32_t number);  // never the normal attack
  CommandDataSkill* AttackCommand();

  // Whether a disabled command may become ready again.
  bool CanEnable(const CommandDataSkill& command) const;
  bool CanSwitchEnable() const;
  void EnableSkills();  // all for which CanEnable holds
  // Takes over the server's list of sealed slots.
  void SetSealedNumbers(const std::vector<uint32_t>& numbers);

  int form = 0;
  LifeHp hp;
  BreakPoint breakPoint;
  ComboData comboData;

  std::vector<CommandDataSkill> commandDataSkills;  // one for each skill; never resized
  ReserveCommandList reserveCommandList;
  CommandDataSwitch switchCommand;
  rx::ReactiveProperty<bool> isSwitchBlock;

  AilmentStatus ailment;
  BuffStatus buff, debuff;
  AccumBuffStatus accumBuff, accumDebuff;
  PossessionStatus possession;
  rx::ReactiveProperty<int16_t> hateTarget;  // the deck that a boss aims at, or 0
};

using CharacterPtr = std::shared_ptr<BattleCharacterData>;

}  // namespace battle
