// "present_box": a tab for each sub box, and its presents to be received one by one or all at once.

#pragma once

#include "app/clock/app_date_time.h"
#include "app/clock/clock.h"
#include "features/common/header/header_menu_view.h"
#include "features/economy/presents/box/present_view.h"
#include "features/economy/presents/requests/present_box_hub.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace economy {

class PresentBoxSceneComponent : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  struct Receipt {
    std::vector<PresentId> ids;
    bool isAll;
  };

  void FollowGifts();
  engine::Task<> LoadGifts();
  void SetUpTabs();
  void ShowBox(const SubPresentBox& box);
  void ShowList(const PresentList& presents, bool scrollReset);
  void ReceiveAll();
  engine::Task<> Receive(Receipt receipt);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> tabGroupView{this, "tabGroupView"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> buttonToReceiveAll{this, "buttonToReceiveAll"};
  engine::Ref<engine::Text> totalCount{this, "totalCount"};
  PresentBoxHubByRpc hub;
  app::Clock clock{app::AppDateTime::Now()};
  std::optional<ui::GeneralTabGroup<size_t>> tabs;
  std::optional<ui::ScrollListController<PresentView, PresentPtr>> list;
  rx::Subject<Receipt> receipts;
  rx::SerialDisposable shownBox;
};

}  // namespace economy
