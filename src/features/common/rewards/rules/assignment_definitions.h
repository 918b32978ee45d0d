// Assignment definitions from a master table. Tables have thousands of rows, so texts and periods are built on first
// use. A feature derives a repository that adds its rows, and keeps it with MasterRepository::Derived.

#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/checked.h"
#include "engine/collections/ordered_map.h"
#include "features/common/rewards/rules/assignment.h"

namespace pmaster {
class ConditionCategory;
}  // namespace pmaster

namespace common {

class AssignmentDefinitionRepositoryBase {
 public:
  engine::Checked<const AssignmentDefinition> Find(uint32_t id) const;  // null when no row has the id
  std::vector<const AssignmentDefinition*> GetAll() const;

 protected:
  struct Source {
    uint32_t id;
    uint32_t nameId;  // a text id
    uint32_t conditionCategoryId;
    uint32_t typeValue;  // the value to reach
    std::function<app::Period()> openingPeriod, workingPeriod;
  };

  // The period from that date on: always without a date, never if it can't be read.
  static app::Period OpenSince(const std::string& date);
  // A row whose condition category is missing is left out, with a warning.
  void Add(Source source);

 private:
  struct Entry {
    Source source;
    const pmaster::ConditionCategory* category;
    mutable std::optional<AssignmentDefinition> built;

    const AssignmentDefinition& Definition() const;
  };

  engine::OrderedMap<uint32_t, Entry> entries;
};

class AssignmentDefinitionRepositoryForAchievements : public AssignmentDefinitionRepositoryBase {
 public:
  AssignmentDefinitionRepositoryForAchievements();

  static const AssignmentDefinitionRepositoryForAchievements& Instance();  // for the current master data
};

}  // namespace common
