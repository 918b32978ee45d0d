// Connects the option buttons to the camera, the chat and the retire dialog, and passes on auto and speed clicks.

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/flow/endings/retire_interactor.h"
#include "figures/presets/battle_camera_data.h"

namespace battle {

class BattleOptionView;

// What the camera button needs of the battle camera.
struct CameraOption {
  rx::Observable<figures::CameraType> types;  // the current one, then changes
  std::function<void()> useStaticCamera;
  std::function<void()> returnWaveBattleCamera;
};

class OptionPresenter : public IRetirePresenter, private engine::TaskOwner {
 public:
  OptionPresenter(const InputInteractable& inputInteractable, BattleOptionView& view, CameraOption camera);

  BattleOptionView& View() const { return view; }

  // Only while the menu accepts input.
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
  bool isCameraStatic = false;
  rx::Subject<rx::Unit> retireSubject;
};

}  // namespace battle
