#include "features/guild/raid/rules/dungeon_holy_beast.h"

#include <algorithm>

#include "app/context/guild_context.h"
#include "features/common/rewards/rules/reward_definitions.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"

namespace guild {

using dungeons::AreaAccess;
using dungeons::StagePtr;

uint32_t CostElement::Quantity() const {
  const auto& guild = app::GuildContext::Instance().GuildDetail();
  if (!guild || !ticket) return 0;
  const auto held = std::ranges::find(guild->guild_items(), ticket->id, &pmisc::GuildItem::item_id);
  return held == guild->guild_items().end() ? 0 : held->quantity();
}

// ---- a stage

DungeonHolyBeastStage::DungeonHolyBeastStage(const pmaster::Stage& row, Parts parts, RaidBattlePtr raid)
    : DungeonStage(row, std::move(parts)), raid(std::move(raid)) {
  for (const auto* cost : master::AllWith<&pmaster::ContentsResource::target_id>(row.id()))
    summoningCost.push_back({items::MasterItemRepository::Find(cost->item_id()), cost->cost()});
}

bool DungeonHolyBeastStage::IsTicketShort() const {
  return !std::ranges::all_of(summoningCost, &CostElement::IsEnough);
}

std::vector<common::ReceiveBonus> DungeonHolyBeastStage::CreateRewards() const {
  using enum common::RewardFlagType;
  const auto own = master::FirstWith<&pmaster::HolyBeastReward::stage_id>(Id());
  if (!own) return {};
  std::vector<common::ReceiveBonus> groups;
  for (const auto& [groupId, type] : {std::pair(own->clear_reward_group_id(), Entry),
                                      {own->help_reward_group_id(), Help},
                                      {own->summon_reward_group_id(), Summon}}) {
    if (const auto group = common::RewardRepositoryByMaster::FindGroupById(groupId))
      groups.push_back({.bonusList = common::ToBonuses(*group), .rewardType = type});
  }
  return groups;
}

std::vector<dungeons::DungeonRankingBonus> DungeonHolyBeastStage::RankingBonusList() const {
  const auto own = master::FirstWith<&pmaster::HolyBeastReward::stage_id>(Id());
  if (!own || own->ranking_reward_id() == 0) return {};
  std::vector<dungeons::DungeonRankingBonus> bonuses;
  const auto ranges = common::RankingRewardRepositoryByMaster::FindMapById(own->ranking_reward_id());
  for (const auto& [range, group] : ranges.value_or(common::RankingRewardMapDefinition()))
    bonuses.push_back({range.top, range.bottom, {.bonusList = common::ToBonuses(*group)}});
  return bonuses;
}

const DungeonHolyBeastStage& ToHolyBeastStage(const StagePtr& stage) {
  return static_cast<const DungeonHolyBeastStage&>(*stage);
}

// ---- an area

namespace {

bool HasLivingBeast(const StagePtr& stage) { return ToHolyBeastStage(stage).RaidBattle()->IsLiving(); }

bool IsPaidFor(const StagePtr& stage) {
  const auto& beast = ToHolyBeastStage(stage);
  return !beast.SummoningCost().empty() && !beast.IsTicketShort();
}

class DungeonHolyBeastFinder : public dungeons::DungeonBaseFinder {
 public:
  DungeonHolyBeastFinder(uint32_t contentsId, const std::function<RaidBattlePtr(uint32_t)>& raidOf)
      : DungeonBaseFinder(dungeons::DungeonType::HolyBeast, contentsId), raidOf(raidOf) {}

 private:
  dungeons::AreaPtr CreateDungeonArea(const pmaster::Area& area) const override {
    using Limit = dungeons::DungeonLimitWeekday;
    AreaAccess access(area, LockOf(area), Limit::NoLimit());
    auto stages = CreateDungeonStages(area, access);
    access.timer = {};  // the opening hours are checked by the stages only
    return std::make_shared<DungeonHolyBeastArea>(area, std::move(stages), access);
  }

  StagePtr CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const override {
    const dungeons::StartConditions conditions{
        .isActiveByParty = [] { return true; }, .playableTimer = access.timer, .eventArea = access.event};
    dungeons::DungeonStage::Parts parts{
        .stageCleared = [] { return true; },
        .battleStartCheck = std::make_shared<dungeons::DungeonBattleStartCheck>(conditions)};
    return std::make_shared<DungeonHolyBeastStage>(stage, std::move(parts), raidOf(stage.id()));
  }

  const std::function<RaidBattlePtr(uint32_t)>& raidOf;
};

}  // namespace

bool DungeonHolyBeastArea::ContainsActiveBattle() const { return std::ranges::any_of(Stages(), HasLivingBeast); }

bool DungeonHolyBeastArea::IsShowBadge() const {
  const bool maySummon = GuildUtils::OwnGuildId() != 0 && GuildUtils::May(GuildRight::SummonBeasts);
  return maySummon && !ContainsActiveBattle() && std::ranges::any_of(Stages(), IsPaidFor);
}

StagePtr DungeonHolyBeastArea::GetDefaultViewStage() const {
  const auto living = std::ranges::find_if(Stages(), HasLivingBeast);
  if (living != Stages().end()) return *living;
  return Stages().empty() ? nullptr : Stages().front();
}

dungeons::Dungeon FindHolyBeasts(uint32_t contentsId, const std::function<RaidBattlePtr(uint32_t)>& raidOf) {
  return DungeonHolyBeastFinder(contentsId, raidOf).Find();
}

}  // namespace guild
