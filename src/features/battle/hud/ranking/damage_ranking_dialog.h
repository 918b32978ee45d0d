// The dialogs with the outcome of a raid: the boss, the damage of each participant and the rewards.

#pragma once

#include "features/battle/hud/ranking/damage_ranking_view.h"
#include "features/battle/results/widgets/reward_group_icon.h"
#include "proto/dungeon.pb.h"
#include "realtime/messages/raid_stats_response.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/visibility/view_thinner.h"

namespace battle {

class DamageRankingDialogView : public ui::ClosableDialogView<> {
 public:
  void SetRaidHistory(const proto::RaidHistory& history);

 private:
  using Reward = std::pair<common::RewardFlagType, common::Bonus>;

  void Created() override;
  void ShowStage(uint32_t stageId);
  void ShowRanks(const proto::RaidHistory& history);
  void ShowRewards(const proto::RaidHistory& history);

  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<engine::Text> bossNameText{this, "bossNameText"};
  engine::Ref<engine::Text> difficultyText{this, "difficultyText"};
  engine::Ref<ui::AssetBundleImage> bossIconImage{this, "bossIconImage"};
  engine::Ref<engine::SceneObject> successObject{this, "successObject"};
  engine::Ref<engine::SceneObject> failureObject{this, "failureObject"};
  engine::Ref<engine::Text> partyNameText{this, "partyNameText"};
  engine::Ref<ui::VerticalScrollView> entryScrollView{this, "entryScrollView"};
  engine::Ref<ui::HorizontalScrollView> rewardScrollView{this, "rewardScrollView"};
  engine::Ref<ui::ViewThinner> rewardThinner{this, "rewardThinner"};
  engine::Ref<engine::Text> rewardNote{this, "rewardNote"};
  std::optional<ui::ScrollListController<DamageRankRow, realtime::messages::RankingRow>> entries;
  std::optional<ui::ScrollListController<RewardGroupIcon, Reward>> rewards;
};

// Each task returns when the player has closed the last dialog. Destroying it closes the open dialog.
struct DamageRankingDialogUtil {
  static engine::Task<> Show(proto::RaidHistory history);
  static engine::Task<> ShowSequential(std::vector<proto::RaidHistory> histories);
  static engine::Task<> ShowLatest();  // asks the server for raids that have ended since the last time
};

}  // namespace battle
