// A row with a condition, its progress and its rewards, for the dialogs of the character book.

#pragma once

#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/home/housing/rules/roriz_constants.h"

namespace home {

class RorizRewardRowView : public engine::Component {
 public:
  struct Content {
    std::string condition;
    uint32_t progress, target;
    RewardReceiveState state;
    common::Bonuses bonuses;
    std::string stats = {};  // the permanent bonus, if there is one
  };

  void Show(const Content& content, std::function<void()> receive);

 private:
  engine::Ref<engine::Text> textCondition{this, "textCondition"}, textProgress{this, "textProgress"};
  engine::Ref<engine::Text> textStats{this, "textStats"};
  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::Ref<common::BonusIconListView> rewards{this, "rewards"};
  engine::Ref<engine::Button> buttonReceive{this, "buttonReceive"};
  engine::Ref<engine::SceneObject> notAchieved{this, "notAchieved"}, receiveStamp{this, "receiveStamp"};
  rx::SerialDisposable taps;
};

// Returns the progress from 0 to 1; 1 for a target of 0.
float GaugeRate(double progress, uint32_t target);
// Returns a text such as "40 / 1,000".
std::string ProgressText(uint32_t progress, uint32_t target);

}  // namespace home
