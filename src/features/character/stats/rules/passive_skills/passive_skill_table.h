// Which passive skills a source grants, and how often. A count of n acts like n copies of the skill.

#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <utility>
#include <vector>

namespace character {

class PassiveSkillTable {
 public:
  using value_type = std::pair<uint32_t, uint32_t>;  // skill id, count
  using const_iterator = std::vector<value_type>::const_iterator;

  // The id 0 is an empty field in master data and grants nothing.
  void Add(uint32_t id, uint32_t count = 1);
  void AddEach(std::initializer_list<uint32_t> ids, uint32_t count = 1);
  PassiveSkillTable& operator+=(const PassiveSkillTable& other);

  bool empty() const { return entries.empty(); }
  size_t size() const { return entries.size(); }
  const_iterator begin() const { return entries.begin(); }
  const_iterator end() const { return entries.end(); }

 private:
  std::vector<value_type> entries;  // sorted by id, so that sums don't depend on the order of the sources
};

// The table of the id fields of one master row.
PassiveSkillTable CountPassiveSkills(std::initializer_list<uint32_t> ids);

struct SimplePassiveSkill {
  // Throws ArgumentError for 0.
  static PassiveSkillTable CreateTable(uint32_t id);
  static PassiveSkillTable CreateTable(std::span<const uint32_t> ids);
};

}  // namespace character
