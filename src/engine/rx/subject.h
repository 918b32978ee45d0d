// Streams that code publishes to.

#pragma once

#include <deque>
#include <limits>

#include "engine/rx/observable.h"

namespace engine::rx {

// Emits to the current observers and remembers only its completion. An observer added during an emission first
// receives the next value; a disposed one receives nothing more.
template <class T>
class Subject {
 public:
  void OnNext(const T& value) const {
    core->Publish([&](const Observer<T>& to) { to.OnNext(value); });
  }
  void OnError(std::exception_ptr problem) { core->End(problem); }
  void OnCompleted() { core->End(nullptr); }
  bool IsEnded() const { return core->ended; }
  bool HasObservers() const { return !core->listeners.empty(); }

  Disposable Subscribe(Observer<T> observer) const { return Core::Subscribe(core, std::move(observer)); }
  Disposable Subscribe(std::function<void(const T&)> next, std::function<void(std::exception_ptr)> error = {},
                       std::function<void()> completed = {}) const {
    return Subscribe(Observer<T>{std::move(next), std::move(error), std::move(completed)});
  }
  Observable<T> Observe() const {
    return Observable<T>([core = core](Observer<T> observer) { return Core::Subscribe(core, std::move(observer)); });
  }
  operator Observable<T>() const { return Observe(); }

 private:
  struct Listener {
    Observer<T> observer;
    Disposable handle;
    bool active = true;
  };

  // Outlives the subject during an emission, since an observer may destroy the owner.
  struct Core : std::enable_shared_from_this<Core> {
    std::vector<std::shared_ptr<Listener>> listeners;
    std::exception_ptr error;
    int publishing = 0;
    bool ended = false;
    bool stale = false;  // some listeners are disposed but still in place

    static Disposable Subscribe(const std::shared_ptr<Core>& core, Observer<T> observer) {
      if (core->ended) {
        core->error ? observer.OnError(core->error) : observer.OnCompleted();
        return Disposable();
      }
      const auto listener = std::make_shared<Listener>(Listener{std::move(observer), {}, true});
      core->listeners.push_back(listener);
      listener->handle = Disposable([core = std::weak_ptr(core), listener = std::weak_ptr(listener)] {
        if (const auto gone = listener.lock()) gone->active = false;
        if (const auto from = core.lock()) from->Sweep();
      });
      return listener->handle;
    }

    // During an emission listeners stay in place: they may be running.
    void Sweep() {
      stale = publishing > 0;
      if (stale) return;
      std::vector<std::shared_ptr<Listener>> gone;  // dropped last: their destructors may re-enter
      for (auto& each : listeners) {
        if (!each->active) gone.push_back(std::move(each));
      }
      std::erase(listeners, nullptr);
    }

    template <class Tell>
    void Publish(const Tell& tell) {
      if (ended || listeners.empty()) return;
      struct Telling {
        std::shared_ptr<Core> core;
        explicit Telling(std::shared_ptr<Core> c) : core(std::move(c)) { ++core->publishing; }
        ~Telling() {
          if (--core->publishing == 0 && core->stale) core->Sweep();
        }
      } telling(this->shared_from_this());
      const size_t count = listeners.size();
      for (size_t i = 0; i < count; ++i) {
        const Listener& listener = *listeners[i];
        if (listener.active) tell(listener.observer);
      }
    }

    void End(std::exception_ptr problem) {
      if (std::exchange(ended, true)) return;
      error = problem;
      const auto keep = this->shared_from_this();
      const auto last = publishing > 0 ? listeners : std::exchange(listeners, {});
      for (const auto& listener : last) {
        if (!std::exchange(listener->active, false)) continue;
        listener->handle.Dispose();
        problem ? listener->observer.OnError(problem) : listener->observer.OnCompleted();
      }
    }
  };

  std::shared_ptr<Core> core = std::make_shared<Core>();
};

// Replays earlier values to late subscribers (all, or the last `memory` values), and its completion.
template <class T>
class ReplaySubject {
 public:
  explicit ReplaySubject(size_t memory = std::numeric_limits<size_t>::max()) : state(std::make_shared<State>()) {
    state->memory = memory;
  }

  void OnNext(const T& value) const {
    if (state->live.IsEnded()) return;
    state->told.push_back(value);
    if (state->told.size() > state->memory) state->told.pop_front();
    state->live.OnNext(value);
  }
  void OnError(std::exception_ptr problem) { state->live.OnError(problem); }
  void OnCompleted() { state->live.OnCompleted(); }
  bool IsEnded() const { return state->live.IsEnded(); }

  Observable<T> Observe() const {
    return Observable<T>::Create([state = state](const SinkPtr<T>& sink) {
      for (const auto& value : std::deque<T>(state->told)) sink->OnNext(value);
      if (!sink->IsEnded())
        sink->Owns(state->live.Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
    });
  }
  operator Observable<T>() const { return Observe(); }
  Disposable Subscribe(std::function<void(const T&)> next, std::function<void(std::exception_ptr)> error = {},
                       std::function<void()> completed = {}) const {
    return Observe().Subscribe(std::move(next), std::move(error), std::move(completed));
  }

 private:
  struct State {
    Subject<T> live;
    std::deque<T> told;
    size_t memory;
  };
  std::shared_ptr<State> state;
};

// Always has a value, and sends every publication, equal or not.
template <class T>
class BehaviorSubject : public ReplaySubject<T> {
 public:
  explicit BehaviorSubject(T initial) : ReplaySubject<T>(1) { OnNext(std::move(initial)); }
  void OnNext(const T& value) {
    current = value;
    ReplaySubject<T>::OnNext(value);
  }
  const T& Value() const { return *current; }

 private:
  std::optional<T> current;
};

template <class T>
Observable<T> Observable<T>::Share(bool replay) const {
  struct Shared {
    Subject<T> values;
    std::optional<T> latest;
    SerialDisposable source;
    int listeners = 0;
  };
  const auto shared = std::make_shared<Shared>();
  return Create([source = *this, shared, replay](const SinkPtr<T>& sink) {
    if (replay && shared->latest) sink->OnNext(*shared->latest);
    sink->Owns(shared->values.Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
    sink->Owns(Disposable([shared] {
      if (--shared->listeners > 0) return;
      shared->source.Clear();
      shared->latest.reset();
    }));
    if (++shared->listeners > 1) return;
    const std::weak_ptr<Shared> weak = shared;
    shared->source = source.Subscribe(
        [weak, replay](const T& value) {
          const auto to = weak.lock();
          if (!to) return;
          if (replay) to->latest = value;
          to->values.OnNext(value);
        },
        [weak](std::exception_ptr e) {
          if (const auto to = weak.lock()) to->values.OnError(e);
        },
        [weak] {
          if (const auto to = weak.lock()) to->values.OnCompleted();
        });
  });
}

}  // namespace engine::rx
