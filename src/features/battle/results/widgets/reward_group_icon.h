// A reward icon with a label for the source of the reward. A tap opens its details.

#pragma once

#include "engine/ui/plate.h"
#include "engine/ui/text.h"
#include "features/battle/hud/fading_view.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/common/rewards/rules/receive_bonus.h"

namespace battle {

// A label such as "First clear". Hidden for RewardFlagType::None.
class RewardFlag : public engine::Plate {
 public:
  void Setup(common::RewardFlagType type);

 private:
  engine::Ref<engine::Text> label{this, "label"};
};

// The size is 128 by 160 units unless a layout changes it.
class RewardGroupIcon : public engine::Component {
 public:
  // `isClear`: the player had received this reward before.
  void Setup(common::RewardFlagType rewardType, const std::optional<common::Bonus>& reward, bool isClear = false,
             bool isEvent = false);
  void Conceal();  // hides the icon but keeps its space until Reveal()
  void Reveal();
  void Clear() { rewardIcon->CloseDetails(); }

 private:
  engine::Ref<engine::SceneObject> icon{this, "icon"};
  engine::Ref<FadingView> flash{this, "flash"};
  engine::Ref<common::BonusIconView> rewardIcon{this, "rewardIcon"};
  engine::Ref<RewardFlag> rewardFlag{this, "rewardFlag"};
  engine::Ref<engine::SceneObject> clearBatch{this, "clearBatch"};
  engine::Ref<engine::SceneObject> eventFrame{this, "eventFrame"};
};

}  // namespace battle
