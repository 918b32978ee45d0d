#include "engine/task/task_owner.h"

#include "engine/loop/callback_list.h"

namespace engine {

// Takes `turns` as a shared_ptr, since the task may destroy the owner before its first wait.
void TaskOwner::Turns::Take(std::shared_ptr<Turns> turns, const std::function<std::shared_ptr<TaskState>()>& start) {
  if (std::exchange(turns->isBusy, true)) return;
  std::shared_ptr<TaskState> task;
  RunContained([&] { task = start(); });
  if (!task) {
    turns->isBusy = false;
    return;
  }
  const auto finish = [weak = std::weak_ptr(turns)] {
    if (const auto alive = weak.lock()) alive->isBusy = false;
  };
  task->OnDone(finish).Forget();
  turns->running = task->Owned();
}

}  // namespace engine
