// The scene "roriz_other": a visit to another player's room. Nothing in it can be changed.

#pragma once

#include "engine/ui/image.h"
#include "features/common/header/header_menu_view.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/home/housing/room/roriz_room.h"
#include "features/home/housing/rules/good_list.h"
#include "scene/navigation/root_behaviour.h"

namespace proto {
class RorizInfo;
}  // namespace proto

namespace home {

class RorizOtherRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ConnectSubMenu();
  void ShowOwner();
  engine::Task<> Like();

  engine::Ref<RorizRoom> room{this, "room"};
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<common::SubMenuBlockView> subMenu{this, "subMenu"};
  engine::Ref<engine::Button> buttonProfile{this, "buttonProfile"}, buttonGood{this, "buttonGood"};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> ownerName{this, "ownerName"}, ownerStatus{this, "ownerStatus"},
      ownerTitle{this, "ownerTitle"};

  std::shared_ptr<const proto::RorizInfo> info;
  const std::shared_ptr<RorizGoodListRepository> goodList = std::make_shared<RorizGoodListRepository>();
};

}  // namespace home
