#include "features/dungeons/tower/dungeon_tower_root_behaviour.h"

#include <cmath>

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/stored_context.h"
#include "engine/tween/tween.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "master/master_cache.h"
#include "master/queries/stages.h"
#include "net/api/battle_api.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/dungeon.pb.h"
#include "puser/player.pb.h"

namespace dungeons {

engine::Task<> DungeonTowerRootBehaviour::StartAsync(scene::Scene& scene) {
  RunOn(sweepButton->ObserveClick(), [this] { return Sweep(); });
  co_await OpenAsync(scene, DungeonType::Tower, proto::FunctionalTutorialID::DungeonTower);
  subscriptions << ObserveStartConditions().Subscribe([this](auto) { RefreshSweep(); });
}

engine::Task<> DungeonTowerRootBehaviour::SyncTop() {
  // Set before the floors are shown, or the highest one would sparkle as if it were being swept.
  if (DungeonTowerSweepStartCheck(*tower).IsSwept()) sweptFloorNumber = tower->arrivedFloorNumber - 1;
  co_await ShowFriends(*co_await net::DungeonTowerApi::Top().InBackground());
}

void DungeonTowerRootBehaviour::RefreshSweep() const {
  const DungeonTowerSweepStartCheck check(*tower);
  sweepButton->SetInteractable(check.IsPossibleSweep());
  sweepConditionText->SetText(check.ConditionText());
}

engine::Task<> DungeonTowerRootBehaviour::Sweep() {
  if (!tower || !DungeonTowerSweepStartCheck(*tower).IsPossibleSweep()) co_return;
  const auto reply = co_await net::DungeonTowerApi::Sweep();
  {
    const auto lock = app::LockInput();
    co_await ReplaySweep();
  }
  const auto highest = master::FindAncientTowerConfig(SelectedFloor()->stage->StageMaster());
  const uint32_t jobId = app::StoredContext::Instance().Get<puser::Player>()->job_id();
  co_await common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->rewards()),
                                 {.jobExpArgs = common::JobExperienceArgs(reply->before(), reply->after(), jobId),
                                  .title = app::Term("Dungeon/LabelSweepingComp").ToString(),
                                  .rewardDeliveryType = master::GetRewardDeliveryType(highest->reward_group_id())});
  SelectFloor(tower->arrivedFloorNumber);
}

// Animates the sweep from the first floor up to the highest cleared one.
engine::Task<> DungeonTowerRootBehaviour::ReplaySweep() {
  constexpr double kSeconds = 1.5;  // the same for any height, so a frame may pass several floors
  const auto highest = static_cast<float>(tower->arrivedFloorNumber - 1);
  const auto show = [self = engine::Weak(*this)](float floor) {
    const auto number = static_cast<uint32_t>(std::lround(floor));
    if (!self || number == self->sweptFloorNumber.Value()) return;
    self->SelectFloor(number);
    self->sweptFloorNumber = number;
  };
  co_await engine::Tween::FromTo(1.f, highest, kSeconds, show).Play();
}

}  // namespace dungeons
