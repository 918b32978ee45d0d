// What a task can wait for.

#pragma once

#include "engine/loop/frame_loop.h"
#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace engine {

Wait NextFrame();
Wait Frames(int count);                                   // 0 goes on at once
Wait Seconds(double seconds, Clock clock = Clock::Game);  // 0 goes on at once
Wait FixedStep();
Wait EndOfFrame();
Wait Until(std::function<bool()> done);  // asked now, then once a frame
Wait Never();                            // until whoever holds the task lets go

// The first value of a stream; fails with its error, or when it ends without one.
template <class T>
Task<T> FirstOf(rx::Observable<T> stream);
// The last value of a stream, once it ends.
template <class T>
Task<T> LastOf(rx::Observable<T> stream);
// The end of a stream, whatever it tells.
template <class T>
Task<> EndOf(rx::Observable<T> stream);

// All of them; the first failure fails it once all have ended.
Task<> WhenAll(std::vector<Task<>> tasks);
template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks);
// The index of the first one done. The others go on as long as somebody holds them.
Task<size_t> WhenAny(std::vector<Task<>> tasks);

// The task as a stream: its result and the end. Each subscription starts it anew and ends it with itself.
template <class T>
rx::Observable<T> FromTask(std::function<Task<T>()> start);
rx::Observable<rx::Unit> FromTask(std::function<Task<>()> start);

// Runs work on another thread; the result arrives on the main thread, at the start of a frame.
template <class F, class R = std::invoke_result_t<F>>
Task<R> OnWorker(F work);

// ---- definitions

// Fails the waiter when a stream ends without the value it was asked for.
std::exception_ptr NoValue();

template <class T>
Task<T> FirstOf(rx::Observable<T> stream) {
  return LastOf(stream.First());
}

template <class T>
Task<T> LastOf(rx::Observable<T> stream) {
  std::optional<T> last;
  std::exception_ptr problem;
  co_await Wait([&](std::function<void()> over) {
    return stream.Subscribe([&](const T& value) { last = value; },
                            [&, over](std::exception_ptr e) { problem = e, over(); }, over);
  });
  if (problem) std::rethrow_exception(problem);
  if (!last) std::rethrow_exception(NoValue());
  co_return *last;
}

template <class T>
Task<> EndOf(rx::Observable<T> stream) {
  std::exception_ptr problem;
  co_await Wait([&](std::function<void()> over) {
    return stream.Subscribe({}, [&, over](std::exception_ptr e) { problem = e, over(); }, over);
  });
  if (problem) std::rethrow_exception(problem);
}

template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks) {
  std::vector<T> results;
  std::exception_ptr problem;
  for (const auto& task : tasks) {
    try {
      results.push_back(co_await task);
    } catch (...) {
      if (!problem) problem = std::current_exception();
    }
  }
  if (problem) std::rethrow_exception(problem);
  co_return results;
}

template <class T>
rx::Observable<T> FromTask(std::function<Task<T>()> start) {
  return rx::Observable<T>::Create([start = std::move(start)](const rx::SinkPtr<T>& sink) {
    const Task<T> task = start();
    sink->Owns(task.Owned());
    sink->Owns(task.OnDone([sink, task] {
      if (task.HasFailed()) return sink->OnError(task.Error());
      sink->OnNext(task.Get());
      sink->OnCompleted();
    }));
  });
}

// Where workers run; `work` must not throw.
void RunOnWorker(std::function<void()> work);

template <class F, class R>
Task<R> OnWorker(F work) {
  const TaskSource<R> source;
  RunOnWorker([source, work = std::move(work), post = FrameLoop::Current().Poster()]() mutable {
    std::function<void()> tell;
    try {
      if constexpr (std::is_void_v<R>) {
        work();
        tell = [source] { source.SetResult(); };
      } else {
        tell = [source, result = std::make_shared<R>(work())] { source.SetResult(std::move(*result)); };
      }
    } catch (...) {
      tell = [source, problem = std::current_exception()] { source.SetError(problem); };
    }
    post(std::move(tell));
  });
  return source.GetTask();
}

}  // namespace engine
