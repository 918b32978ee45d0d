#include "features/guild/weekly_missions/rules/weekly_mission_definitions.h"

#include <algorithm>
#include <map>

#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/guild.pb.h"

namespace guild {
namespace {

using master::MasterRepository;

std::string IconOf(uint32_t missionId) {
  constexpr const char* kIcons[] = {"", "Subjugation", "Acquisition", "Donation", "DailyQuest"};
  const auto row = master::FirstWith<&pmaster::GuildWeeklyMissionGroup::id>(missionId);
  const uint32_t icon = row ? row->resource_id() : 0;
  if (icon > 0 && icon < std::size(kIcons)) return std::string("Guild_Achivement_") + kIcons[icon];
  engine::LogWarning(engine::Format("Unexpected resource-id: {0}", icon));
  return {};
}

common::RewardGroupDefinition RewardsOf(uint32_t groupId) {
  if (groupId == 0) return {};
  const auto group = common::RewardRepositoryByMaster::FindGroupById(groupId);
  return group ? *group : common::RewardGroupDefinition();
}

}  // namespace

GuildWeeklyMissionDefinitionRepositoryByMaster::Assignments::Assignments() {
  for (const auto* row : MasterRepository::Data().GetOrEmpty<pmaster::GuildWeeklyMission>())
    Add({row->id(), row->text_name(), row->condition_category_id(), row->type_value(), app::Period::Unlimited,
         app::Period::Unlimited});
}

GuildWeeklyMissionDefinitionRepositoryByMaster::GuildWeeklyMissionDefinitionRepositoryByMaster() {
  std::map<uint32_t, GuildWeeklyMissionDefinition> missions;
  for (const auto* row : MasterRepository::Data().GetOrEmpty<pmaster::GuildWeeklyMission>()) {
    const auto assignment = assignments.Find(row->id());
    if (!assignment) continue;
    if (assignment->condition.direction != common::ProgressDirection::Upward) {
      engine::LogError(engine::Format("Condition must be upward. (weekly mission level: {0})", row->id()));
      continue;
    }
    missions[row->group_id()].levels.push_back({row->id(), row->lv(), assignment,
                                                RewardsOf(row->reward_group_id_personal()),
                                                RewardsOf(row->reward_group_id_guild())});
  }
  for (auto& [id, mission] : missions) {
    mission.id = id;
    mission.icon = IconOf(id);
    std::ranges::stable_sort(mission.levels, {}, &GuildWeeklyMissionLevelDefinition::index);
    items.push_back(std::move(mission));
  }
}

const GuildWeeklyMissionDefinitionRepositoryByMaster& GuildWeeklyMissionDefinitionRepositoryByMaster::Instance() {
  return MasterRepository::Derived<GuildWeeklyMissionDefinitionRepositoryByMaster>();
}

engine::Checked<const GuildWeeklyMissionDefinition> GuildWeeklyMissionDefinitionRepositoryByMaster::Find(
    uint32_t id) const {
  const auto found = std::ranges::find(items, id, &GuildWeeklyMissionDefinition::id);
  return found == items.end() ? nullptr : &*found;
}

}  // namespace guild
