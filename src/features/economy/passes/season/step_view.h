// One level of the season pass, with a reward for everybody and one for the premium pass.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "features/economy/passes/rules/season_pass.h"

namespace engine {
class Text;
}
namespace common {
class BonusIconView;
}

namespace economy {

// The season pass as the screen shows it. During an animation it lags behind the player's record.
struct SeasonPassState {
  uint32_t level = 0;
  uint32_t receivedNormalLevel = 0, receivedPremiumLevel = 0;
  bool hasPremiumPass = false;
};

class RewardView : public engine::Component {
 public:
  RewardView();
  ~RewardView() override;

  void Show(const std::optional<common::Bonus>& reward, bool isLocked, bool isReceived);
  engine::Task<> PlayClearAnimation();

 private:
  engine::Ref<common::BonusIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> lockIcon{this, "lockIcon"}, clearIcon{this, "clearIcon"};
};

class StepView : public engine::Component {
 public:
  StepView();
  ~StepView() override;

  void Show(const SeasonStep& step, const SeasonPassState& state);
  RewardView& NormalReward() const { return *normalReward; }
  RewardView& PremiumReward() const { return *premiumReward; }

 private:
  engine::Ref<engine::Text> levelText{this, "levelText"};
  engine::Ref<engine::SceneObject> reachedFrame{this, "reachedFrame"}, pickUpFrame{this, "pickUpFrame"};
  engine::Ref<RewardView> normalReward{this, "normalReward"}, premiumReward{this, "premiumReward"};
};

}  // namespace economy
