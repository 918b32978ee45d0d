// Two buttons of the hub and the guild's top screen: to the guild contest, and to the live-streaming service.

#pragma once

#include "engine/scene/component.h"
#include "features/guild/gve/rules/gve_schedule.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace ui {
class TweenInvokerForWindow;
}  // namespace ui

namespace common {

// The button to the guild contest, shown while one is open to players who have unlocked guilds.
class GvEPortalButtonView : public engine::Component {
 public:
  GvEPortalButtonView();
  ~GvEPortalButtonView() override;

 private:
  void Created() override;
  void UpdateView();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> openEffect{this, "openEffect"};
  engine::Ref<engine::Text> openStatus{this, "openStatus"};
  guild::GvESchedule schedule;
};

// The button to the live-streaming service. It unfolds two entries, and is hidden if the master data has no address.
class BroadcastingButton : public engine::Component {
 public:
  BroadcastingButton();
  ~BroadcastingButton() override;

 private:
  void Created() override;
  engine::Task<> ToggleMenu();
  engine::Task<> HandOver(std::string url);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::TweenInvokerForWindow> subMenu{this, "subMenu"};
  engine::Ref<engine::Button> broadcastButton{this, "broadcastButton"}, watchButton{this, "watchButton"};
  engine::Setting<float> transitionDelayTime{this, "transitionDelayTime", 0.3f};  // lets the sound be heard
};

}  // namespace common
