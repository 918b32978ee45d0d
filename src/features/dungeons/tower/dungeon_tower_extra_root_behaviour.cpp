#include "features/dungeons/tower/dungeon_tower_extra_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "features/battle/results/rules/time_attack_util.h"
#include "features/battle/results/time_attack/time_attack_ranking_dialog.h"
#include "features/battle/results/time_attack/time_attack_ranking_reward_dialog.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/items/equipment/boosts/equipment_boost_dialogs.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "net/api/battle_api.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace dungeons {

using app::Term;
using battle::TimeAttackUtil;

void DungeonTowerExtraRootBehaviour::Created() {
  RunOn(rankingButton->ObserveClick(), [this] { return OpenRanking(); });
  subscriptions << rankingRewardButton->ObserveClick().Subscribe([this](auto) {
    dialog = battle::TimeAttackRankingRewardDialog::Open(
        battle::TimeAttackRankingRewardRepository::Find(Ranking().ranking_reward_id()));
  });
  subscriptions << boostButton->ObserveClick().Subscribe([this](auto) {
    const uint32_t areaId = tower->dungeon.areas.front()->Id();
    dialog = ui::Owned(
        items::EquipmentBoostDialog::Open(items::EquipmentBoostRepository::Create(app::AppDateTime::Now(), areaId)));
  });
}

engine::Task<> DungeonTowerExtraRootBehaviour::StartAsync(scene::Scene& scene) {
  using enum DungeonType;
  return OpenAsync(scene, TypeOfVisit(scene, {TowerExtra, TowerExtraAnother, TowerExtraTimeAttack}),
                   proto::FunctionalTutorialID::Init);
}

engine::Task<> DungeonTowerExtraRootBehaviour::SyncTop() {
  bgAssetBundleImage->SetAssetPath(PicturePath(Terms().background_resource_id()));
  timeAttackView->SetActive(IsTimeAttack());
  boostButton->Object().SetActive(IsTimeAttack());
  ShowDates();
  if (!IsTimeAttack()) {
    co_await ShowFriends(*co_await net::DungeonTowerApi::ExtraTop(tower->dungeon.content->Id()).InBackground());
    co_return;
  }
  const auto ranking =
      co_await rankings.SyncRanking(Ranking().id(), /*useCache=*/true, net::RequestOption::InBackground);
  totalClearTime->SetText(TimeAttackUtil::ToTimeString(ranking.time, Ranking().score_decimal_place()));
  myRanking->SetText(TimeAttackUtil::ToRankString(ranking.rank));
}

engine::Task<> DungeonTowerExtraRootBehaviour::OpenRanking() {
  const auto ranking = co_await rankings.SyncRanking(Ranking().id());
  dialog = battle::TimeAttackRankingDialog::Open(Ranking(), ranking);
}

void DungeonTowerExtraRootBehaviour::ShowFloor(const DungeonTowerFloor& floor) {
  const bool hasClearedFloor = tower->floors.back().status == DungeonTowerFloorStatus::Cleared;
  timeText->Object().SetActive(IsTimeAttack() && hasClearedFloor);
  if (!IsTimeAttack() || !hasClearedFloor) return;
  const uint32_t contentsId = tower->dungeon.content->Id();
  const bool isCleared = floor.status == DungeonTowerFloorStatus::Cleared;
  const uint32_t time =
      isCleared ? FastestClearTime(contentsId, floor.stage->Id())
                : master::MasterCache::GetAncientTowerExConfig(contentsId, floor.stage->Id())->provisional_clear_time();
  const std::string text = TimeAttackUtil::ToTimeString(time, Ranking().score_decimal_place());
  timeText->SetText(isCleared ? Term("Tower/BestTime", text) : Term("Tower/ProvisionalTime", text));
}

const pmaster::ContentsAncientTowerEx& DungeonTowerExtraRootBehaviour::Terms() const {
  return *master::MasterCache::GetContentsAncientTowerExByContentsId(tower->dungeon.content->Id());
}

const pmaster::ContentsRanking& DungeonTowerExtraRootBehaviour::Ranking() const {
  return *master::Find<pmaster::ContentsRanking>(Terms().contents_ranking_id());
}

// A time attack is open as long as its ranking. Without dates the tower is always open.
void DungeonTowerExtraRootBehaviour::ShowDates() const {
  const auto& content = tower->dungeon.content->Master();
  const auto open = app::AppDateTime::TryParseDateTime(IsTimeAttack() ? Ranking().open_date() : content.open_date());
  const auto close = app::AppDateTime::TryParseDateTime(IsTimeAttack() ? Ranking().close_date() : content.close_date());
  dateText->Object().SetActive(open && close);
  if (open && close) {
    constexpr std::string_view kFormat = "{0:MM/dd HH:mm}";
    dateText->SetText(
        Term("Tower/TimeAttackOpenData", engine::Format(kFormat, *open), engine::Format(kFormat, *close)));
  }
}

}  // namespace dungeons
