// Streams that code emits to.

#pragma once

#include <deque>
#include <limits>

#include "engine/rx/observable.h"

namespace engine::rx {

// The observers of a subject, independent of its value type, so that hundreds of types don't duplicate the code. It
// outlives the subject during an emission, as an observer may destroy the subject.
class Listeners : public std::enable_shared_from_this<Listeners> {
 public:
  // The type-erased side of an observer. `value` must point to the value type of the subject that
  // owns the list, as the derived listener casts it back unchecked.
  struct Listener {
    virtual ~Listener() = default;
    virtual void OnNext(const void* value) const = 0;
    virtual void OnError(std::exception_ptr problem) const = 0;
    virtual void OnCompleted() const = 0;

    // Refers back to its listener weakly, since the listener owns it and a strong reference would
    // form a cycle.
    Disposable handle;
    bool active = true;
  };

  bool IsEnded() const { return ended; }
  bool IsEmpty() const { return listeners.empty(); }
  Disposable Add(std::shared_ptr<Listener> listener);
  void Publish(const void* value);
  // A null `problem` means completion. Calls after the first have no effect.
  void End(std::exception_ptr problem);

 private:
  void Sweep();

  std::vector<std::shared_ptr<Listener>> listeners;
  std::exception_ptr error;
  // The depth of nested emissions. Listeners are removed only at 0, as the outer loops still rely
  // on their positions.
  int publishing = 0;
  bool ended = false;
  bool stale = false;  // disposed listeners are waiting for removal
};

// Emits to the current observers and stores nothing except its completion. An observer that is added during an emission
// receives the next value first; a disposed one receives nothing more.
template <class T>
class Subject {
 public:
  void OnNext(const T& value) const { listeners->Publish(&value); }
  void OnError(std::exception_ptr problem) { listeners->End(problem); }
  void OnCompleted() { listeners->End(nullptr); }
  bool IsEnded() const { return listeners->IsEnded(); }
  bool HasObservers() const { return !listeners->IsEmpty(); }

  Disposable Subscribe(Observer<T> observer) const {
    return listeners->Add(std::make_shared<Listener>(std::move(observer)));
  }
  Disposable Subscribe(std::function<void(const T&)> next, std::function<void(std::exception_ptr)> error = {},
                       std::function<void()> completed = {}) const {
    return Subscribe(Observer<T>{std::move(next), std::move(error), std::move(completed)});
  }
  Observable<T> Observe() const {
    // Captures the list and not the subject, so the stream can still be subscribed to after the
    // subject is destroyed.
    return Observable<T>([listeners = listeners](Observer<T> observer) {
      return listeners->Add(std::make_shared<Listener>(std::move(observer)));
    });
  }
  operator Observable<T>() const { return Observe(); }

 private:
  struct Listener final : Listeners::Listener {
    explicit Listener(Observer<T> observer) : observer(std::move(observer)) {}
    void OnNext(const void* value) const override { observer.OnNext(*static_cast<const T*>(value)); }
    void OnError(std::exception_ptr problem) const override { observer.OnError(problem); }
    void OnCompleted() const override { observer.OnCompleted(); }

    Observer<T> observer;
  };

  std::shared_ptr<Listeners> listeners = std::make_shared<Listeners>();
};

// Repeats earlier values to new observers, all or the last `memory` ones, and the completion.
template <class T>
class ReplaySubject {
 public:
  // With a memory of 2, an observer that comes after 1, 2, 3 receives 2 and 3. With 0, each value
  // is removed right after it was stored and none is repeated.
  explicit ReplaySubject(size_t memory = std::numeric_limits<size_t>::max()) : state(std::make_shared<State>()) {
    state->memory = memory;
  }

  void OnNext(const T& value) const {
    // Values after the end must not be stored, or later observers would receive them.
    if (state->live.IsEnded()) return;
    // Stored before the emission: an observer that subscribes during it gets this value from
    // `told`, while the running emission passes it over, so it arrives once.
    state->told.push_back(value);
    if (state->told.size() > state->memory) state->told.pop_front();
    state->live.OnNext(value);
  }
  void OnError(std::exception_ptr problem) { state->live.OnError(problem); }
  void OnCompleted() { state->live.OnCompleted(); }
  bool IsEnded() const { return state->live.IsEnded(); }

  Observable<T> Observe() const {
    return Observable<T>::Create([state = state](const SinkPtr<T>& sink) {
      // Iterates over a copy, as the observer may emit to this subject and so change `told`.
      for (const auto& value : std::deque<T>(state->told)) sink->OnNext(value);
      // This also passes on an earlier completion or error, since an ended list answers a new
      // listener at once.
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

// Always has a value, and emits every published one even if it is equal.
template <class T>
class BehaviorSubject : public ReplaySubject<T> {
 public:
  // The initial value goes through OnNext, which fills both `current` and the replay memory, so
  // Value can dereference without a check.
  explicit BehaviorSubject(T initial) : ReplaySubject<T>(1) { OnNext(std::move(initial)); }
  void OnNext(const T& value) {
    // Set first, so that an observer reading Value during the emission sees the new one.
    current = value;
    ReplaySubject<T>::OnNext(value);
  }
  const T& Value() const { return *current; }

 private:
  std::optional<T> current;
};

// The first subscriber starts the source and the last one to leave stops it. `shared` is made once
// per call of Share, so two calls lead to two source subscriptions.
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
      // A later first subscriber fills `source` again and must not be given a value from the
      // earlier run.
      shared->source.Clear();
      shared->latest.reset();
    }));
    // Comes after the subscription to `values`, so that what the source emits at once reaches this
    // first sink.
    if (++shared->listeners > 1) return;
    // `shared` owns the source subscription, so handlers that owned `shared` in turn would form a
    // cycle.
    const std::weak_ptr<Shared> weak = shared;
    shared->source = source.Subscribe(
        [weak, replay](const T& value) {
          const auto to = weak.lock();
          if (!to) return;
          // Kept before emitting, so that a sink that subscribes during the emission is given this
          // value by the replay.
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
