#include "world/referee/combo.h"

#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"

namespace world {

constexpr float kComboSeconds = 5;  // that the next blow may take

void Combo::Land() {
  ++count;
  left = kComboSeconds;
  if (const auto reached = master::FirstWith<&pmaster::Combo::combo_count>(static_cast<uint32_t>(count)))
    level = &*reached;
}

void Combo::Advance(float seconds) {
  left -= seconds;
  if (count > 0 && left <= 0) End();
}

int32_t Combo::Level() const { return level ? static_cast<int32_t>(level->lv()) : 0; }

uint32_t Combo::SkillId() const { return level ? level->passive_skill_id_1() : 0; }

double Combo::StatRate(uint32_t targetParam) const {
  double rate = 0;
  if (!level) return rate;
  for (const uint32_t id : {level->passive_skill_id_1(), level->passive_skill_id_2()}) {
    const auto skill = master::Find<pmaster::PassiveSkill>(id);
    if (skill && skill->target_param() == targetParam) rate += skill->op_value();
  }
  return rate;
}

}  // namespace world
