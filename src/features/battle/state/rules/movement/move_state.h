// The move that a character controller is making. The controller owns it, so the callbacks may capture it by reference.

#pragma once

#include <functional>
#include <glm/vec3.hpp>

#include "engine/rx/disposable.h"

namespace battle {

struct MoveState {
  void Cancel() {
    isWaveEnd = false;
    Finish(cancelAction);
  }
  void DeadCancel() { Finish(deadCancelAction); }
  // Stops the move without a callback.
  void Release() {
    cancelAction = nullptr;
    deadCancelAction = nullptr;
    moveDisposer.Clear();
  }

  rx::SerialDisposable moveDisposer;
  glm::vec3 moveTargetPosition{0};
  std::function<void()> cancelAction;
  std::function<void()> deadCancelAction;  // when death cuts the move off
  bool isWaveEnd = false;                  // then its end is not reported

 private:
  // By value: the callback may release the move itself.
  void Finish(std::function<void()> action) {
    if (action) action();
    Release();
  }
};

}  // namespace battle
