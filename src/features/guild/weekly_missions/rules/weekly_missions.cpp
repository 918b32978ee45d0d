#include "features/guild/weekly_missions/rules/weekly_missions.h"

#include <algorithm>

#include "app/clock/game_day.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"

namespace guild {

using engine::DateTime;

const GuildWeeklyMissionLevelDefinition& GuildWeeklyMission::CurrentLevel() const {
  const auto& levels = definition->levels;
  const auto next = std::ranges::find_if(levels, [this](const auto& level) { return level.index > paidLevel; });
  return next == levels.end() ? levels.back() : *next;
}

bool GuildWeeklyMission::CanBeRewarded(DateTime now) const {
  return period.Contains(now) && !IsRewarded() && progress >= CurrentLevel().Requirement();
}

std::vector<uint32_t> GuildWeeklyMission::LevelsToReward(DateTime now, bool isGetAll) const {
  if (!CanBeRewarded(now)) return {};
  if (!isGetAll) return {CurrentLevel().id};
  std::vector<uint32_t> ids;
  for (const auto& level : definition->levels)
    if (level.index > paidLevel && progress >= level.Requirement()) ids.push_back(level.id);
  return ids;
}

GuildWeeklyMissions::GuildWeeklyMissions(const proto::GuildDetail& detail) {
  Update(detail.weeklymissionlist(), detail.weeklymissionreward(), detail.guild().id());
}

void GuildWeeklyMissions::Update(const proto::GuildWeeklyMissionResult& result, uint64_t guildId) {
  Update(result.list(), result.reward(), guildId);
}

void GuildWeeklyMissions::Update(const google::protobuf::RepeatedPtrField<proto::GuildWeeklyMission>& states,
                                 const puser::GuildWeeklyMissionRewardList& rewards, uint64_t guildId) {
  if (guildId == 0) return;
  const auto& definitions = GuildWeeklyMissionDefinitionRepositoryByMaster::Instance();
  for (const auto& state : states) {
    const auto definition = definitions.Find(state.mission_group_id());
    if (!definition) {
      engine::LogWarning(engine::Format("Mission `{0}` is not found.", state.mission_group_id()));
      continue;
    }
    const DateTime start = app::Appday(state.day_monday());
    const auto period = app::Period::ByPoints(start, start.AddDays(7));
    const auto known = std::ranges::find_if(missions, [&](const auto& mission) {
      return mission.definition->id == definition->id && mission.period == period;
    });
    auto& mission = known == missions.end() ? missions.emplace_back(&*definition, period) : *known;
    mission.progress = state.progress();
  }

  for (const auto& reward : rewards.list()) {
    if (reward.guild_id() != guildId) continue;
    for (auto& mission : missions) {
      const auto& levels = mission.definition->levels;
      const auto level = std::ranges::find(levels, reward.mission_id(), &GuildWeeklyMissionLevelDefinition::id);
      if (level != levels.end() && mission.period.StartingPoint() == app::Appday(reward.day_monday()))
        mission.paidLevel = std::max(mission.paidLevel, level->index);
    }
  }
}

bool GuildWeeklyMissions::CanBeRewarded(DateTime now) const {
  return std::ranges::any_of(missions, [now](const auto& mission) { return mission.CanBeRewarded(now); });
}

std::optional<DateTime> GuildWeeklyMissions::ResetAt() const {
  if (missions.empty()) return std::nullopt;
  return std::ranges::min(missions, {}, [](const auto& mission) { return *mission.period.EndPoint(); })
      .period.EndPoint();
}

}  // namespace guild
