#include "engine/task/task.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/loop/frame_loop.h"

namespace engine {

namespace {

// Tasks that run after Forget(), owned by the frame loop; main thread only.
std::vector<TaskState*>& ForgottenTasks() {
  static std::vector<TaskState*> tasks;
  return tasks;
}

}  // namespace

void CancelForgottenTasks() {
  while (!ForgottenTasks().empty()) {
    TaskState* const task = ForgottenTasks().back();
    ForgottenTasks().pop_back();
    task->Dispose();
  }
}

void detail::ThrowEmptyTask() {
  throw NullReference("An empty task was awaited; test it where it may not have begun.");
}

TaskState::~TaskState() {
  if (forgotten && !done) std::erase(ForgottenTasks(), this);
  if (frame) std::exchange(frame, nullptr).destroy();
  if (error && !errorSeen) LogException(error);
}

void TaskState::RethrowError() {
  errorSeen = true;
  if (error) std::rethrow_exception(error);
  if (!done) throw InvalidOperation("The task is not done yet; await it or ask IsDone().");
}

rx::Disposable TaskState::OnDone(std::function<void()> then) {
  if (done) {
    then();
    return rx::Disposable();
  }
  const auto entry = std::make_shared<std::function<void()>>(std::move(then));
  waiting.push_back(entry);
  return rx::Disposable([weak = std::weak_ptr(entry)] {
    if (const auto gone = weak.lock()) *gone = nullptr;
  });
}

void TaskState::Resume() {
  if (!suspended) return;
  const auto keep = shared_from_this();
  suspended = false;
  frame.resume();
  if (done) return Notify();
  if (disposing) Dispose();
}

void TaskState::Dispose() {
  if (done) return;
  disposing = true;
  if (!suspended && frame) return;  // a running coroutine is destroyed at its next suspension
  const auto keep = shared_from_this();
  suspended = false;
  if (frame) std::exchange(frame, nullptr).destroy();
  Finish(std::make_exception_ptr(Cancelled()));
  Notify();
}

void TaskState::Forget() {
  if (done || std::exchange(forgotten, true)) return;
  ForgottenTasks().push_back(this);
  FrameLoop::Current().Keep(shared_from_this());
}

rx::Disposable TaskState::Owned() {
  if (done) return rx::Disposable();
  // Release the task as soon as it is done, so that a failure is logged then and not when the owner is destroyed.
  const auto held = std::make_shared<std::shared_ptr<TaskState>>(shared_from_this());
  OnDone([weak = std::weak_ptr(held)] {
    if (const auto task = weak.lock()) task->reset();
  }).Forget();
  return rx::Disposable([held] {
    if (const auto task = std::exchange(*held, nullptr)) task->Dispose();
  });
}

void TaskState::Finish(std::exception_ptr problem) {
  if (done) return;
  error = problem;
  done = true;
  if (forgotten) std::erase(ForgottenTasks(), this);
}

void TaskState::Notify() {
  for (const auto& entry : std::exchange(waiting, {})) {
    if (const auto then = std::exchange(*entry, nullptr)) RunContained(then);
  }
  if (forgotten && FrameLoop::Exists()) FrameLoop::Current().Release(this);
}

namespace {

// Detects a loop that never suspends, by the number of waits that were over at once in this frame. It would freeze the
// client.
bool IsSpinning() {
  constexpr int kMostAtOnce = 10'000;
  static uint64_t frame = 0;
  static int count = 0;
  if (!FrameLoop::Exists()) return false;
  if (std::exchange(frame, FrameLoop::Current().Time().frame) != frame) count = 0;
  if (++count < kMostAtOnce) return false;
  if (count == kMostAtOnce) LogError("A task loops without waiting. It goes on in the next frame.");
  return true;
}

}  // namespace

struct Wait::Signal {
  std::weak_ptr<TaskState> task;
  bool armed = false;
  bool over = false;
};

Wait::~Wait() {
  if (signal) signal->over = true;  // nobody is waiting any more
  registration.Dispose();
}

bool Wait::Suspend(TaskState& task) {
  signal = std::make_shared<Signal>();
  signal->task = task.weak_from_this();
  const auto over = [signal = signal] {
    if (std::exchange(signal->over, true) || !signal->armed) return;
    if (const auto waiting = signal->task.lock()) waiting->Resume();
  };
  registration = begin(over);
  if (signal->over) {
    if (!IsSpinning()) return false;
    registration.Dispose();
    signal->over = false;
    registration = FrameLoop::Current().AfterFrames(1, over);
  }
  signal->armed = true;
  task.Suspended();
  return true;
}

}  // namespace engine
