// Base of whatever owns subscriptions and tasks: presenters, components, scenes, dialogs. It disposes both.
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
  // Owns what is disposed with it: `Subscriptions() << …`.
  rx::CompositeDisposable& Subscriptions() { return subscriptions; }

  // Keeps the task running, and cancels it when the owner is destroyed. A failure is logged.
  template <class T>
  void Run(const Task<T>& task) {
    subscriptions << task.Owned();
  }

  // Runs `start(value)` or `start()` for each value, except for those that come while the last task still runs. A task
  // that fails is logged, and the next value starts a new one.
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
  // A derived class's members are destroyed first. If a task's guards use them, call subscriptions.Dispose() earlier.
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
