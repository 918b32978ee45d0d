// The dialog with the rewards for laps or numbers of rolls:
//
//   dialog = OpenLapRewardList({{.label = Term("Event/RepeatRewardInfo", 1), .bonus = bonus, .isEarned = true}});

#pragma once

#include "features/common/rewards/bonus_icon_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace goals {

struct EventLapReward {
  std::string label;
  common::Bonus bonus;
  bool isEarned = false;
};

class EventLapRewardListNodeView : public engine::Component {
 public:
  void Show(const EventLapReward& reward);

 private:
  engine::Ref<common::BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::Text> lapCountText{this, "lapCountText"}, nameText{this, "nameText"},
      descriptionText{this, "descriptionText"};
  engine::Ref<engine::SceneObject> acceptedMarkObject{this, "acceptedMarkObject"};
};

class EventLapRewardListDialogView : public ui::InformationDialogView {
 public:
  void SetRewardList(std::vector<EventLapReward> rewards);

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<EventLapRewardListNodeView, EventLapReward>> rows;
};

rx::Disposable OpenLapRewardList(std::vector<EventLapReward> rewards);

}  // namespace goals
