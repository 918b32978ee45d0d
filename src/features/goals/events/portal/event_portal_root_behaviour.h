// The scene "event_portal", with a page for each current group of events.

#pragma once

#include "features/goals/events/portal/event_portal_page_view.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_list_controller.h"

namespace common {
class HeaderMenuView;
}
namespace scene {
struct EventPortalArgs;
}

namespace goals {

class EventPortalEventListNodeView : public engine::Component {
 public:
  void UpdateEventState(const EventPortalPage& page, engine::DateTime now);
  void SetSelect(bool isSelected) { rootSelected->SetActive(isSelected); }
  rx::Observable<rx::Unit> ObserveTapButton() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> nodeImage{this, "nodeImage"};
  engine::Ref<engine::Text> textEventState{this, "textEventState"};
  engine::Ref<engine::SceneObject> rootSelected{this, "rootSelected"}, rootEventState{this, "rootEventState"};
  uint32_t shownPicture = 0;
};

class EventPortalRootBehaviour : public scene::RootBehaviour {
 public:
  EventPortalRootBehaviour();
  ~EventPortalRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Destroyed() override;
  void ShowList();
  void Select(uint32_t groupId);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::SceneObject> rootMain{this, "rootMain"}, rootEmpty{this, "rootEmpty"};
  engine::Ref<ui::VerticalScrollView> leftList{this, "leftList"};
  engine::Ref<EventPortalPageView> pageView{this, "pageView"};
  engine::Ref<engine::Button> buttonJumpEventReward{this, "buttonJumpEventReward"};

  std::shared_ptr<scene::EventPortalArgs> arg;
  std::vector<EventPortalPage> pages;
  std::optional<ui::ScrollListController<EventPortalEventListNodeView, const EventPortalPage*>> nodes;
  rx::CompositeDisposable taps;
};

}  // namespace goals
