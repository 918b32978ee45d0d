// The party chooses a stage and gets ready. The leader calls absent members, and starts.

#pragma once

#include "engine/task/task_owner.h"

namespace social {

struct Lobby;

class Waiting : public engine::TaskOwner {
 public:
  explicit Waiting(Lobby& lobby);

  bool HasCalled() const { return hasCalled; }  // the leader has just called absent members

 private:
  void OpenSelector();
  engine::Task<> SelectStage(uint32_t chosen);
  engine::Task<> PressStart();
  engine::Task<> CallOthers();
  engine::Task<> WaitForOthers();
  engine::Task<> Start();

  Lobby& lobby;
  bool hasCalled = false;
  rx::SerialDisposable selector;
};

}  // namespace social
