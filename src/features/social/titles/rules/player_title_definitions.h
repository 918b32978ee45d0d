// The titles that players can earn and show beside their names. Each adds a small bonus to all jobs, even if it isn't
// shown.

#pragma once

#include <deque>

#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"
#include "features/common/rewards/rules/assignment_definitions.h"

namespace pmaster {
class Title;
}

namespace social {

struct PlayerTitleBuff {
  // Such as "HP +400, Attack +60"; empty without a bonus.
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
  const PlayerTitleBuff& Buff() const;  // calculated at the first use

  uint32_t id, titleCategory, resourceId;
  std::string relatedContent;  // a link to the screen where the title is earned; may be empty
  const common::AssignmentDefinition* assignment;

 private:
  const pmaster::Title* master;
  mutable std::optional<PlayerTitleBuff> buff;
};

struct PlayerTitleCategoryDefinition {
  uint32_t id;  // a proto::TitleCategory::Enum
  std::string name;
  std::vector<const PlayerTitleDefinition*> titles;  // sorted by display priority, then by id
};

class PlayerTitleDefinitionRepositoryByMaster {
 public:
  PlayerTitleDefinitionRepositoryByMaster();
  static const PlayerTitleDefinitionRepositoryByMaster& Instance();  // uses the current master data

  // Sorted by rarity, the highest first.
  const std::vector<PlayerTitleCategoryDefinition>& GetCategories() const { return categories; }
  // Null if the title doesn't exist, such as 0, or has no category.
  engine::Checked<const PlayerTitleDefinition> Find(uint32_t titleId) const;

 private:
  struct Assignments : common::AssignmentDefinitionRepositoryBase {
    Assignments();
  };

  Assignments assignments;
  std::deque<PlayerTitleDefinition> titles;
  std::vector<PlayerTitleCategoryDefinition> categories;
};

// The name of the icon for a category's rarity, in the common resources. For an unknown category it logs a warning and
// returns an empty text.
std::string GetCategoryPlayerTitleIconAssetName(uint32_t titleCategory);

}  // namespace social
