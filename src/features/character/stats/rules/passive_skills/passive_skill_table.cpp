/*
 * Counts passive skills by id in a sorted vector. The ways of filling a table all end in Add,
 * which drops id 0 and merges repeated ids, so a table holds an id at most once.
 */
#include "features/character/stats/rules/passive_skills/passive_skill_table.h"

#include <algorithm>

#include "engine/errors.h"

namespace character {

void PassiveSkillTable::Add(uint32_t id, uint32_t count) {
  if (id == 0) return;
  // The lower bound is either the match or the place that keeps the order: with ids 3 and 7,
  // adding 5 inserts before 7, and adding 7 raises its count.
  const auto place = std::ranges::lower_bound(entries, id, {}, &value_type::first);
  if (place != entries.end() && place->first == id)
    place->second += count;
  else
    entries.emplace(place, id, count);
}

void PassiveSkillTable::AddEach(std::initializer_list<uint32_t> ids, uint32_t count) {
  for (const uint32_t id : ids) Add(id, count);
}

PassiveSkillTable& PassiveSkillTable::operator+=(const PassiveSkillTable& other) {
  for (const auto& [id, count] : other) Add(id, count);
  return *this;
}

PassiveSkillTable CountPassiveSkills(std::initializer_list<uint32_t> ids) {
  return SimplePassiveSkill::CreateTable(std::span(ids));
}

PassiveSkillTable SimplePassiveSkill::CreateTable(uint32_t id) {
  // A single id must be real, whereas the overload for several ids skips zeros.
  if (id == 0) throw engine::ArgumentError("id is 0.", "id");
  return CountPassiveSkills({id});
}

PassiveSkillTable SimplePassiveSkill::CreateTable(std::span<const uint32_t> ids) {
  PassiveSkillTable table;
  for (const uint32_t id : ids) table.Add(id);
  return table;
}

}  // namespace character
