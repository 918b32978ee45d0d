// What a character reports to the views that show it.

#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/rx/subject.h"
#include "features/battle/state/rules/skill_data.h"

namespace battle {

enum class BoxColor : uint8_t { Bronze = 1, Silver, Gold, Rainbow };

// A number or word over a character that was hit or healed.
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
  rx::Subject<DamageLabel> damageLabel;                             // of the character on the field
  rx::Subject<std::pair<uint8_t, DamageLabel>> reserveDamageLabel;  // of a waiting one, by its deck index
  rx::Subject<std::string> statusMessage, passiveSkillMessage, balloonMessage;
  rx::Subject<PassiveSkillNotice> passiveSkillNotification;
  rx::Subject<int> fateCount;
  rx::Subject<rx::Unit> bossTarget;
  rx::Subject<int> skillSuccess;  // the skill's id
  rx::Subject<CastSkill> skillCastStart;
  rx::Subject<rx::Unit> skillCastExit;
  rx::Subject<std::vector<BoxColor>> dropItems;  // when an enemy dies
  rx::Subject<bool> isWinnerCameraZoom;
  rx::Subject<rx::Unit> touched;  // its model or its status view
};

}  // namespace battle
