// Streams of values, emitted synchronously to observers in the order of subscription.
//
//   subscriptions << button.ObserveClick().Where(IsReady).Take(1).Subscribe([](auto) { … });
//
// An observer's exception propagates to the code that emits. An observer receives nothing after completion or disposal.
// See engine/rx/sources.h for sources. Some operators need another header, which their comment names.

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

// The value type of streams that only signal an event.
struct Unit {
  bool operator==(const Unit&) const = default;
};

// Tells a source that is still emitting within Subscribe whether the observer has unsubscribed.
struct Listening {
  virtual ~Listening() = default;
  virtual bool IsEnded() const = 0;
};

template <class T>
struct Observer {
  std::function<void(const T&)> next;
  std::function<void(std::exception_ptr)> error;  // if unset, errors are thrown to the emitting code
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

// A subscription of an operator or a source, with its observer and its resources. The upstream holds a reference to it,
// so it must not refer back.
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

  // Creates an observer of `S` that passes values to `next`, and forwards errors and completion.
  template <class S>
  Observer<S> Feed(std::function<void(const S&)> next) {
    const auto self = this->shared_from_this();
    return {std::move(next), [self](std::exception_ptr e) { self->OnError(e); }, [self] { self->OnCompleted(); }, self};
  }

 private:
  bool End() {
    if (std::exchange(ended, true)) return false;
    feeders.Dispose();
    handle.Dispose();  // so that the owner's handle counts as disposed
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

  // Creates a stream that calls `feed` for each subscriber.
  static Observable Create(std::function<void(const SinkPtr<T>&)> feed) {
    return Observable([feed = std::move(feed)](Observer<T> observer) {
      const auto sink = std::make_shared<Sink<T>>(std::move(observer));
      try {
        feed(sink);
      } catch (...) {
        sink->Handle().Dispose();  // Subscribe throws, so nobody else can dispose it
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

  // ---- Transforming.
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
  // Emits the previous and the current value, starting with the second one.
  Observable<std::pair<T, T>> Pairwise() const;
  Observable DistinctUntilChanged(std::function<bool(const T&, const T&)> equal = std::equal_to<T>()) const;
  Observable<std::vector<T>> Buffer(size_t count) const;  // emits the remaining values on completion
  Observable StartWith(T first) const;

  // ---- Lifetime.
  Observable Skip(size_t count) const;
  Observable Take(size_t count) const;
  Observable First() const { return Take(1); }
  Observable First(std::function<bool(const T&)> accept) const { return Where(std::move(accept)).Take(1); }
  Observable TakeWhile(std::function<bool(const T&)> goOn) const;  // completes at the first value that `goOn` rejects
  template <class U>
  Observable TakeUntil(const Observable<U>& stop) const;
  Observable Repeat() const;                              // subscribes again after each completion
  Observable Finally(std::function<void()> after) const;  // runs after completion, error or disposal

  // ---- Combining.
  Observable Merge(const Observable& other) const;
  template <class U>
  Observable<std::pair<T, U>> CombineLatest(const Observable<U>& other) const;
  // Drops all values until `other` emits its first one.
  template <class U>
  Observable<std::pair<T, U>> WithLatestFrom(const Observable<U>& other) const;
  template <class F, class R = typename std::invoke_result_t<F, const T&>::Value>
  Observable<R> SelectMany(F inner) const;
  template <class F, class R = typename std::invoke_result_t<F, const T&>::Value>
  Observable<R> SelectLatest(F inner) const;  // each value replaces the previous inner stream
  Observable Catch(std::function<Observable(std::exception_ptr)> instead) const;
  template <class E>
  Observable Catch(std::function<Observable(const E&)> instead) const;  // other errors are forwarded

  // Shares one subscription to the source among all observers. With `replay`, new observers first get the latest value.
  Observable Share(bool replay = false) const;  // engine/rx/subject.h

  // ---- Time; include engine/rx/time.h.
  Observable DelayFrame(int frames) const;
  Observable Delay(double seconds) const;
  // Emits the newest value once no other has followed for that many whole frames or seconds.
  Observable ThrottleFrame(int frames) const;
  Observable Throttle(double seconds) const;

  // Creates a stream by passing each value to `step`, which emits to the new stream. Each subscriber gets its own copy
  // of `step`, so a mutable lambda can keep state.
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
