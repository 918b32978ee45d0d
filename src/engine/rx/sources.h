// Functions that create common streams.

#pragma once

#include "engine/rx/observable.h"

namespace engine::rx {

template <class T>
Observable<T> Never() {
  return Observable<T>();
}

template <class T>
Observable<T> Empty() {
  // Completes during the subscription itself, before the subscriber has received its disposable.
  return Observable<T>::Create([](const SinkPtr<T>& sink) { sink->OnCompleted(); });
}

// Emits during the subscription as well, and each subscriber gets the same stored value.
template <class T>
Observable<T> Return(T value) {
  return Observable<T>::Create([value = std::move(value)](const SinkPtr<T>& sink) {
    sink->OnNext(value);
    sink->OnCompleted();
  });
}

// Subscribers share one exception object, as only the pointer to it is stored.
template <class T>
Observable<T> Throw(std::exception_ptr problem) {
  return Observable<T>::Create([problem](const SinkPtr<T>& sink) { sink->OnError(problem); });
}

// Calls `make` for each subscription and subscribes to its stream.
template <class T>
Observable<T> Defer(std::function<Observable<T>()> make) {
  return Observable<T>(
      [make = std::move(make)](Observer<T> observer) { return make().Subscribe(std::move(observer)); });
}

}  // namespace engine::rx
