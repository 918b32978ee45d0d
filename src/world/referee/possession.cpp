#include "world/referee/possession.h"

#include <algorithm>

#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"

namespace world {

const pmaster::SkillModule* PowerOf(const std::vector<Spirit>& spirits) {
  if (spirits.size() < messages::PossessionSlotNum) return nullptr;
  uint32_t level = 0;
  for (const auto& spirit : spirits) level += spirit.level;

  auto types = TypesOf(spirits);  // ascending, as in the rows
  std::ranges::sort(types);
  using Row = pmaster::PossessionSkill;
  const Row* best = nullptr;
  for (const auto* row : master::AllWith<&Row::type1, &Row::type2, &Row::type3>(
           static_cast<uint32_t>(types[0]), static_cast<uint32_t>(types[1]), static_cast<uint32_t>(types[2]))) {
    if (row->threshold_lv() <= level && (!best || row->threshold_lv() > best->threshold_lv())) best = row;
  }
  return best ? &*master::FirstWith<&pmaster::SkillModule::id>(best->skill_module_id()) : nullptr;
}

std::vector<messages::PossessionType> TypesOf(const std::vector<Spirit>& spirits) {
  std::vector<messages::PossessionType> types;
  for (const auto& spirit : spirits) types.push_back(spirit.type);
  return types;
}

}  // namespace world
