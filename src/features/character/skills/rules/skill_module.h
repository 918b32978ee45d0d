// The description of one skill as a short list of titled blocks of rich text.

#pragma once

#include <string>
#include <vector>

#include "master/master_data.h"

namespace pmaster {
class EquipmentSpecialEffectEnhanceGroup;
class PassiveSkill;
class SkillModule;
}  // namespace pmaster

namespace character {

struct SkillBlock {
  bool operator==(const SkillBlock&) const = default;

  std::string title;
  std::string detail;
};

// Never fails: what can't be described is logged and left empty.
class SkillModule {
 public:
  // An active skill: a block for each row. Rows that read the same are merged and counted.
  explicit SkillModule(master::Rows<pmaster::SkillModule> rows);
  // A passive skill: always four blocks, for effect, target, condition and front equipment.
  explicit SkillModule(const pmaster::PassiveSkill& skill,
                       const pmaster::EquipmentSpecialEffectEnhanceGroup* special = nullptr, bool fromJobSkill = false);
  // A notice in place of a description.
  explicit SkillModule(SkillBlock notice) : blocks{std::move(notice)} {}

  bool IsActive() const { return isActive; }
  size_t DataCount() const { return blocks.size(); }
  const std::vector<SkillBlock>& Blocks() const { return blocks; }

 private:
  std::vector<SkillBlock> blocks;
  bool isActive = false;
};

}  // namespace character
