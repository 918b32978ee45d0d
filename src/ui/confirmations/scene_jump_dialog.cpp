#include "ui/confirmations/scene_jump_dialog.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/dialogs/show_rows.h"

namespace ui {

SceneJumpButtonView::SceneJumpButtonView() = default;
SceneJumpButtonView::~SceneJumpButtonView() = default;

void SceneJumpButtonView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (const auto action = tapped) action();
  });
}

void SceneJumpButtonView::Show(const SceneJump& next) {
  icon->SetSprite(next.icon);
  text->SetText(next.sceneName);
  tapped = next.tapped;
}

ConfirmSceneJumpDialogView::ConfirmSceneJumpDialogView() = default;
ConfirmSceneJumpDialogView::~ConfirmSceneJumpDialogView() = default;

void ConfirmSceneJumpDialogView::Show(const Content& content) {
  body->SetText(content.body);
  ShowRows(jumps, content.jumps);
}

}  // namespace ui
