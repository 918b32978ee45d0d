// A row of the achievement list, with the current step of a sequence.

#pragma once

#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/header/status/count_views.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/goals/achievements/rules/achievement_sequence.h"

namespace goals {

class AchievementListItem : public engine::Component {
 public:
  void SetAchievementSequence(const AchievementSequence& sequence, std::function<void()> onReceiveReward);

 private:
  void Created() override;

  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, percentage{this, "percentage"}, exp{this, "exp"};
  engine::Ref<common::AssignmentProgressView> progress{this, "progress"};
  engine::Ref<common::BonusIconListView> rewardsView{this, "rewardsView"};
  engine::Ref<engine::Button> buttonToReceiveReward{this, "buttonToReceiveReward"};
  engine::Ref<engine::SceneObject> markForRewarded{this, "markForRewarded"};
  std::function<void()> receive;
};

}  // namespace goals
