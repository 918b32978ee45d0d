// The gifts of visitors: closeness and rewards.

#pragma once

#include "engine/effects/vfx_instance.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/home/housing/rules/roriz_areas.h"
#include "ui/dialogs/open_closable.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/lists/scroll_list_controller.h"

namespace proto {
class RorizVisitorReturn;
class RorizVisitorReturnReward;
}  // namespace proto

namespace home {

// Lists the visitors who have left since the player's last visit. `closeness` is their closeness after each visit.
engine::Task<> OpenThanksList(std::shared_ptr<const proto::RorizVisitorReturn> returns,
                              std::vector<uint32_t> closeness);
// Receives the gift of a visitor who is still there. Done once the server has replied; the dialog stays open.
engine::Task<> ReceiveThanksReward(RorizSummonItemType slot, uint32_t lineupId);

class RorizThanksListNodeView : public engine::Component {
 public:
  void Setup(const proto::RorizVisitorReturnReward& reward, uint32_t closeness);
  void ShowCloseness(float closeness);

 private:
  engine::Ref<ui::AssetBundleImage> thumbnail{this, "thumbnail"};
  engine::Ref<engine::Text> charaName{this, "charaName"}, increaseCloseness{this, "increaseCloseness"};
  engine::Ref<engine::Text> currentCloseness{this, "currentCloseness"};
  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::Ref<common::ItemIconView> itemIcon{this, "itemIcon"};
  engine::Ref<common::BonusIconListView> rewards{this, "rewards"};
  engine::Ref<engine::SceneObject> rootReceived{this, "rootReceived"};
  uint32_t maxCloseness = 0;
  rx::SerialDisposable itemTaps;
};

class RorizThanksListDialogView : public ui::InformationDialogView {
 public:
  void Setup(std::shared_ptr<const proto::RorizVisitorReturn> returns, std::vector<uint32_t> closeness);

 private:
  engine::Ref<ui::VerticalScrollView> list{this, "list"};
};

class RorizReceiveThanksRewardDialogView : public ui::InformationDialogView {
 public:
  void Setup(const proto::RorizVisitorReturnReward& reward);

 private:
  engine::Task<> CountUp(float from, float to);

  engine::Ref<RorizThanksListNodeView> thanksReward{this, "thanksReward"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};
  engine::Ref<engine::VfxInstance> receiveEffect{this, "receiveEffect"};
  engine::Setting<float> animationDelaySeconds{this, "animationDelaySeconds", 0.2f};
  engine::Setting<float> animationTimeSeconds{this, "animationTimeSeconds", 0.5f};
};

}  // namespace home
