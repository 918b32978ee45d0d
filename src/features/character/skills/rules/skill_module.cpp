/*
 * Turns skill data into blocks, by merging equal rows for an active skill, or by converting a
 * finished description for a passive one.
 */
#include "features/character/skills/rules/skill_module.h"

#include <algorithm>

#include "engine/log.h"
#include "features/character/skills/rules/active_skill_description.h"
#include "features/character/skills/rules/passive_skill_description.h"
#include "features/character/skills/rules/skill_text.h"
#include "pmaster/passive_skill.pb.h"

namespace character {

SkillModule::SkillModule(master::Rows<pmaster::SkillModule> rows) : isActive(true) {
  std::vector<SkillBlock> all;
  for (const auto* row : rows) all.push_back(DescribeActiveEffect(*row));
  for (auto block = all.begin(); block != all.end(); ++block) {
    // The search covers only the blocks before this one, so just the first of equal blocks passes.
    // Rows A, B, A give A and B, in that order.
    if (std::find(all.begin(), block, *block) != block) continue;
    blocks.push_back(*block);
    // Counts in the untouched list, since the appended text would make a block differ from its
    // equals.
    if (const auto count = std::ranges::count(all, *block); count > 1)
      blocks.back().detail += "\n" + skill_text::Text("RepeatedText", count);
  }
}

SkillModule::SkillModule(const pmaster::PassiveSkill& skill, const pmaster::EquipmentSpecialEffectEnhanceGroup* special,
                         bool fromJobSkill)
    : blocks(4) {
  // The four empty blocks are replaced only after the whole description succeeded, so a failure
  // leaves all four in place.
  try {
    const auto description = PassiveSkillDescription::Create(skill, special, fromJobSkill);
    blocks = {{description.EffectTitle(), description.effect},
              {description.TargetTitle(), description.target},
              {description.ConditionTitle(), description.condition},
              {description.FrontEquipmentTitle(), description.frontEquipment}};
  } catch (const std::exception&) {
    engine::LogWarning(engine::Format("module parse error ->ID:{0}", skill.id()));
    engine::LogException(std::current_exception());
  }
}

}  // namespace character
