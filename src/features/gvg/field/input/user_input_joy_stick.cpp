#include "features/gvg/field/input/user_input_joy_stick.h"

#include "features/gvg/field/rules/stick.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {

void UserInputJoyStick::Initialize(UserInput& input, WarManager& manager, PlayerMove& route) {
  userInput = input;
  warManager = manager;
  move = route;
  isLock = false;
}

void UserInputJoyStick::SetLock(bool locked) {
  if (locked && sent) Release();
  isLock = locked;
  stick->Object().SetActive(!locked);
}

void UserInputJoyStick::Update() {
  if (isLock) return;
  const glm::vec3 direction = stick->GetInput();
  // A stick that is held during a penalty works as soon as the player may walk.
  const auto player = WarSgl::Instance().GetPlayer();
  const bool mayWalk = player && player->state == ePlayerState::Field && player->exitPenaltySec == 0;
  if (mayWalk && direction != glm::vec3(0)) {
    Hold(StickDirection(direction.x, direction.z));
  } else if (sent) {
    Release();
  }
}

void UserInputJoyStick::Hold(int direction) {
  constexpr double kInterval = 0.1;
  const double now = engine::FrameLoop::Current().Time().game;
  if (sent == direction || (sent && now - sentAt <= kInterval)) return;
  if (!sent) {
    userInput->SetTapLock(true);
    move->ResetRoutePaths();
    warManager->HideTapIcon();
    holds.OnNext({});
  }
  sent = direction;
  sentAt = now;
  WebuSocketManager::Instance().SendVirtualStick(static_cast<uint8_t>(direction));
}

void UserInputJoyStick::Release() {
  sent.reset();
  userInput->SetTapLock(false);
  WebuSocketManager::Instance().SendVirtualStick(kVirtualStickOff);
  warManager->SendDash(false);
}

}  // namespace gvg
