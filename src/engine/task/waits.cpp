#include "engine/task/waits.h"

#include "engine/errors.h"

namespace engine {
namespace {

// Returns a wait that is already over.
Wait Over() {
  return Wait([](std::function<void()> over) {
    over();
    return rx::Disposable();
  });
}

}  // namespace

Wait NextFrame() { return Frames(1); }

Wait Frames(int count) {
  if (count <= 0) return Over();
  return Wait([count](auto over) { return FrameLoop::Current().AfterFrames(count, std::move(over)); });
}

Wait Seconds(double seconds, Clock clock) {
  if (!(seconds > 0)) return Over();
  return Wait(
      [seconds, clock](auto over) { return FrameLoop::Current().AfterSeconds(seconds, std::move(over), clock); });
}

Wait FixedStep() {
  return Wait([](auto over) { return FrameLoop::Current().Once(Phase::FixedStep, std::move(over)); });
}

Wait EndOfFrame() {
  return Wait([](auto over) { return FrameLoop::Current().Once(Phase::EndOfFrame, std::move(over)); });
}

Wait Until(std::function<bool()> done) {
  return Wait([done = std::move(done)](std::function<void()> over) {
    if (done()) {
      over();
      return rx::Disposable();
    }
    return FrameLoop::Current().Every(Phase::Routines, [done, over = std::move(over)] {
      if (done()) over();
    });
  });
}

Wait Never() {
  return Wait([](auto) { return rx::Disposable(); });
}

Task<> WhenAll(std::vector<Task<>> tasks) {
  std::exception_ptr problem;
  for (const auto& task : tasks) {
    try {
      co_await task;
    } catch (...) {
      if (!problem) problem = std::current_exception();
    }
  }
  if (problem) std::rethrow_exception(problem);
}

Task<size_t> WhenAny(std::vector<Task<>> tasks) {
  size_t first = tasks.size();
  if (tasks.empty()) throw ArgumentError("There is nothing to wait for.", "tasks");
  co_await Wait([&](std::function<void()> over) {
    const auto ends = std::make_shared<rx::CompositeDisposable>();
    for (size_t i = 0; i < tasks.size() && first == tasks.size(); ++i) {
      *ends << tasks[i].OnDone([&first, i, over, none = tasks.size()] {
        if (first != none) return;
        first = i;
        over();
      });
    }
    return rx::Disposable([ends] { ends->Dispose(); });
  });
  tasks[first].Get();
  co_return first;
}

rx::Observable<rx::Unit> FromTask(std::function<Task<>()> start) {
  return rx::Observable<rx::Unit>::Create([start = std::move(start)](const rx::SinkPtr<rx::Unit>& sink) {
    const Task<> task = start();
    sink->Owns(task.Owned());
    sink->Owns(task.OnDone([sink, task] {
      if (task.HasFailed()) return sink->OnError(task.Error());
      sink->OnNext({});
      sink->OnCompleted();
    }));
  });
}

std::exception_ptr NoValue() { return std::make_exception_ptr(InvalidOperation("The stream ended without a value.")); }

}  // namespace engine
