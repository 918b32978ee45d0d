// Streams based on frames or seconds. They emit on the main thread.

#pragma once

#include "engine/loop/frame_loop.h"
#include "engine/rx/observable.h"

namespace engine::rx {

Observable<Unit> EveryFrame(Phase phase = Phase::Update);

// Emits 0 after `due` seconds, then 1, 2… after each `period` if there is one.
Observable<uint64_t> Timer(double due, std::optional<double> period = {}, Clock clock = Clock::Game);
inline Observable<uint64_t> Interval(double period, Clock clock = Clock::Game) { return Timer(period, period, clock); }

// Reads a value each frame and emits it when it has changed. Completes when `read` returns none.
template <class T>
Observable<T> EveryValueChanged(std::function<std::optional<T>()> read) {
  return Observable<T>::Create([read = std::move(read)](const SinkPtr<T>& sink) {
    const auto look = [sink, read, last = std::optional<T>()]() mutable {
      const auto now = read();
      if (!now) return sink->OnCompleted();
      if (last == now) return;
      last = now;
      sink->OnNext(*now);
    };
    const auto watch = std::make_shared<std::function<void()>>(look);
    (*watch)();
    if (!sink->IsEnded()) sink->Owns(FrameLoop::Current().Every(Phase::Update, [watch] { (*watch)(); }));
  });
}

// Delays each value and the completion by `wait`, in order.
using Wait = std::function<Disposable(std::function<void()>)>;

template <class T>
Observable<T> Later(const Observable<T>& source, Wait wait) {
  return Observable<T>::Create([source, wait = std::move(wait)](const SinkPtr<T>& sink) {
    auto feed = sink->template Feed<T>(
        [sink, wait](const T& value) { sink->Owns(wait([sink, value] { sink->OnNext(value); })); });
    feed.completed = [sink, wait] { sink->Owns(wait([sink] { sink->OnCompleted(); })); };
    sink->Owns(source.Subscribe(std::move(feed)));
  });
}

// Emits a value once `wait` is over without a newer one. On completion, a waiting value is emitted at once.
template <class T>
Observable<T> Debounce(const Observable<T>& source, Wait wait) {
  return Observable<T>::Create([source, wait = std::move(wait)](const SinkPtr<T>& sink) {
    struct State {
      std::optional<T> held;
      SerialDisposable timer;
    };
    const auto state = std::make_shared<State>();
    const auto tell = [sink, state] {
      if (const auto value = std::exchange(state->held, {})) sink->OnNext(*value);
    };
    sink->Owns(Disposable([state] { state->timer.Dispose(); }));
    auto feed = sink->template Feed<T>([state, tell, wait](const T& value) {
      state->held = value;
      state->timer = wait(tell);
    });
    feed.completed = [sink, tell] {
      tell();
      sink->OnCompleted();
    };
    sink->Owns(source.Subscribe(std::move(feed)));
  });
}

template <class T>
Observable<T> Observable<T>::DelayFrame(int frames) const {
  return Later(*this, [frames](auto run) { return FrameLoop::Current().AfterFrames(frames, std::move(run)); });
}

template <class T>
Observable<T> Observable<T>::Delay(double seconds) const {
  return Later(*this, [seconds](auto run) { return FrameLoop::Current().AfterSeconds(seconds, std::move(run)); });
}

template <class T>
Observable<T> Observable<T>::ThrottleFrame(int frames) const {
  return Debounce(*this, [frames](auto run) { return FrameLoop::Current().AfterFrames(frames, std::move(run)); });
}

template <class T>
Observable<T> Observable<T>::Throttle(double seconds) const {
  return Debounce(*this, [seconds](auto run) { return FrameLoop::Current().AfterSeconds(seconds, std::move(run)); });
}

}  // namespace engine::rx
