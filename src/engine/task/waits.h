// Functions that tasks can await.

#pragma once

#include "engine/loop/frame_loop.h"
#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace engine {

Wait NextFrame();
Wait Frames(int count);                                   // 0 continues at once
Wait Seconds(double seconds, Clock clock = Clock::Game);  // 0 continues at once
Wait FixedStep();
Wait EndOfFrame();
Wait Until(std::function<bool()> done);  // tests the condition now, then once a frame
Wait Never();                            // never resumes; only cancellation ends the task

// Returns the first value of a stream. Throws if the stream fails, or completes without a value.
template <class T>
Task<T> FirstOf(rx::Observable<T> stream);
// Returns the last value of a stream when it completes.
template <class T>
Task<T> LastOf(rx::Observable<T> stream);
// Waits until a stream completes, ignoring its values.
template <class T>
Task<> EndOf(rx::Observable<T> stream);

// Waits until all tasks are done, then throws the first failure if there was one.
Task<> WhenAll(std::vector<Task<>> tasks);
template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks);
// Returns the index of the first task that is done. The others continue as long as there are references to them.
Task<size_t> WhenAny(std::vector<Task<>> tasks);

// Converts a task to a stream that emits its result and completes. Each subscription starts a new task, and cancels it
// when disposed.
template <class T>
rx::Observable<T> FromTask(std::function<Task<T>()> start);
rx::Observable<rx::Unit> FromTask(std::function<Task<>()> start);

// Runs a function on a worker thread. The result arrives on the main thread at the start of a frame.
template <class F, class R = std::invoke_result_t<F>>
Task<R> OnWorker(F work);

// ---- Definitions.

// The error for a stream that completes without the expected value.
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

// Runs `work` on a worker thread; it must not throw.
void RunOnWorker(std::function<void()> work);

template <class F, class R>
Task<R> OnWorker(F work) {
  struct Job {
    F work;
    TaskSource<R> source = {};
    std::function<void()> tell = {};
  };
  auto made = std::make_shared<Job>(std::move(work));
  const Task<R> task = made->source.GetTask();
  RunOnWorker([job = std::move(made), post = FrameLoop::Current().Poster()]() mutable {
    const TaskSource<R>& source = job->source;
    try {
      if constexpr (std::is_void_v<R>) {
        job->work();
        job->tell = [&source] { source.SetResult(); };
      } else {
        job->tell = [&source, result = std::make_shared<R>(job->work())] { source.SetResult(std::move(*result)); };
      }
    } catch (...) {
      job->tell = [&source, problem = std::current_exception()] { source.SetError(problem); };
    }
    // The worker gives up its reference, so that the result and the captures are destroyed on the main thread.
    post([job = std::move(job)] { job->tell(); });
  });
  return task;
}

}  // namespace engine
