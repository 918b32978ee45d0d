// The header's menu button and the panel that it opens, which leads to every part of the game. Its entries are the
// ContentButtonViews of its layout.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "features/common/unlocks/rules/content_type.h"

namespace engine {
class Button;
}
namespace ui {
class BadgeView;
class TweenInvokerForWindow;
}  // namespace ui

namespace common {

class ContentButtonView;

class MainMenuView : public engine::Component {
 public:
  MainMenuView();
  ~MainMenuView() override;

  void OpenImmediately();
  void Close();
  bool IsOpen() const;
  engine::SceneObject& Panel() const;

  std::vector<ContentButtonView*> Buttons() const;
  bool IsLock(ContentType::Enum type) const;  // false without such an entry

  void SetShowBadge(bool isShow);  // on the menu button
  void SetActiveGuildEventIcon(bool isActive);

 protected:
  void Created() override;
  void Disabled() override { Close(); }
  void Destroyed() override;

 private:
  void Show();

  engine::Ref<engine::Button> openButton{this, "openButton"};
  engine::Ref<ui::BadgeView> badgeView{this, "badgeView"};
  engine::Ref<ui::TweenInvokerForWindow> menuRoot{this, "menuRoot"};
  engine::Ref<engine::Button> fullScreenCloseButton{this, "fullScreenCloseButton"}, closeButton{this, "closeButton"};
  engine::Ref<engine::SceneObject> guildEventIconObj{this, "guildEventIconObj"};
  rx::SerialDisposable backKeyEvent;
};

}  // namespace common
