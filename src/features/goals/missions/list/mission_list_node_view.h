// A row of a mission list, with a mission of any kind or an empty slot.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/goals/missions/rules/mission_data.h"
#include "ui/buttons/buttons.h"

namespace goals {

class AdvertisingMissionData;
class EventMissionData;
class GuildMissionData;

struct MissionCommand {
  enum Kind { Receive, Go, Watch, Accept, Cancel, ClearNow, OpenList };
  Kind kind;
  MissionPtr mission;  // null for OpenList
};

class MissionListNodeView : public engine::Component {
 public:
  void Set(MissionPtr value);  // null shows an empty slot
  void OnCommand(std::function<void(const MissionCommand&)> handler) { onCommand = std::move(handler); }
  engine::Button& MoveButton() const { return *moveBtn; }

 private:
  void Created() override;
  void ShowProgress();
  void ShowRewards();
  void ShowButtons();
  void HideReceive();
  void ShowEvent(const EventMissionData& event);
  void ShowAdvertising(const AdvertisingMissionData& offer);
  void ShowGuild(const GuildMissionData& guild);
  void ShowClearNow(const GuildMissionData& guild);

  engine::Ref<engine::SceneObject> selectedRoot{this, "selectedRoot"}, progressRow{this, "progressRow"},
      choices{this, "choices"}, gaugeObj{this, "gaugeObj"}, clearObj{this, "clearObj"},
      progressObj{this, "progressObj"}, boostIcon{this, "boostIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, descriptionText{this, "descriptionText"},
      valueText{this, "valueText"}, expText{this, "expText"}, noteText{this, "noteText"};
  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::Ref<common::BonusIconListView> rewardsView{this, "rewardsView"};
  engine::Ref<engine::Button> receiveBtn{this, "receiveBtn"}, moveBtn{this, "moveBtn"}, acceptBtn{this, "acceptBtn"},
      cancelBtn{this, "cancelBtn"}, openListBtn{this, "openListBtn"};
  engine::Ref<ui::CommonButtonCurrencyView> watchAdsButton{this, "watchAdsButton"},
      quickClearBtn{this, "quickClearBtn"};

  MissionPtr mission;
  std::function<void(const MissionCommand&)> onCommand;
};

}  // namespace goals
