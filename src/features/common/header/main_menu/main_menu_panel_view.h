// The panel of the main menu, which leads to every part of the game. Its entries are the ContentButtonViews of its
// layout.

#pragma once

#include "engine/scene/component.h"
#include "features/common/unlocks/rules/content_type.h"

namespace engine {
class Button;
}
namespace ui {
class TweenInvokerForWindow;
}

namespace common {

class ContentButtonView;

class MainMenuPanelView : public engine::Component {
 public:
  MainMenuPanelView();
  ~MainMenuPanelView() override;

  // The contents to which it leads; for badges, which are shown before a panel is made.
  static std::vector<ContentType::Enum> Contents();

  void Open(bool isAnimated);
  void Close();

  std::vector<ContentButtonView*> Buttons() const;
  void SetActiveGuildEventIcon(bool isActive);

 protected:
  void Created() override;

 private:
  engine::Ref<ui::TweenInvokerForWindow> animation{this, "animation", engine::OnSelf};
  engine::Ref<engine::Button> fullScreenCloseButton{this, "fullScreenCloseButton"}, closeButton{this, "closeButton"};
  engine::Ref<engine::SceneObject> guildEventIconObj{this, "guildEventIconObj"};
  rx::SerialDisposable backKeyEvent;
};

}  // namespace common
