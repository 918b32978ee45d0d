// The header's menu button. The panel that it opens is made when it is first shown, because it has as many parts as a
// whole screen.

#pragma once

#include "engine/rx/property.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
}
namespace ui {
class BadgeView;
}

namespace common {

class MainMenuPanelView;

class MainMenuView : public engine::Component {
 public:
  MainMenuView();
  ~MainMenuView() override;

  void Open(bool isAnimated);
  void Close();
  rx::Observable<engine::Weak<MainMenuPanelView>> ObservePanel() const { return panel; }  // null until it is made

  void SetShowBadge(bool isShow);

 protected:
  void Created() override;
  void Disabled() override { Close(); }
  void Destroyed() override;

 private:
  engine::Ref<engine::Button> openButton{this, "openButton"};
  engine::Ref<ui::BadgeView> badgeView{this, "badgeView"};
  rx::ReactiveProperty<engine::Weak<MainMenuPanelView>> panel;
};

}  // namespace common
