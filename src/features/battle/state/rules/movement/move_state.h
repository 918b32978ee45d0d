// The current move of a character. The character's controller owns it, so callbacks may capture the controller by
// reference.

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
  // Stops the move without calling a callback.
  void Release() {
    cancelAction = nullptr;
    deadCancelAction = nullptr;
    moveDisposer.Clear();
  }

  rx::SerialDisposable moveDisposer;
  glm::vec3 moveTargetPosition{0};
  std::function<void()> cancelAction;
  std::function<void()> deadCancelAction;  // called if the character dies during the move
  bool isWaveEnd = false;                  // true: the end of the move isn't reported

 private:
  // `action` is a copy, because the callback may release the move.
  void Finish(std::function<void()> action) {
    if (action) action();
    Release();
  }
};

}  // namespace battle
