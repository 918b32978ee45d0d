// An observable value.

#pragma once

#include <cstdint>

#include "engine/rx/subject.h"

namespace engine::rx {

// Emits the current value on subscription, then each change. Shared pointers are compared by identity, other values by
// value. Without an initial value, it emits nothing until the first Set. Its destruction completes the stream. If an
// observer sets a new value, the remaining observers don't receive the outdated one.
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
  // Emits even if the value is equal, such as one that was modified in place.
  void Publish(T value) {
    if (state->changes.IsEnded()) return;
    const auto keep = state;
    keep->value = value;
    keep->changes.OnNext({value, ++keep->version, keep->version});
  }

  void Dispose() {
    const auto keep = state;
    keep->changes.OnCompleted();
  }
  bool IsDisposed() const { return state->changes.IsEnded(); }

  Observable<T> Observe() const {
    return Observable<T>::Create([state = state](const SinkPtr<T>& sink) {
      // Subscribe before emitting the current value, as the observer may set a new one.
      sink->Owns(state->changes.Subscribe(sink->template Feed<Change>([sink](const Change& change) {
        if (change.version == change.latestVersion) sink->OnNext(change.value);
      })));
      if (state->value) sink->OnNext(T(*state->value));
    });
  }
  operator Observable<T>() const { return Observe(); }
  Disposable Subscribe(std::function<void(const T&)> next, std::function<void(std::exception_ptr)> error = {},
                       std::function<void()> completed = {}) const {
    return Observe().Subscribe(std::move(next), std::move(error), std::move(completed));
  }

 private:
  struct Change {
    const T& value;  // refers to the publisher's value
    uint64_t version;
    const uint64_t& latestVersion;
  };
  struct State {
    std::optional<T> value;
    uint64_t version = 0;
    Subject<Change> changes;
  };
  std::shared_ptr<State> state;
};

}  // namespace engine::rx
