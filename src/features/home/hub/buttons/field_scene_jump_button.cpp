#include "features/home/hub/buttons/field_scene_jump_button.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "scene/navigation/transition.h"
#include "ui/messages/general_message.h"
#include "ui/sounds/control_sounds.h"

namespace home {

FieldSceneJumpButton::FieldSceneJumpButton() = default;
FieldSceneJumpButton::~FieldSceneJumpButton() = default;

void FieldSceneJumpButton::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) { Jump(); });
  SetActiveButton(false);
}

void FieldSceneJumpButton::SetLock(common::LockPtr value) {
  constexpr float kLockedAlpha = 0.4f;
  lock = std::move(value);
  canvasGroup->SetAlpha(IsUnlocked() ? 1 : kLockedAlpha);
}

void FieldSceneJumpButton::SetActiveButton(bool isShown) { button->Object().SetActive(isShown); }

void FieldSceneJumpButton::Jump() const {
  if (IsUnlocked()) {
    ui::Play(ui::SoundEffect::Decide);
    return scene::Transition::Jump(sceneName, sceneArg);
  }
  ui::Play(ui::SoundEffect::Cancel);
  if (const std::string why = lock->GetConditionText(); !why.empty()) ui::GeneralMessage::Instance().Post(why);
}

}  // namespace home
