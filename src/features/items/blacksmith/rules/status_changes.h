// The stats that an operation changed, as result screens list them.

#pragma once

#include <string>
#include <vector>

#include "features/character/stats/rules/parameter.h"

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

struct StatusChange {
  std::string name;
  double before = 0, after = 0;
  bool isPercent = false;
  character::Parameter kind = character::Parameter::None;  // for its icon

  // Both judge by what is shown: whole numbers, or hundredths of a percent.
  bool IsChanged() const;
  bool HasRisen() const { return IsChanged() && after > before; }
  std::string ValueToString(double value) const;  // "12,345" or "12.50%"
};

// Basic stats, then special ones, then what the options grant.
std::vector<StatusChange> StatusChanges(const puser::Equipment& before, const puser::Equipment& after);
// All that a piece has, as changes from nothing.
std::vector<StatusChange> StatusValues(const puser::Equipment& piece);

}  // namespace items
