// Asynchronous work on the main thread: a coroutine type for tasks and for routines over several frames.
//
//   Task<int> CountDown(engine::Weak<Label> label) {
//     for (int left = 3; left > 0; --left) {
//       if (label) label->SetText(std::to_string(left));
//       co_await Seconds(1);
//     }
//     co_return 0;
//   }
//
// Pass arguments by value, unless the caller awaits the task at once. Never write a coroutine as a lambda with
// captures. A task starts at once and suspends only if it must wait. Several tasks may await the same one; they resume
// in the frame in which it completes. Tasks are reference-counted: releasing the last reference cancels the task where
// it waits, and releases its guards in reverse order. Forget() lets it run without a reference until the next soft
// reset. An unobserved failure is logged.

#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/checked.h"
#include "engine/rx/disposable.h"

namespace engine {

// The state of a task without its result type.
class TaskState : public std::enable_shared_from_this<TaskState> {
 public:
  TaskState() = default;
  virtual ~TaskState();
  TaskState(const TaskState&) = delete;
  TaskState& operator=(const TaskState&) = delete;

  bool IsDone() const { return done; }
  bool HasFailed() const { return error != nullptr; }
  const std::exception_ptr& Error() const { return error; }
  void RethrowError();

  // Calls `then` when the task is done, or at once if it already is.
  rx::Disposable OnDone(std::function<void()> then);
  void Dispose();
  void Forget();
  rx::Disposable Owned();

  // For the coroutine, and for code that completes a task by hand.
  void Resume();
  void Suspended() { suspended = true; }
  void SetFrame(std::coroutine_handle<> handle) { frame = handle; }
  void Finish(std::exception_ptr problem = nullptr);
  void FrameEnded() { frame = nullptr; }
  void Notify();

 private:
  std::coroutine_handle<> frame;
  std::exception_ptr error;
  std::vector<std::shared_ptr<std::function<void()>>> waiting;
  bool suspended = false;
  bool done = false;
  bool disposing = false;
  bool errorSeen = false;
  bool forgotten = false;
};

template <class T>
struct TaskResult : TaskState {
  std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState {};

// The base of all awaitables. `begin` subscribes to something, and receives the callback that resumes the task.
class [[nodiscard]] Wait {
 public:
  using Begin = std::function<rx::Disposable(std::function<void()> over)>;

  explicit Wait(Begin begin) : begin(std::move(begin)) {}
  ~Wait();
  Wait(const Wait&) = delete;
  Wait& operator=(const Wait&) = delete;

  bool await_ready() const { return !begin; }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> handle) {
    return Suspend(*handle.promise().state);
  }
  void await_resume() const {}

 private:
  struct Signal;
  bool Suspend(TaskState& task);

  Begin begin;
  std::shared_ptr<Signal> signal;
  rx::Disposable registration;
};

namespace detail {

[[noreturn]] void ThrowEmptyTask();

// Awaits a task and returns its result.
template <class T>
class TaskAwaiter : public Wait {
 public:
  explicit TaskAwaiter(std::shared_ptr<TaskResult<T>> task)
      : Wait([task = task.get()](auto over) { return task->OnDone(std::move(over)); }), task(std::move(task)) {}

  bool await_ready() const { return task->IsDone(); }
  T await_resume() const {
    task->RethrowError();
    if constexpr (std::is_void_v<T>)
      return;
    else if constexpr (std::is_copy_constructible_v<T>)
      return *task->value;
    else
      return std::move(*task->value);
  }

 private:
  std::shared_ptr<TaskResult<T>> task;
};

}  // namespace detail

template <class T = void>
class [[nodiscard]] Task {
 public:
  using Result = T;
  struct Promise;
  using promise_type = Promise;

  Task() = default;  // an empty task; awaiting it is an error
  explicit Task(std::shared_ptr<TaskResult<T>> state) : state(std::move(state)) {}

  explicit operator bool() const { return state != nullptr; }
  bool IsDone() const { return state->IsDone(); }
  bool HasFailed() const { return state->HasFailed(); }
  const std::exception_ptr& Error() const { return state->Error(); }
  // Returns the result of a completed task, or throws its failure.
  decltype(auto) Get() const {
    state->RethrowError();
    if constexpr (!std::is_void_v<T>) return static_cast<const T&>(*state->value);
  }

  rx::Disposable OnDone(std::function<void()> then) const { return state->OnDone(std::move(then)); }
  // Cancels the task at its next suspension. Tasks that await it receive Cancelled.
  void Dispose() const {
    if (state) state->Dispose();
  }
  void Forget() const { state->Forget(); }
  // Returns a handle that cancels the task when disposed: `subscriptions << LoadAsync().Owned()`.
  rx::Disposable Owned() const { return state->Owned(); }

  detail::TaskAwaiter<T> operator co_await() const {
    if (!state) detail::ThrowEmptyTask();
    return detail::TaskAwaiter<T>(state);
  }
  std::shared_ptr<TaskState> State() const { return state; }

 private:
  CheckedShared<TaskResult<T>> state;
};

namespace detail {

template <class T>
struct PromiseBase {
  // A plain pointer, as the state owns the coroutine.
  TaskResult<T>* state = nullptr;

  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_never final_suspend() noexcept {
    state->FrameEnded();
    return {};
  }
  void unhandled_exception() { state->Finish(std::current_exception()); }
};

}  // namespace detail

template <class T>
struct Task<T>::Promise : detail::PromiseBase<T> {
  Task get_return_object() {
    auto result = std::make_shared<TaskResult<T>>();
    this->state = result.get();
    result->SetFrame(std::coroutine_handle<Promise>::from_promise(*this));
    return Task(std::move(result));
  }
  template <class V>
  void return_value(V&& value) {
    this->state->value.emplace(std::forward<V>(value));
    this->state->Finish();
  }
};

template <>
struct Task<void>::Promise : detail::PromiseBase<void> {
  Task get_return_object() {
    auto result = std::make_shared<TaskResult<void>>();
    state = result.get();
    result->SetFrame(std::coroutine_handle<Promise>::from_promise(*this));
    return Task(std::move(result));
  }
  void return_void() { state->Finish(); }
};

// A task that is completed by a call instead of a coroutine. Only the first completion counts.
template <class T = void>
class TaskSource {
 public:
  Task<T> GetTask() const { return Task<T>(state); }
  bool IsDone() const { return state->IsDone(); }

  template <class... V>
  bool SetResult(V&&... value) const {
    if (state->IsDone()) return false;
    if constexpr (!std::is_void_v<T>) state->value.emplace(std::forward<V>(value)...);
    return Complete(nullptr);
  }
  bool SetError(std::exception_ptr problem) const { return !state->IsDone() && Complete(problem); }

 private:
  bool Complete(std::exception_ptr problem) const {
    const auto keep = state;
    keep->Finish(problem);
    keep->Notify();
    return true;
  }

  std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
};

template <class T>
Task<std::decay_t<T>> Finished(T&& value) {
  TaskSource<std::decay_t<T>> source;
  source.SetResult(std::forward<T>(value));
  return source.GetTask();
}
inline Task<> Finished() {
  TaskSource<> source;
  source.SetResult();
  return source.GetTask();
}

// Cancels all tasks that run after Forget(), the latest first.
void CancelForgottenTasks();

}  // namespace engine
