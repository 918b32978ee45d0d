/*
 * Builds the title definitions and their categories from the master data and calculates their
 * bonuses. The repository first makes the assignments, then sorts the categories and the rows, and
 * links the titles that have both an assignment and a category. Pointers tie the parts together:
 * categories point to titles, and titles to their assignments and rows. A bonus is calculated on
 * demand.
 */
#include "features/social/titles/rules/player_title_definitions.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/character/stats/rules/efficiency/battle_efficiency.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/condition.pb.h"
#include "proto/enum_battle.pb.h"

namespace social {
namespace {

using engine::DateTime;

// Compares by range, so it relies on the ranking types being consecutive in the enum, with
// ArenaRanking first and LevelRankingTop last. A title whose condition category isn't found is
// judged as type 0.
bool IsRanking(const pmaster::Title& title) {
  using Condition = proto::ConditionTypeID;
  const auto category = master::Find<pmaster::ConditionCategory>(title.condition_category_id());
  const uint32_t type = category ? category->condition_type_id() : 0;
  return type >= Condition::ArenaRanking && type <= Condition::LevelRankingTop;
}

// Rankings count from a certain date; without one they have always counted.
DateTime RankingStart() {
  const auto text = master::MasterUtil::TryGetConstantValue<std::string>("ranking_title_calc_start_date");
  return DateTime::Parse(text.value_or("")).value_or(DateTime());
}

}  // namespace

std::string PlayerTitleBuff::ToText() const {
  std::string text;
  for (const auto& entry : details.Values()) {
    // Left out before the separator is chosen: HP +0 and Attack +60 give "Attack +60", without a
    // leading comma.
    if (entry.ValueDifference() == 0) continue;
    const std::string value = entry.definition->FormatBattleEfficiencyDifferenceValue(entry.ValueDifference());
    text += (text.empty() ? "" : ", ") + entry.definition->name + " " + value;
  }
  return text;
}

// Power differences are simply added, so 120 and 80 give 200; an empty span leaves 0.
PlayerTitleBuff Sum(std::span<const PlayerTitleBuff> buffs) {
  PlayerTitleBuff sum;
  std::vector<character::BattleEfficiencyModificationSnapshot> details;
  for (const PlayerTitleBuff& buff : buffs) {
    details.push_back(buff.details);
    sum.combatPowerDifference += buff.combatPowerDifference;
  }
  sum.details = character::Sum(details);
  return sum;
}

PlayerTitleDefinition::PlayerTitleDefinition(const pmaster::Title& row, const common::AssignmentDefinition& assignment)
    : id(row.id()),
      titleCategory(row.title_category_id()),
      resourceId(row.resource_id()),
      relatedContent(row.target()),
      assignment(&assignment),
      master(&row) {}

const PlayerTitleBuff& PlayerTitleDefinition::Buff() const {
  // Kept for the definition's lifetime, so the returned reference stays valid as long as the
  // definition does.
  if (!buff) {
    const uint32_t skills[] = {master->passive_skill_id_1(), master->passive_skill_id_2(), master->passive_skill_id_3(),
                               master->passive_skill_id_4(), master->passive_skill_id_5()};
    buff = {character::SnapshotOfPassiveSkills(skills), character::ParameterFactory::CreateByTitle(*master).Power()};
  }
  return *buff;
}

PlayerTitleDefinitionRepositoryByMaster::Assignments::Assignments() {
  for (const pmaster::Title* row : master::TitleMaster::FindAll()) {
    const auto opening = [row] { return OpenSince(row->open_date()); };
    const auto working = [row] {
      return IsRanking(*row) ? app::Period::Since(RankingStart()) : app::Period::Unlimited();
    };
    Add({row->id(), row->text_name(), row->condition_category_id(), row->type_value(), opening, working});
  }
}

PlayerTitleDefinitionRepositoryByMaster::PlayerTitleDefinitionRepositoryByMaster() {
  for (const pmaster::TitleCategory* row : master::TitleMaster::FindAllCategories())
    categories.push_back({row->id(), master::MasterUtil::GetText(row->text_name()), {}});
  // Ids rise with the rarity, so the order 3, 2, 1 puts the highest first.
  std::ranges::sort(categories, std::ranges::greater(), &PlayerTitleCategoryDefinition::id);

  std::vector<const pmaster::Title*> rows;
  for (const pmaster::Title* row : master::TitleMaster::FindAll()) rows.push_back(row);
  // Compares the priority first and the id second: (2, 7), (1, 9), (1, 4) become (1, 4), (1, 9),
  // (2, 7).
  std::ranges::sort(rows, {}, [](const auto* row) { return std::pair(row->display_priority(), row->id()); });
  for (const pmaster::Title* row : rows) {
    // The member assignments is declared before the others, so it is already filled here.
    const auto assignment = assignments.Find(row->id());
    const auto category = std::ranges::find(categories, row->title_category_id(), &PlayerTitleCategoryDefinition::id);
    // The deque keeps its elements in place when it grows at the end, which the stored pointers
    // need. A title without an assignment or a category is skipped, and Find doesn't know it.
    if (assignment && category != categories.end()) category->titles.push_back(&titles.emplace_back(*row, *assignment));
  }
}

const PlayerTitleDefinitionRepositoryByMaster& PlayerTitleDefinitionRepositoryByMaster::Instance() {
  return master::MasterRepository::Derived<PlayerTitleDefinitionRepositoryByMaster>();
}

engine::Checked<const PlayerTitleDefinition> PlayerTitleDefinitionRepositoryByMaster::Find(uint32_t titleId) const {
  const auto found = std::ranges::find(titles, titleId, &PlayerTitleDefinition::id);
  return found == titles.end() ? nullptr : &*found;
}

std::string GetCategoryPlayerTitleIconAssetName(uint32_t titleCategory) {
  // Indexed by proto::TitleCategory.
  constexpr const char* kRarities[] = {"", "Normal", "Superior", "Hero", "Legend", "Unique"};
  // Accepts 1 to 5: 2 gives "PlayerTitleIcons-Superior", while 0 and 6 fall through to the
  // warning.
  if (titleCategory > 0 && titleCategory < std::size(kRarities))
    return std::string("PlayerTitleIcons-") + kRarities[titleCategory];
  engine::LogWarning(engine::Format("Unexpected code: {0}", titleCategory));
  return {};
}

}  // namespace social
