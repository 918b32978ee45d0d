// A value that can be watched.

#pragma once

#include "engine/rx/subject.h"

namespace engine::rx {

// Tells a subscriber the current value at once and later only changes: numbers and texts by value, records (shared
// pointers) by identity. Without an initial value subscribers first hear what is set first. Its end completes them.
template <class T>
class ReactiveProperty {
 public:
  ReactiveProperty()
    requires std::is_default_constructible_v<T>
      : ReactiveProperty(T()) {}
  explicit ReactiveProperty(std::optional<T> initial) : state(std::make_shared<State>()) {
    state->value = std::move(initial);
  }
  ~ReactiveProperty() { Dispose(); }
  ReactiveProperty(const ReactiveProperty&) = delete;
  ReactiveProperty& operator=(const ReactiveProperty&) = delete;

  bool HasValue() const { return state->value.has_value(); }
  const T& Value() const { return state->value.value(); }
  void Set(T value) {
    if (state->value && *state->value == value) return;
    Publish(std::move(value));
  }
  ReactiveProperty& operator=(T value) { return Set(std::move(value)), *this; }
  // Tells it even if it is equal: for a value that was changed in place.
  void Publish(T value) {
    if (state->changes.IsEnded()) return;
    const auto keep = state;
    keep->value = std::move(value);
    keep->changes.OnNext(*keep->value);
  }

  void Dispose() {
    const auto keep = state;
    keep->changes.OnCompleted();
  }
  bool IsDisposed() const { return state->changes.IsEnded(); }

  Observable<T> Observe() const {
    return Observable<T>::Create([state = state](const SinkPtr<T>& sink) {
      if (state->value && !state->changes.IsEnded()) sink->OnNext(T(*state->value));
      if (!sink->IsEnded())
        sink->Owns(state->changes.Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
    });
  }
  operator Observable<T>() const { return Observe(); }
  Disposable Subscribe(std::function<void(const T&)> next, std::function<void(std::exception_ptr)> error = {},
                       std::function<void()> completed = {}) const {
    return Observe().Subscribe(std::move(next), std::move(error), std::move(completed));
  }

 private:
  struct State {
    std::optional<T> value;
    Subject<T> changes;
  };
  std::shared_ptr<State> state;
};

}  // namespace engine::rx
