// Streams of values, delivered synchronously and in subscription order.
//
//   subscriptions << button.ObserveClick().Where(IsReady).Take(1).Subscribe([](auto) { … });
//
// An exception thrown by an observer propagates to the publisher. After completion or disposal the observer receives
// nothing more. Sources are in engine/rx/sources.h; the operators marked so need their own header.

#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/rx/disposable.h"

namespace engine::rx {

// The value of streams that only signal an event.
struct Unit {
  bool operator==(const Unit&) const = default;
};

// Tells a source that is still inside Subscribe whether it has been unsubscribed.
struct Listening {
  virtual ~Listening() = default;
  virtual bool IsEnded() const = 0;
};

template <class T>
struct Observer {
  std::function<void(const T&)> next;
  std::function<void(std::exception_ptr)> error;  // none: thrown at the publisher
  std::function<void()> completed;
  std::shared_ptr<const Listening> listening = nullptr;

  void OnNext(const T& value) const {
    if (next) next(value);
  }
  void OnError(std::exception_ptr problem) const { error ? error(problem) : std::rethrow_exception(problem); }
  void OnCompleted() const {
    if (completed) completed();
  }
};

// One running subscription of an operator or a source: its observer, and what is disposed with it. Its upstream keeps
// it alive, so it must not hold its upstream.
template <class T>
class Sink : public Listening, public std::enable_shared_from_this<Sink<T>> {
 public:
  explicit Sink(Observer<T> observer) : observer(std::move(observer)) {}

  bool IsEnded() const override { return ended || (observer.listening && observer.listening->IsEnded()); }
  void OnNext(const T& value) const {
    if (!ended) observer.OnNext(value);
  }
  void OnError(std::exception_ptr problem) {
    if (End()) observer.OnError(problem);
  }
  void OnCompleted() {
    if (End()) observer.OnCompleted();
  }

  void Owns(Disposable feeder) { feeders.Add(std::move(feeder)); }
  Disposable Handle() {
    if (ended) return Disposable();
    handle = Disposable([self = this->weak_from_this()] {
      if (const auto sink = self.lock()) sink->End();
    });
    return handle;
  }

  // An observer of `S` that passes values to `next` and forwards errors and completion.
  template <class S>
  Observer<S> Feed(std::function<void(const S&)> next) {
    const auto self = this->shared_from_this();
    return {std::move(next), [self](std::exception_ptr e) { self->OnError(e); }, [self] { self->OnCompleted(); }, self};
  }

 private:
  bool End() {
    if (std::exchange(ended, true)) return false;
    feeders.Dispose();
    handle.Dispose();  // so that its owner sees that it is disposed
    return true;
  }

  Observer<T> observer;
  CompositeDisposable feeders;
  Disposable handle;
  bool ended = false;
};

template <class T>
using SinkPtr = std::shared_ptr<Sink<T>>;

template <class T>
class [[nodiscard]] Observable {
 public:
  using Value = T;
  using Start = std::function<Disposable(Observer<T>)>;

  Observable() : start([](Observer<T>) { return Disposable(); }) {}  // never emits
  explicit Observable(Start start) : start(std::move(start)) {}

  // A stream that runs `feed` anew for each subscriber.
  static Observable Create(std::function<void(const SinkPtr<T>&)> feed) {
    return Observable([feed = std::move(feed)](Observer<T> observer) {
      const auto sink = std::make_shared<Sink<T>>(std::move(observer));
      try {
        feed(sink);
      } catch (...) {
        sink->Handle().Dispose();  // the subscriber gets no handle, and may be destroyed before the next value
        throw;
      }
      return sink->Handle();
    });
  }

  Disposable Subscribe(Observer<T> observer) const { return start(std::move(observer)); }
  Disposable Subscribe(std::function<void(const T&)> next, std::function<void(std::exception_ptr)> error = {},
                       std::function<void()> completed = {}) const {
    return start({std::move(next), std::move(error), std::move(completed)});
  }

  // ---- transforming
  template <class F, class R = std::decay_t<std::invoke_result_t<F, const T&>>>
  Observable<R> Select(F convert) const {
    return To<R>([convert = std::function<R(const T&)>(std::move(convert))](Sink<R>& sink, const T& value) {
      sink.OnNext(convert(value));
    });
  }
  Observable<Unit> AsUnit() const {
    return To<Unit>([](Sink<Unit>& sink, const T&) { sink.OnNext({}); });
  }
  Observable Where(std::function<bool(const T&)> accept) const {
    return To<T>([accept = std::move(accept)](Sink<T>& sink, const T& value) {
      if (accept(value)) sink.OnNext(value);
    });
  }
  Observable Do(std::function<void(const T&)> look) const {
    return To<T>([look = std::move(look)](Sink<T>& sink, const T& value) {
      look(value);
      sink.OnNext(value);
    });
  }
  // The previous value and the new one, from the second value on.
  Observable<std::pair<T, T>> Pairwise() const;
  Observable DistinctUntilChanged(std::function<bool(const T&, const T&)> equal = std::equal_to<T>()) const;
  Observable<std::vector<T>> Buffer(size_t count) const;  // the remainder is emitted on completion
  Observable StartWith(T first) const;

  // ---- lifetime
  Observable Skip(size_t count) const;
  Observable Take(size_t count) const;
  Observable First() const { return Take(1); }
  Observable First(std::function<bool(const T&)> accept) const { return Where(std::move(accept)).Take(1); }
  Observable TakeWhile(std::function<bool(const T&)> goOn) const;  // completes at the first rejected value
  template <class U>
  Observable TakeUntil(const Observable<U>& stop) const;
  Observable Repeat() const;                              // resubscribes after each completion
  Observable Finally(std::function<void()> after) const;  // on completion, error or disposal

  // ---- combining
  Observable Merge(const Observable& other) const;
  template <class U>
  Observable<std::pair<T, U>> CombineLatest(const Observable<U>& other) const;
  // Values before the other's first one are dropped, not delayed.
  template <class U>
  Observable<std::pair<T, U>> WithLatestFrom(const Observable<U>& other) const;
  template <class F, class R = typename std::invoke_result_t<F, const T&>::Value>
  Observable<R> SelectMany(F inner) const;
  template <class F, class R = typename std::invoke_result_t<F, const T&>::Value>
  Observable<R> SelectLatest(F inner) const;  // a new value unsubscribes from the previous inner stream
  Observable Catch(std::function<Observable(std::exception_ptr)> instead) const;
  template <class E>
  Observable Catch(std::function<Observable(const E&)> instead) const;  // other errors pass

  // One subscription to the source while there are observers; new ones get the latest value first if `replay`.
  Observable Share(bool replay = false) const;  // engine/rx/subject.h

  // ---- time: engine/rx/time.h
  Observable DelayFrame(int frames) const;
  Observable Delay(double seconds) const;
  // The newest value, once nothing newer came for so many whole frames or seconds.
  Observable ThrottleFrame(int frames) const;
  Observable Throttle(double seconds) const;

  // A stream whose every value is passed to `step`, which emits to the new sink. Each subscriber has its own copy of
  // `step`, so a mutable lambda may count or remember.
  template <class R>
  Observable<R> To(std::function<void(Sink<R>&, const T&)> step) const {
    return Observable<R>::Create([source = *this, step = std::move(step)](const SinkPtr<R>& sink) {
      sink->Owns(source.Subscribe(sink->template Feed<T>([sink, step](const T& value) { step(*sink, value); })));
    });
  }

 private:
  Start start;
};

}  // namespace engine::rx

#include "engine/rx/operators.h"
