#include "features/dungeons/tower/rules/dungeon_tower.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/context/dungeon_context.h"
#include "app/stored_data/contents_queries.h"
#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/stages/rules/dungeon_stage_cleared.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "puser/contents.pb.h"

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
  std::string GetConditionText() const override {
    return IsArrivedFloor() ? DungeonBattleStartCheck::GetConditionText()
                            : Term("Dungeon/ChallengeImpossible").ToString();
  }

 private:
  bool IsArrivedFloor() const {
    const auto config = master::FindAncientTowerConfig(stage);
    return config && config->floor_no() <= NextTowerFloorNumber(master::FindContents(stage)->id());
  }

  const pmaster::Stage& stage;
};

uint32_t BossOf(const pmaster::Stage& stage) {
  const auto sequences = master::StageSequences(stage);
  if (sequences.empty()) return 0;
  const auto boss = master::First(master::WaveMonsterList(*sequences.front()),
                                  [](const auto& monster) { return monster.boss_type() != 0; });
  return boss ? boss->monster_id() : 0;
}

}  // namespace

uint32_t NextTowerFloorNumber(uint32_t contentsId) {
  const uint32_t cleared = LastClearedStageId(contentsId);
  const auto config = cleared ? master::FirstWith<&pmaster::AncientTowerConfig::stage_id>(cleared) : nullptr;
  return config ? config->floor_no() + 1 : 1;
}

DungeonTower::DungeonTower(Dungeon found)
    : dungeon(std::move(found)), arrivedFloorNumber(NextTowerFloorNumber(dungeon.content->Id())) {
  for (const auto& stage : engine::At(dungeon.areas, 0)->Stages()) {
    const auto config = master::FindAncientTowerConfig(stage->StageMaster());
    if (!config) continue;
    const uint32_t number = config->floor_no();
    floors.push_back({stage, number, config->reward_group_id(), StatusOf(number, arrivedFloorNumber)});
  }
  std::ranges::stable_sort(floors, std::greater(), &DungeonTowerFloor::number);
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
  const auto swept = app::AppDateTime::TryParseDateTime(progress ? progress->last_swept_at() : "");
  return swept && app::IsSameAppdate(*swept, app::AppDateTime::Now()) ? 1 : 0;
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

}  // namespace dungeons
