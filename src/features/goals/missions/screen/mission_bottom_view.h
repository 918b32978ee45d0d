// The part below a mission list, with the rewards for points.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/goals/missions/rules/mission_reward_data.h"
#include "ui/images/asset_bundle_image.h"

namespace goals {

// A reward with its section of the progress bar.
class MissionRewardIconView : public engine::Component {
 public:
  void Show(const MissionRewardData& reward, float fill);
  rx::Observable<rx::Unit> ObserveReceive() const { return onReceive; }

 private:
  void Created() override;

  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::Ref<common::BonusIconListView> icons{this, "icons"};
  engine::Ref<engine::Text> textRewardCount{this, "textRewardCount"};
  engine::Ref<engine::SceneObject> getFxObj{this, "getFxObj"}, receiveObj{this, "receiveObj"},
      boostIcon{this, "boostIcon"};
  bool canReceive = false;
  rx::Subject<rx::Unit> onReceive;
  rx::SerialDisposable popup;
};

// The progress bar for the points of a day or an event.
class MissionBottomView : public engine::Component {
 public:
  void SetModel(const MissionRewardList& rewards, bool hasCompleteMissions);
  const std::vector<MissionRewardData>& Rewards() const { return shown.list; }
  rx::Observable<MissionRewardData> ObserveReceive() const { return onReceive; }
  rx::Observable<rx::Unit> ObserveReceiveAll() const { return receiveAll->ObserveClick(); }

 private:
  engine::Ref<engine::Text> valueText{this, "valueText"};
  engine::Ref<engine::SceneObject> content{this, "content"};
  engine::Template<MissionRewardIconView> threshold{this, "threshold"};
  engine::Ref<engine::Button> receiveAll{this, "receiveAll"};
  std::vector<engine::Weak<MissionRewardIconView>> thresholds;
  MissionRewardList shown;
  rx::Subject<MissionRewardData> onReceive;
};

// The guide of the important group, with the reward for completing it.
class ImportantMissionBottomView : public engine::Component {
 public:
  void SetModel(const MissionRewardData& groupReward, uint32_t receivedCount);
  rx::Observable<MissionRewardData> ObserveReceive() const;

 private:
  engine::Ref<ui::AssetBundleImage> naviCharacter{this, "naviCharacter"};
  engine::Ref<engine::Text> messageText{this, "messageText"}, valueText{this, "valueText"};
  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::Ref<common::BonusIconListView> rewardsView{this, "rewardsView"};
  engine::Ref<engine::Button> receiveButton{this, "receiveButton"};
  MissionRewardData reward = {};
};

}  // namespace goals
