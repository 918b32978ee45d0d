// A page of the portal, with an event's dates, items and links.

#pragma once

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/goals/events/portal/event_portal_menu_button_view.h"
#include "features/goals/events/rules/event_portal.h"
#include "scene/navigation/transition.h"
#include "ui/images/asset_bundle_image.h"

namespace goals {

class EventPortalItemView : public engine::Component {
 public:
  void Setup(const pmaster::Item& item);

 private:
  engine::Ref<common::BonusIconView> icon{this, "icon"};
  engine::Ref<engine::Text> itemQuantity{this, "itemQuantity"};
};

class EventPortalPageView : public engine::Component {
 public:
  void Setup(const EventPortalPage& value);

 private:
  void Created() override;
  void UpdateDate(engine::DateTime now);
  void ShowState(EventState state);
  void ShowWays();
  std::string DateText(EventState state) const;

  void Go(common::ContentType::Enum content, const std::string& sceneName, scene::SceneArgPtr arg = nullptr);
  void GoToGame(const master::RowPtr<pmaster::Event>& event);
  void GoToTriggerQuest();

  engine::Ref<ui::AssetBundleImage> imageBackground{this, "imageBackground"};
  engine::Ref<engine::Text> eventName{this, "eventName"}, eventDate{this, "eventDate"};
  engine::Ref<engine::SceneObject> rootEventFinished{this, "rootEventFinished"}, ways{this, "ways"};
  engine::Ref<engine::Button> buttonLink{this, "buttonLink"};
  engine::Ref<EventPortalMenuButtonView> buttonGacha{this, "buttonGacha"}, buttonQuestPortal{this, "buttonQuestPortal"},
      buttonQuestTrigger{this, "buttonQuestTrigger"}, buttonEventMission{this, "buttonEventMission"};
  engine::RefList<EventPortalItemView> eventItemViews{this, "eventItemViews", 4};
  engine::Ref<engine::Button> buttonSugoroku{this, "buttonSugoroku"}, buttonRoulette{this, "buttonRoulette"},
      buttonRouletteEx{this, "buttonRouletteEx"}, buttonExchange{this, "buttonExchange"};

  std::optional<EventPortalPage> page;
  std::optional<EventState> shownState;
};

}  // namespace goals
