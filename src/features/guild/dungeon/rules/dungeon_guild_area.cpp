#include "features/guild/dungeon/rules/dungeon_guild_area.h"

#include <algorithm>

#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/guild/dungeon/rules/dungeon_guild_stage.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/stage.pb.h"

namespace guild {

using dungeons::AreaAccess;
using dungeons::StagePtr;

namespace {

BossGroupPtr EndingFirst(const std::vector<BossGroupPtr>& groups) {
  BossGroupPtr first;
  for (const auto& group : groups) {
    if (group->GetBossGroupStatus() != DungeonGuildBossGroupStatus::Challenging) continue;
    if (!first || group->Timer().RemainTime() < first->Timer().RemainTime()) first = group;
  }
  return first;
}

AreaAccess WithRaidTimer(AreaAccess access, const std::vector<BossGroupPtr>& groups) {
  const auto running = EndingFirst(groups);
  access.timer = running ? running->Timer() : dungeons::DungeonTimer();
  return access;
}

// Creates the areas. Their stages don't check the player's progress or party, as a dungeon's lock and raid decide
// whether it can be started.
class DungeonGuildFinder : public dungeons::DungeonBaseFinder {
 public:
  DungeonGuildFinder(uint32_t contentsId, const proto::GuildDungeonTop& top)
      : DungeonBaseFinder(dungeons::DungeonType::Guild, contentsId), top(top) {}

 private:
  dungeons::AreaPtr CreateDungeonArea(const pmaster::Area& area) const override {
    const AreaAccess access(area, LockOf(area));
    auto stages = CreateDungeonStages(area, access);
    auto groups = CreateGuildBossGroupList(area, stages, access);
    return std::make_shared<DungeonGuildArea>(area, std::move(stages), access, std::move(groups));
  }

  StagePtr CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const override {
    const dungeons::StartConditions conditions{
        .rights = std::make_shared<dungeons::DungeonChallengeRights>(stored, contentsMaster, stage),
        .isActiveByParty = [] { return true; },
        .playableTimer = access.timer,
        .limitWeekday = access.limitWeekday,
        .eventArea = access.event};
    return std::make_shared<DungeonGuildStage>(
        stage, dungeons::DungeonStage::Parts{
                   .battleStartCheck = std::make_shared<dungeons::DungeonBattleStartCheck>(conditions),
                   .eventContent = dungeons::DungeonEventContent(contentsMaster.id())});
  }

  std::vector<BossGroupPtr> CreateGuildBossGroupList(const pmaster::Area& area, const std::vector<StagePtr>& stages,
                                                     const AreaAccess& access) const {
    std::vector<BossGroupPtr> groups;
    for (const auto* row : master::AllWith<&pmaster::GuildDungeon::area_id>(area.id())) {
      std::vector<StagePtr> bosses;
      std::ranges::copy_if(stages, std::back_inserter(bosses), [row](const StagePtr& stage) {
        return stage->StageMaster().difficulty() == row->difficulty();
      });
      if (!bosses.empty()) groups.push_back(std::make_shared<DungeonGuildBossGroup>(*row, bosses, access, top));
    }
    return groups;
  }

  const proto::GuildDungeonTop& top;
};

}  // namespace

DungeonGuildArea::DungeonGuildArea(const pmaster::Area& row, std::vector<StagePtr> stages, AreaAccess access,
                                   std::vector<BossGroupPtr> given)
    : DungeonArea(row, std::move(stages), WithRaidTimer(std::move(access), given)), groups(std::move(given)) {}

BossGroupPtr DungeonGuildArea::FindBossGroup(uint32_t guildDungeonId) const {
  const auto found = std::ranges::find(groups, guildDungeonId, &DungeonGuildBossGroup::Id);
  return found == groups.end() ? nullptr : *found;
}

BossGroupPtr DungeonGuildArea::ChallengingBossGroup() const { return EndingFirst(groups); }

BossGroupPtr DungeonGuildArea::GetDefaultViewBossGroup(uint32_t wantedId) const {
  if (const auto running = ChallengingBossGroup()) return running;
  const auto wanted = FindBossGroup(wantedId);
  return wanted || groups.empty() ? wanted : groups.front();
}

bool DungeonGuildArea::IsShowBadge() const { return std::ranges::any_of(groups, &DungeonGuildBossGroup::IsShowBadge); }

const char* FindStartObstacle(const DungeonGuildArea& area, const DungeonGuildBossGroup& group) {
  using Status = DungeonGuildBossGroupStatus;
  if (group.GetBossGroupStatus() == Status::Cleared) return "Dungeon/GuildClearedThisWeek";
  const bool isBusy = std::ranges::any_of(area.BossGroupList(), [&group](const BossGroupPtr& other) {
    return other->Id() != group.Id() && other->IsRaidRunning();
  });
  if (isBusy) return "Dungeon/GuildFightsAnother";
  return dungeons::DungeonParty::IsInRoom() && !dungeons::DungeonParty::IsLeader() ? "Dungeon/GuildOnlyLeaderStarts"
                                                                                   : nullptr;
}

dungeons::Dungeon FindGuildDungeon(uint32_t contentsId, const proto::GuildDungeonTop& top) {
  return DungeonGuildFinder(contentsId, top).Find();
}

}  // namespace guild
