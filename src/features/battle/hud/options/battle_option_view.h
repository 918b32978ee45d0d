// The auto, speed, camera, chat and menu buttons.

#pragma once

#include <optional>

#include "features/battle/hud/fading_view.h"
#include "features/battle/hud/rules/option_model.h"

namespace battle {

// Turns the clicks on five battle buttons into observables and lets its callers set what the
// buttons show and whether they react. OptionInteractor passes in the auto mode and the speed.
// OptionPresenter passes in the camera state and subscribes to the camera, chat and menu buttons
// and the back key. It also filters the auto and speed clicks before OptionInteractor receives
// them.
class BattleOptionView : public HudWidget {
 public:
  // These buttons are also disabled while the menus are hidden.
  void SetMenuButtonInteractable(bool on);
  void SetCameraButtonInteractable(bool on);
  void SetChatButtonInteractable(bool on);
  void OnChangeSafeMode(bool safe);

  // Passes the value straight to the button. Unlike the menu, camera and chat buttons, this one
  // has no flag below to combine it with.
  void SetAutoButtonInteractable(bool on) { autoButton->SetInteractable(on); }
  void SetHighSpeedButtonInteractable(bool on);
  void SetAllButtonsInteractable(bool on);
  void EnableCameraButton(bool on);  // whether the current camera can be changed

  void SetActiveHighSpeed(bool active) { speedButton->Object().SetActive(active); }
  void SetActiveMenu(bool active) { menuButton->Object().SetActive(active); }
  void ChangeAuto(AutoMode mode);  // explains a mode that differs from the last one
  void ChangeHighSpeed(HighSpeed speed);
  // OptionPresenter passes true for the dynamic camera types, so the mark is off both for the
  // static camera and for a type that can't be changed.
  void ChangeCameraOnDisp(bool isMoving) { cameraOn->SetActive(isMoving); }

  rx::Observable<rx::Unit> ObserveAutoModeClick() const { return autoButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveHighSpeedClick() const { return speedButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveCameraClick() const { return cameraButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveChatClick() const { return chatButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveMenuClick() const { return menuButton->ObserveClick(); }
  engine::Button& AutoButton() const { return *autoButton; }  // for tutorials
  rx::Disposable BindBackKey();

 private:
  void Created() override;
  void Refresh();

  engine::Ref<engine::Button> autoButton{this, "autoButton"};
  engine::Ref<engine::Text> autoLabel{this, "autoLabel"};
  engine::Ref<engine::SceneObject> autoEffect{this, "autoEffect"};
  engine::Ref<FadingText> autoNote{this, "autoNote"};
  engine::Ref<engine::Button> speedButton{this, "speedButton"};
  engine::Ref<engine::Text> speedLabel{this, "speedLabel"};
  engine::Ref<engine::SceneObject> speedEffect{this, "speedEffect"};
  engine::Ref<engine::SceneObject> speedEffectFirstGuide{this, "speedEffectFirstGuide"};
  engine::Ref<engine::Button> cameraButton{this, "cameraButton"};
  engine::Ref<engine::SceneObject> cameraOn{this, "cameraOn"};
  engine::Ref<engine::Button> chatButton{this, "chatButton"};
  engine::Ref<engine::Button> menuButton{this, "menuButton"};

  // Empty until a first mode is stored, so no AutoMode value has to stand for "nothing shown yet".
  std::optional<AutoMode> shownAutoMode;
  bool menuButtonInteractable = true;
  bool cameraButtonInteractable = true;
  bool chatButtonInteractable = true;
  bool isCameraChangeable = true;
  bool isHighSpeeding = false;
  bool isTapedSpeedButton = false;
  bool isMenuSafeMode = true;
};

}  // namespace battle
