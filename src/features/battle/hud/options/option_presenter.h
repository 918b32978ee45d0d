// Connects the option buttons with the camera, the chat and the retire dialog. Other classes handle the auto and speed
// buttons.

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/flow/endings/retire_interactor.h"
#include "figures/presets/battle_camera_data.h"

namespace proto {
enum ContentsType_Enum : int;
}

namespace battle {

class BattleOptionView;

// The functions of the battle camera for the camera button.
struct CameraOption {
  rx::Observable<figures::CameraType> types;  // emits the current type, then changes
  std::function<void()> useStaticCamera;
  std::function<void()> returnWaveBattleCamera;
};

class OptionPresenter : public IRetirePresenter, private engine::TaskOwner {
 public:
  OptionPresenter(const InputInteractable& inputInteractable, BattleOptionView& view, CameraOption camera,
                  proto::ContentsType_Enum contents);

  BattleOptionView& View() const { return view; }

  // Emits only if the menu accepts input.
  rx::Observable<rx::Unit> ObserveAutoModeClick() const;
  rx::Observable<rx::Unit> ObserveHighSpeedClick() const;
  rx::Observable<rx::Unit> ObserveRetireSelected() override { return retireSubject; }

 private:
  rx::Observable<rx::Unit> Accepted(const rx::Observable<rx::Unit>& clicks) const;
  void ShowCamera(figures::CameraType type);
  void ToggleCamera();
  engine::Task<> AskRetire();

  const InputInteractable& inputInteractable;
  BattleOptionView& view;
  CameraOption camera;
  const proto::ContentsType_Enum contents;
  bool isCameraStatic = false;
  rx::Subject<rx::Unit> retireSubject;
};

}  // namespace battle
