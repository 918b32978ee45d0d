// The scene "roriz_other": a visit to another player's room.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/home/housing/room/roriz_room.h"
#include "features/home/housing/rules/good_list.h"
#include "features/home/hub/field_player_status2_view.h"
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
  engine::Ref<FieldPlayerStatus2View> playerStatusView{this, "playerStatusView"};

  std::shared_ptr<const proto::RorizInfo> info;
  const std::shared_ptr<RorizGoodListRepository> goodList = std::make_shared<RorizGoodListRepository>();
};

}  // namespace home
