// Purchases in single dungeon modes, and the tower's sweep and friends.

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"
#include "features/economy/passes/rules/advertisement.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/player.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/people.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/reward_rates.h"
#include "world/referee/roster.h"
#include "world/routes.h"

namespace world {
namespace {

uint32_t Constant(const std::string& key) { return master::MasterUtil::GetConstantValue<uint32_t>(key); }

void BuyHeroReward(Request& request) {
  const uint32_t areaId = request.Number("area_id");
  auto& list = *request.Data().mutable_contents_hero()->mutable_list();
  const auto record =
      std::ranges::find_if(list, [areaId](const auto& each) { return each.second.area_id() == areaId; });
  Require(record != list.end(), "the free reward is still there");
  auto& hero = record->second;
  const auto player = ToStoredContext(request.Data());
  const dungeons::DungeonHeroRewardAcquireRights rights(player, areaId);
  Require(rights.CanChargeable(), "no more rewards can be bought today");
  Pay(request, app::Currency::RedOrb, rights.ChargeCost());
  hero.set_total_paid(hero.total_paid() + 1);
  hero.set_daily_paid(rights.PurchasedCount() + 1);
  hero.set_last_paid_at(request.Date());
}

void ExtendAbyssFever(Request& request) {
  auto& fever = *request.Data().mutable_abyss_fever();
  const int32_t left = AbyssFeverLeft(request);
  const bool hasBoughtToday = app::IsSameAppdate(fever.charged_at(), request.Now());
  const uint32_t bought = hasBoughtToday ? fever.charge_count() : 0;
  Require(bought < Constant("abyss_fever_charge_limit"), "the fever can't be extended any more today");
  if (request.Flag("ad_flag"))
    CountAdvertisementView(request,
                           economy::AdvertisementRepository::CreateByType(proto::AdvertisingType::DungeonAbyss).Id());
  else
    Pay(request, app::Currency::RedOrb, uint64_t{Constant("abyss_fever_charge_cost")} << (bought / 2));
  fever.set_remain_time(static_cast<uint32_t>(left) + Boosted(request, proto::BoostSourceMain::AbyssDungeonBonusTime,
                                                              Constant("abyss_fever_charge_time")));
  fever.set_charge_count(bought + 1);
  fever.set_charged_at(request.Date());
  fever.set_used_at(request.Date());  // so that `remain_time` counts instead of a whole day's fever
}

// Tells how high the player's friends have climbed.
proto::TowerTopResult ShowTower(Request& request, uint32_t contentsId) {
  proto::TowerTopResult reply;
  for (const auto& other : request.Private<proto::PlayerOtherList>().others()) {
    if (!other.is_friend() || !request.World().database.FindPlayer(other.player_id())) continue;
    const uint32_t floor = TowerFloorOf(request.DataOf(other.player_id()), contentsId);
    if (floor != 0) (*reply.mutable_tower())[other.player_id()] = floor;
  }
  return reply;
}

proto::TowerTopResult ShowMainTower(Request& request) {
  return ShowTower(request, Existing(master::ContentsMaster::FindInPeriodByType(proto::ContentsType::Tower)).id());
}

proto::TowerTopResult ShowExtraTower(Request& request) { return ShowTower(request, request.Number("contents_id")); }

// Pays for every cleared floor, once a game day.
proto::TowerSweepResponse SweepTower(Request& request) {
  const auto& contents = Existing(master::ContentsMaster::FindInPeriodByType(proto::ContentsType::Tower));
  auto& progress = Owned(*request.Data().mutable_contents(), contents.id());
  Require(!app::IsSameAppdate(progress.last_swept_at(), request.Now()), "the tower has been swept today");
  proto::TowerSweepResponse reply;
  *reply.mutable_before() = JobSummaryOf(request);
  const auto rates = SweepRatesOf(request, Existing(master::Find<pmaster::Stage>(progress.stage_id())));
  for (const auto* floor : master::MasterRepository::Get<pmaster::AncientTowerConfig>()) {
    if (floor->stage_id() > progress.stage_id()) continue;
    GrantStageRewards(request, rates, floor->reward_group_id(), reply.mutable_rewards());
    Grant(request, proto::RewardItemCategory::JobExp, Multiplied(floor->exp(), rates.exp));
  }
  progress.set_last_swept_at(request.Date());
  *reply.mutable_after() = JobSummaryOf(request);
  return reply;
}

const Routes dungeonModeRoutes = {{"/abyss/fever/charge", ExtendAbyssFever},
                                  {"/battle/hero/charge", BuyHeroReward},
                                  {"/battle/tower/sweep", SweepTower},
                                  {"/tower/ex/top", ShowExtraTower},
                                  {"/tower/top", ShowMainTower}};

}  // namespace
}  // namespace world
