// Events that a character reports to its views.

#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/rx/subject.h"
#include "features/battle/state/rules/skill_data.h"

namespace battle {

enum class BoxColor : uint8_t { Bronze = 1, Silver, Gold, Rainbow };

// A number or word that appears over a character when it is hit or healed.
struct DamageLabel {
  enum class Type { DamageHp, DamageHpResist, DamageHpWeak, DamageMp, HealHp, HealMp, Miss, Resist, DamageMiss };

  Type type = Type::DamageHp;
  bool isCritical = false;
  int value = 0;
  int bonus = 0;  // negative for a resisted hit, positive for a hit on a weakness
  bool isEmphasize = false;

  bool operator==(const DamageLabel&) const = default;
};

struct PassiveSkillNotice {
  uint32_t passiveId = 0;
  uint32_t equipmentId = 0;
};

struct CharacterEvents {
  rx::Subject<DamageLabel> damageLabel;                             // of the active character
  rx::Subject<std::pair<uint8_t, DamageLabel>> reserveDamageLabel;  // of a waiting character, with its deck index
  rx::Subject<std::string> statusMessage, passiveSkillMessage, balloonMessage;
  rx::Subject<PassiveSkillNotice> passiveSkillNotification;
  rx::Subject<int> fateCount;
  rx::Subject<rx::Unit> bossTarget;
  rx::Subject<int> skillSuccess;  // with the id of the skill
  rx::Subject<CastSkill> skillCastStart;
  rx::Subject<rx::Unit> skillCastExit;
  rx::Subject<std::vector<BoxColor>> dropItems;  // emits when an enemy dies
  rx::Subject<bool> isWinnerCameraZoom;
  rx::Subject<rx::Unit> touched;  // the player has tapped the model or its status view
};

}  // namespace battle
