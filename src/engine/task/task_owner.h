// The base class of everything that owns subscriptions and tasks, such as presenters, components and scenes. They end
// with it:
//
//   LevelPresenter::LevelPresenter(LevelView& view) {
//     Run(LoadAsync());
//     RunOn(view.ObserveDecided(), [this] { return LevelUp(); });  // clicks are ignored while it runs
//   }

#pragma once

#include <type_traits>

#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace engine {

class TaskOwner {
 public:
  // Everything added here is disposed with the owner: `Subscriptions() << …`.
  rx::CompositeDisposable& Subscriptions() { return subscriptions; }

  // Runs a task, which is cancelled when the owner is destroyed. A failure is logged.
  template <class T>
  void Run(const Task<T>& task) {
    subscriptions << task.Owned();
  }

  // Calls `start(value)` or `start()` for each value, and ignores values while the task from the last one is running. A
  // failed task is logged, and the next value starts a new one.
  template <class T, class Start>
  void RunOn(const rx::Observable<T>& stream, Start start) {
    const auto turns = std::make_shared<Turns>();
    subscriptions << [turns] { turns->running.Dispose(); };
    subscriptions << stream.Subscribe([turns, start = std::move(start)](const T& value) {
      Turns::Take(turns, [&] {
        if constexpr (std::is_invocable_v<const Start&, const T&>) {
          return start(value).State();
        } else {
          return start().State();
        }
      });
    });
  }

 protected:
  TaskOwner() = default;
  // A derived class's members are destroyed before this. If the guards of its tasks use them, call
  // subscriptions.Dispose() in its destructor.
  ~TaskOwner() = default;

  rx::CompositeDisposable subscriptions;

 private:
  struct Turns {
    static void Take(std::shared_ptr<Turns> turns, const std::function<std::shared_ptr<TaskState>()>& start);
    rx::SerialDisposable running;
    bool isBusy = false;
  };
};

}  // namespace engine
