// How far an area has come, and what it gives on the way.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/character/animas/rules/anima.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

class AnimaAreaRewardView : public engine::Component {
 public:
  void Show(const AnimaAreaReward& reward, AnimaRewardState state);
  rx::Observable<const AnimaAreaRewardStep*> ObserveReceive() const;

 private:
  void Created() override { icon->OpenDetailsOnTap(); }

  engine::Ref<common::BonusIconView> icon{this, "icon"};
  engine::Ref<engine::Text> stepText{this, "stepText"};
  engine::Ref<engine::SceneObject> markOfReceived{this, "markOfReceived"};
  engine::Ref<engine::Button> buttonToReceive{this, "buttonToReceive"};
  const AnimaAreaRewardStep* step = nullptr;
};

// Hidden for an area without rewards.
class AnimaAreaRewardsView : public engine::Component {
 public:
  void SetArea(const AnimaArea& area);
  rx::Observable<const AnimaAreaRewardStep*> ObserveReceiveReward() const { return onReceiveReward; }

 private:
  engine::Ref<engine::Text> percentage{this, "percentage"};
  engine::Ref<engine::Slider> meter{this, "meter"};
  engine::Nested<ui::RecyclePrefab<AnimaAreaRewardView>> rewards{this, "rewards"};
  rx::CompositeDisposable clicks;
  rx::Subject<const AnimaAreaRewardStep*> onReceiveReward;
};

}  // namespace character
