// The scene "event", with a tab for the game of each current event.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/goals/events/rules/event_model.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/buttons/badge_view.h"
#include "ui/tabs/tab_button_group.h"

namespace app {
class Clock;
}
namespace common {
class HeaderMenuView;
}

namespace goals {

class EventRootBehaviour : public scene::RootBehaviour {
 public:
  EventRootBehaviour();
  ~EventRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  using SystemPtr = std::shared_ptr<IEventSystem>;

  void SetTabs();
  void Select(const SystemPtr& system);
  engine::SceneObject& OpenView(const SystemPtr& system);
  engine::Task<> ShowMissionButton();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<engine::SceneObject> emptyRoot{this, "emptyRoot"}, eventSystemRoot{this, "eventSystemRoot"};
  engine::Ref<engine::Button> eventMissionJumpButton{this, "eventMissionJumpButton"};
  engine::Ref<ui::BadgeView> eventMissionBadge{this, "eventMissionBadge"};

  std::shared_ptr<scene::EventSceneArgs> arg;  // keeps the tab for the player's return
  std::unique_ptr<app::Clock> clock;
  std::unique_ptr<EventModel> model;
  std::map<SystemPtr, engine::Weak<engine::SceneObject>> views;  // created when they are first shown
};

}  // namespace goals
