// The titles that players can earn: honours beside their names. Each grants a little to every job, worn or not.

#pragma once

#include <deque>

#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"
#include "features/common/rewards/rules/assignment_definitions.h"

namespace pmaster {
class Title;
}

namespace social {

struct PlayerTitleBuff {
  // "HP +400, Attack +60"; empty if it grants nothing.
  std::string ToText() const;

  character::BattleEfficiencyModificationSnapshot details;
  int64_t combatPowerDifference = 0;
};
PlayerTitleBuff Sum(std::span<const PlayerTitleBuff> buffs);

class PlayerTitleDefinition {
 public:
  PlayerTitleDefinition(const pmaster::Title& master, const common::AssignmentDefinition& assignment);

  const std::string& Name() const { return assignment->name; }
  const std::string& Description() const { return assignment->condition.text; }
  const PlayerTitleBuff& Buff() const;  // worked out on first use

  uint32_t id, titleCategory, resourceId;
  std::string relatedContent;  // a link to where it is earned; may be empty
  const common::AssignmentDefinition* assignment;

 private:
  const pmaster::Title* master;
  mutable std::optional<PlayerTitleBuff> buff;
};

struct PlayerTitleCategoryDefinition {
  uint32_t id;  // a proto::TitleCategory::Enum
  std::string name;
  std::vector<const PlayerTitleDefinition*> titles;  // by display priority, then by id
};

class PlayerTitleDefinitionRepositoryByMaster {
 public:
  PlayerTitleDefinitionRepositoryByMaster();
  static const PlayerTitleDefinitionRepositoryByMaster& Instance();  // for the current master data

  // The highest first.
  const std::vector<PlayerTitleCategoryDefinition>& GetCategories() const { return categories; }
  // Null for a title that doesn't exist, such as 0, or that has no category.
  engine::Checked<const PlayerTitleDefinition> Find(uint32_t titleId) const;

 private:
  struct Assignments : common::AssignmentDefinitionRepositoryBase {
    Assignments();
  };

  Assignments assignments;
  std::deque<PlayerTitleDefinition> titles;
  std::vector<PlayerTitleCategoryDefinition> categories;
};

// The common resources' icon of a category's rarity. Empty, and a warning in the log, for an unknown category.
std::string GetCategoryPlayerTitleIconAssetName(uint32_t titleCategory);

}  // namespace social
