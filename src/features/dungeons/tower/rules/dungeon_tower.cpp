#include "features/dungeons/tower/rules/dungeon_tower.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/context/dungeon_context.h"
#include "app/stored_data/contents_queries.h"
#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/stages/rules/start/time_attack_battle_playable.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_contents.pb.h"

namespace dungeons {

namespace {

using app::Term;
using Status = DungeonTowerFloorStatus;

Status StatusOf(uint32_t floor, uint32_t next) {
  return floor == next ? Status::Challenging : floor < next ? Status::Cleared : Status::Lock;
}

class TowerFloorStage : public DungeonStage {
 public:
  using DungeonStage::DungeonStage;

 private:
  std::vector<common::ReceiveBonus> CreateRewards() const override {
    auto groups = DungeonStage::CreateRewards();
    const auto config = master::FindAncientTowerConfig(StageMaster());
    if (!config) return groups;
    groups.push_back(
        {Term("Tower/SweepReward"),
         common::BonusFactory::CreateListByGroupID(config->reward_group_id(), common::BonusFactory::ListType::Hatena),
         common::RewardFlagType::Sweep});
    return groups;
  }
};

class TowerStartCheck : public DungeonBattleStartCheck {
 public:
  TowerStartCheck(const pmaster::Stage& stage, const StartConditions& conditions)
      : DungeonBattleStartCheck(conditions), stage(stage) {}

  Result StartCheck(Ignore ignore) const override {
    return IsArrivedFloor() ? DungeonBattleStartCheck::StartCheck(ignore) : Result::CustomFailure;
  }
  std::string ConditionText(Ignore ignore) const override {
    return IsArrivedFloor() ? DungeonBattleStartCheck::ConditionText(ignore)
                            : Term("Dungeon/ChallengeImpossible").ToString();
  }

 protected:
  bool IsArrivedFloor() const {
    const uint32_t floor = TowerFloorNumber(stage.id());
    return floor != 0 && floor <= NextTowerFloorNumber(master::FindContents(stage)->id());
  }

 private:
  const pmaster::Stage& stage;
};

class TimeAttackStartCheck : public TowerStartCheck {
 public:
  TimeAttackStartCheck(const pmaster::Stage& stage, const StartConditions& conditions,
                       const pmaster::Contents& contents)
      : TowerStartCheck(stage, conditions),
        playable(app::StoredContext::Instance(),
                 *master::MasterCache::GetContentsAncientTowerExByContentsId(contents.id())) {}

  Result StartCheck(Ignore ignore) const override {
    if (!IsArrivedFloor()) return Result::CustomFailure;
    if (!playable.CanPlayableTime()) return Result::NotPlayableTime;
    return playable.CanPlayableLv() && playable.CanPlayableCp() ? TowerStartCheck::StartCheck(ignore)
                                                                : Result::CustomFailure;
  }
  std::string ConditionText(Ignore ignore) const override {
    if (!IsArrivedFloor()) return TowerStartCheck::ConditionText(ignore);
    if (!playable.CanPlayableTime()) return Term("Dungeon/NotPlayableTime");
    if (!playable.CanPlayableLv()) return Term("Dungeon/NotPlayableOutOfRangeLv");
    return playable.CanPlayableCp() ? TowerStartCheck::ConditionText(ignore)
                                    : Term("Dungeon/NotPlayableOutOfRangeCp").ToString();
  }

 private:
  DungeonTowerExtraTimeAttackBattlePlayable playable;
};

uint32_t BossOf(const pmaster::Stage& stage) {
  const auto sequences = master::StageSequences(stage);
  if (sequences.empty()) return 0;
  const auto boss = master::First(master::WaveMonsterList(*sequences.front()),
                                  [](const auto& monster) { return monster.boss_type() != 0; });
  return boss ? boss->monster_id() : 0;
}

}  // namespace

uint32_t TowerFloorNumber(uint32_t stageId) {
  if (const auto floor = master::FirstWith<&pmaster::AncientTowerConfig::stage_id>(stageId)) return floor->floor_no();
  const auto floor = master::FirstWith<&pmaster::AncientTowerExConfig::stage_id>(stageId);
  return floor ? floor->floor_no() : 0;
}

uint32_t NextTowerFloorNumber(uint32_t contentsId) {
  const uint32_t cleared = master::LastClearedStageId(app::StoredContext::Instance(), contentsId);
  if (TypeOf(*master::Find<pmaster::Contents>(contentsId)) == DungeonType::Tower)
    return cleared == 0 ? 1 : TowerFloorNumber(cleared) + 1;

  // An extra tower may begin above the first floor.
  const auto floors = master::MasterCache::GetAncientTowerExConfigByContentsId(contentsId);
  const auto last = std::ranges::find(floors, cleared, &pmaster::AncientTowerExConfig::stage_id);
  if (last == floors.end()) return floors.empty() ? 1 : floors.front()->floor_no();
  const auto next = std::next(last);
  return next == floors.end() ? (*last)->floor_no() + 1 : (*next)->floor_no();
}

DungeonTower::DungeonTower(Dungeon found)
    : dungeon(std::move(found)), arrivedFloorNumber(NextTowerFloorNumber(dungeon.content->Id())) {
  const auto stages = dungeon.areas.empty() ? std::vector<StagePtr>() : dungeon.areas.front()->Stages();
  for (const auto& stage : stages) {
    if (const uint32_t number = TowerFloorNumber(stage->Id()))
      floors.push_back({stage, number, StatusOf(number, arrivedFloorNumber)});
  }
  std::ranges::stable_sort(floors, std::greater(), &DungeonTowerFloor::number);
  for (size_t last = kFloorsOfBackground; last <= floors.size(); last += kFloorsOfBackground)
    backgrounds.push_back(floors[last - 1].stage->StageMaster().map_id());
}

const DungeonTowerFloor& DungeonTower::CurrentFloor() const {
  const auto& top = engine::At(floors, 0);
  const auto last = app::DungeonContext::Instance().TryGetTowerLastEntryStage(dungeon.areas.front()->Id());
  const auto current = std::ranges::find_if(floors, [&](const DungeonTowerFloor& floor) {
    return top.status == Status::Cleared && last ? floor.stage->Id() == *last : floor.status == Status::Challenging;
  });
  return current == floors.end() ? top : *current;
}

DungeonTowerSweepStartCheck::DungeonTowerSweepStartCheck(const DungeonTower& tower)
    : contentsId(tower.dungeon.content->Id()),
      arrivedFloorNumber(tower.arrivedFloorNumber),
      maxCount(master::MasterUtil::GetConstantValue<uint32_t>("ancient_tower_daily_sweep_count")) {}

uint32_t DungeonTowerSweepStartCheck::SweptCount() const {
  const auto progress = app::FindContents(app::StoredContext::Instance(), contentsId);
  return progress && app::IsSameAppdate(progress->last_swept_at(), app::AppDateTime::Now()) ? 1 : 0;
}

std::string DungeonTowerSweepStartCheck::ConditionText() const {
  if (IsPossibleSweep()) return Term("Tower/OneDateAnyTimes", maxCount);
  return arrivedFloorNumber < 2 ? Term("Tower/ImpossibleMopping") : Term("Tower/LackMoppingRights");
}

StagePtr MakeTowerStage(const pmaster::Stage& row, DungeonStage::Parts parts) {
  parts.lock = nullptr;  // a floor can always be looked at
  parts.bossMonsterId = BossOf(row);
  return std::make_shared<TowerFloorStage>(row, std::move(parts));
}

StartCheckPtr MakeTowerStartCheck(const pmaster::Stage& stage, const StartConditions& conditions) {
  return std::make_shared<TowerStartCheck>(stage, conditions);
}

StartCheckPtr MakeTimeAttackStartCheck(const pmaster::Stage& stage, const StartConditions& conditions) {
  return std::make_shared<TimeAttackStartCheck>(stage, conditions, *master::FindContents(stage));
}

uint32_t FastestClearTime(uint32_t contentsId, uint32_t stageId) {
  const auto record = app::FindRecordIf(
      app::StoredContext::Instance().Get<proto::StoredContentsClearAncientTowerEx>(),
      [&](const auto& time) { return time.contents_id() == contentsId && time.stage_id() == stageId; });
  return record ? record->fastest_clear_time() : 0;
}

}  // namespace dungeons
