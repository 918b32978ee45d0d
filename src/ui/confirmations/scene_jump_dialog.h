// Shows a message with up to three buttons that lead to other screens, such as those where a currency can be spent. The
// caller defines their actions; the dialog stays open.

#pragma once

#include <vector>

#include "engine/graphics/sprite.h"
#include "ui/dialogs/button_dialog.h"

namespace engine {
class Image;
}

namespace ui {

struct SceneJump {
  engine::SpritePtr icon;
  std::string sceneName;
  std::function<void()> tapped = {};
};

class SceneJumpButtonView : public engine::Component {
 public:
  SceneJumpButtonView();
  ~SceneJumpButtonView() override;
  void Show(const SceneJump& next);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon", engine::Under{"button"}};
  engine::Ref<engine::Text> text{this, "text", engine::Under{"button"}};
  std::function<void()> tapped;
};

class ConfirmSceneJumpDialogView : public ButtonDialogView {
 public:
  struct Content {
    std::string body;
    std::vector<SceneJump> jumps;
  };

  ConfirmSceneJumpDialogView();
  ~ConfirmSceneJumpDialogView() override;
  void Show(const Content& content);

 private:
  engine::Ref<engine::Text> body{this, "body"};
  engine::RefList<SceneJumpButtonView> jumps{this, "jumps", 3};
};

using ConfirmSceneJumpDialog = ButtonDialog<ConfirmSceneJumpDialogView>;

}  // namespace ui
