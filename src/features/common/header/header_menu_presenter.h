// Connects a screen's header: its title, the back button and key, help, the ways to the shop and the main menu.
//
//   HeaderMenuPresenter::Connect(scene, *header, {.title = Term("Shop/Shop"), .type = ContentType::Shop});
//
// See docs/menus.md.

#pragma once

#include "engine/task/task_owner.h"
#include "features/common/header/header_menu_view.h"
#include "proto/enum_system.pb.h"
#include "scene/navigation/scene_navigator.h"

namespace common {

struct HeaderOptions {
  std::string title = {};
  ContentType::Enum type = ContentType::Default;                               // the content that the screen belongs to
  proto::FunctionalTutorialID::Enum help = proto::FunctionalTutorialID::Init;  // Init: no help button
  bool showsMainMenu = true;
  ClickInterceptor interceptor = {};
  SubMenuBlockView* subMenu = nullptr;
};

class HeaderMenuPresenter : public engine::TaskOwner {
 public:
  // The usual connection: the presenter lives as long as the scene, and back ends the scene.
  static void Connect(scene::Scene& scene, HeaderMenuView& view, const HeaderOptions& options);

  HeaderMenuPresenter(HeaderMenuView& view, scene::SceneNavigator navigator, const HeaderOptions& options);

 private:
  void JumpToShop(uint32_t shopId) const;

  scene::SceneNavigator navigator;
};

}  // namespace common
