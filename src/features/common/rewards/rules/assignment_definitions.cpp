/*
 * Turns master rows into assignment definitions in two stages. A derived constructor passes light
 * Source records to Add, and Entry::Definition composes the full definition when Find or GetAll
 * first reaches the entry. Find thus builds at most one definition, while GetAll builds every one
 * that isn't built yet. The pointers they return lead to values held in the entries, so they
 * belong to the repository.
 */
#include "features/common/rewards/rules/assignment_definitions.h"

#include "app/clock/app_date_time.h"
#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/condition.pb.h"

namespace common {

engine::Checked<const AssignmentDefinition> AssignmentDefinitionRepositoryBase::Find(uint32_t id) const {
  const auto* entry = entries.Find(id);
  return entry ? &entry->Definition() : nullptr;
}

std::vector<const AssignmentDefinition*> AssignmentDefinitionRepositoryBase::GetAll() const {
  std::vector<const AssignmentDefinition*> all;
  for (const auto& [id, entry] : entries) all.push_back(&entry.Definition());
  return all;
}

void AssignmentDefinitionRepositoryBase::Add(Source source) {
  const auto category = master::MasterCache::GetConditionCategory(source.conditionCategoryId);
  if (!category)
    return engine::LogWarning(engine::Format("Condition-category-id `{0}` is not found.", source.conditionCategoryId));
  // The id is copied out first because the next line moves source, and the order in which
  // arguments are evaluated is not fixed.
  const uint32_t id = source.id;
  entries.Set(id, {std::move(source), category, std::nullopt});
}

const AssignmentDefinition& AssignmentDefinitionRepositoryBase::Entry::Definition() const {
  // The mutable cache lets the const lookups fill it. Texts are therefore resolved once per entry
  // and stay as they were at that moment.
  if (built) return *built;
  const AssignmentProgressKey key{category->condition_type_id(), category->condition_group_id()};
  const auto& textTemplate = master::MasterUtil::GetText(category->text_description());
  built = AssignmentDefinition{
      .id = source.id,
      .name = master::MasterUtil::GetText(source.nameId),
      .openingPeriod = source.openingPeriod(),
      .workingPeriod = source.workingPeriod(),
      .condition = {.progressKey = key,
                    .direction = key.IsRanking() ? ProgressDirection::Downward : ProgressDirection::Upward,
                    .border = source.typeValue,
                    .text = engine::Format(textTemplate, app::ToCommaString(source.typeValue))}};
  return *built;
}

AssignmentDefinitionRepositoryForAchievements::AssignmentDefinitionRepositoryForAchievements() {
  for (const auto* row : master::MasterCache::GetAchievements()) {
    // Both periods share this function, which parses the date only when it is called. It holds a
    // pointer to the row, not a copy, so the row has to outlive the entry.
    const auto period = [row] {
      if (row->open_date().empty()) return app::Period::Unlimited();
      return app::Period::Since(app::AppDateTime::ParseDateTime(row->open_date()));
    };
    Add({row->id(), row->text_name(), row->condition_category_id(), row->type_value(), period, period});
  }
}

const AssignmentDefinitionRepositoryForAchievements& AssignmentDefinitionRepositoryForAchievements::Instance() {
  return master::MasterRepository::Derived<AssignmentDefinitionRepositoryForAchievements>();
}

}  // namespace common
