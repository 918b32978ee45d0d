// The scene "dispatch_corps", the market for mercenaries. It shows the hired mercenaries, and leads to hiring others,
// offering the own deck, and its earnings.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/social/mercenaries/hire_member_list_node.h"
#include "features/social/mercenaries/requests/mercenary_search.h"
#include "scene/navigation/root_behaviour.h"

namespace social {

class DispatchCorpsRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ConnectButtons();
  void ShowState();
  engine::Task<> ShowHires();
  engine::Task<> Fire(size_t index);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::RefList<HireMemberListNode> hireNodes{this, "hireNodes", 3};
  engine::Ref<engine::Button> historyButton{this, "historyButton"}, registerButton{this, "registerButton"},
      searchButton{this, "searchButton"};
  engine::Ref<engine::SceneObject> historyBadge{this, "historyBadge"}, registerBadge{this, "registerBadge"},
      searchBadge{this, "searchBadge"};
  engine::Ref<engine::SceneObject> registerLabelObject{this, "registerLabelObject"},
      updateLabelObject{this, "updateLabelObject"};
  engine::Ref<engine::SceneObject> registerBalloon{this, "registerBalloon"};  // suggests that the player offers a deck

  std::vector<DispatchCorpsHireResult> hires;
  const std::shared_ptr<DispatchCorpsSearch> search = std::make_shared<DispatchCorpsSearch>();
  rx::SerialDisposable showingHires;
};

}  // namespace social
