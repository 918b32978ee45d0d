/*
 * Gives each option button its action and its condition for accepting a click. Camera, chat and
 * menu clicks are handled here, while auto and speed clicks are only filtered and passed on to
 * subscribers. The camera state flows one way: camera.types reports a type, ShowCamera stores and
 * shows it, and ToggleCamera reads it at the next click.
 */
#include "features/battle/hud/options/option_presenter.h"

#include "app/save_data/save_data.h"
#include "audio/se_helper.h"
#include "features/battle/flow/endings/battle_dialog.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/social/chat/chat_window.h"

namespace battle {

using figures::CameraType;

OptionPresenter::OptionPresenter(const InputInteractable& inputInteractable, BattleOptionView& view,
                                 CameraOption camera, proto::ContentsType_Enum contents)
    : inputInteractable(inputInteractable), view(view), camera(std::move(camera)), contents(contents) {
  // The parameter `camera` has been moved from, so the member must be named through `this`.
  subscriptions << this->camera.types.Subscribe([this](CameraType type) { ShowCamera(type); });
  subscriptions << view.ObserveCameraClick().Subscribe([this](auto) { ToggleCamera(); });
  subscriptions << view.ObserveChatClick().Subscribe([&inputInteractable](auto) {
    if (!inputInteractable.IsEnabled()) return;
    audio::SeHelper::Select();
    social::ChatWindow::Open();
  });
  subscriptions << view.BindBackKey();
  RunOn(view.ObserveMenuClick(), [this] { return AskRetire(); });
}

rx::Observable<rx::Unit> OptionPresenter::ObserveAutoModeClick() const { return Accepted(view.ObserveAutoModeClick()); }

rx::Observable<rx::Unit> OptionPresenter::ObserveHighSpeedClick() const {
  return Accepted(view.ObserveHighSpeedClick());
}

// The filter comes before the sound, so a rejected click stays silent.
rx::Observable<rx::Unit> OptionPresenter::Accepted(const rx::Observable<rx::Unit>& clicks) const {
  return clicks.Where([&input = inputInteractable](auto) { return input.IsEnabledMenu(); }).Do([](auto) {
    audio::SeHelper::Select();
  });
}

void OptionPresenter::ShowCamera(CameraType type) {
  // Relies on Dynamic1 to Dynamic9 being consecutive in the enum. Any other type except Static
  // disables the button.
  const bool isDynamic = type >= CameraType::Dynamic1 && type <= CameraType::Dynamic9;
  isCameraStatic = type == CameraType::Static;
  view.ChangeCameraOnDisp(isDynamic);
  view.EnableCameraButton(isDynamic || isCameraStatic);
}

void OptionPresenter::ToggleCamera() {
  audio::SeHelper::Select();
  // Saves the state after the toggle: with the static camera on, it stores false and returns to
  // the wave camera. `isCameraStatic` itself changes when camera.types emits.
  app::SaveData::Instance().SetData(app::SaveDataKey::CameraTypeStatic, !isCameraStatic);
  if (isCameraStatic) return camera.returnWaveBattleCamera();
  camera.useStaticCamera();
}

engine::Task<> OptionPresenter::AskRetire() {
  if (!inputInteractable.IsEnabledMenu()) co_return;
  if (co_await BattleDialog::ConfirmRetire(contents)) retireSubject.OnNext({});
}

}  // namespace battle
