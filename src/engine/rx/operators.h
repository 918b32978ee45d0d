// The definitions of Observable's operators; included by engine/rx/observable.h.

#pragma once

#include "engine/rx/observable.h"

namespace engine::rx {

// The first value only fills `previous`, so 1, 2, 3 gives (1, 2) and (2, 3), and a single value
// gives nothing.
template <class T>
Observable<std::pair<T, T>> Observable<T>::Pairwise() const {
  using Pair = std::pair<T, T>;
  return To<Pair>([previous = std::optional<T>()](Sink<Pair>& sink, const T& value) mutable {
    const auto before = std::exchange(previous, value);
    if (before) sink.OnNext({*before, value});
  });
}

// Compares with the last value passed on, not the last one received: if `equal` tolerates
// differences below 2, then 1, 2, 3 gives 1 and 3.
template <class T>
Observable<T> Observable<T>::DistinctUntilChanged(std::function<bool(const T&, const T&)> equal) const {
  return To<T>([equal = std::move(equal), last = std::optional<T>()](Sink<T>& sink, const T& value) mutable {
    if (last && equal(*last, value)) return;
    last = value;
    sink.OnNext(value);
  });
}

// With a count of 3, the values 1 to 5 give [1, 2, 3] and, on completion, [4, 5]. A count of 0
// never matches the size after a push, so everything is held until the completion.
template <class T>
Observable<std::vector<T>> Observable<T>::Buffer(size_t count) const {
  using Values = std::vector<T>;
  return Observable<Values>::Create([source = *this, count](const SinkPtr<Values>& sink) {
    const auto held = std::make_shared<Values>();
    auto feed = sink->template Feed<T>([sink, held, count](const T& value) {
      held->push_back(value);
      // The exchange empties `held` before the observer runs, so values that arrive during the
      // emission start a new list.
      if (held->size() == count) sink->OnNext(std::exchange(*held, {}));
    });
    feed.completed = [sink, held] {
      if (!held->empty()) sink->OnNext(std::exchange(*held, {}));
      sink->OnCompleted();
    };
    sink->Owns(source.Subscribe(std::move(feed)));
  });
}

template <class T>
Observable<T> Observable<T>::StartWith(T first) const {
  return Create([source = *this, first = std::move(first)](const SinkPtr<T>& sink) {
    sink->OnNext(first);
    // The observer may end the stream while handling `first`; the source is then never started.
    if (!sink->IsEnded()) sink->Owns(source.Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
  });
}

template <class T>
Observable<T> Observable<T>::Skip(size_t count) const {
  return To<T>([left = count](Sink<T>& sink, const T& value) mutable {
    if (left == 0) return sink.OnNext(value);
    --left;
  });
}

// With a count of 0, the first value ends the stream without being passed on.
template <class T>
Observable<T> Observable<T>::Take(size_t count) const {
  return To<T>([left = count](Sink<T>& sink, const T& value) mutable {
    if (left == 0) return sink.OnCompleted();
    const bool last = --left == 0;  // count first, as the observer may cause another emission
    sink.OnNext(value);
    if (last) sink.OnCompleted();
  });
}

// The value that fails the test ends the stream and isn't emitted.
template <class T>
Observable<T> Observable<T>::TakeWhile(std::function<bool(const T&)> goOn) const {
  return To<T>([goOn = std::move(goOn)](Sink<T>& sink, const T& value) {
    goOn(value) ? sink.OnNext(value) : sink.OnCompleted();
  });
}

template <class T>
template <class U>
Observable<T> Observable<T>::TakeUntil(const Observable<U>& stop) const {
  // `stop` comes first: if it emits during its own subscription, the sink has already ended and
  // the source is never started.
  return Create([source = *this, stop](const SinkPtr<T>& sink) {
    // The completion of `stop` alone has no effect.
    sink->Owns(stop.Subscribe([sink](const U&) { sink->OnCompleted(); }, [sink](auto e) { sink->OnError(e); }));
    if (!sink->IsEnded()) sink->Owns(source.Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
  });
}

// A source that completes during Subscribe calls `run` from inside the loop: the nested call sets
// `again`, finds `subscribing` true and returns, and the loop goes round once more. A later
// completion finds `subscribing` false and starts a new loop.
template <class T>
Observable<T> Observable<T>::Repeat() const {
  return Create([source = *this](const SinkPtr<T>& sink) {
    // Resubscribing in a loop instead of recursively avoids a stack overflow with sources that complete at once.
    struct Rounds {
      bool subscribing = false, again = false;
    };
    const auto rounds = std::make_shared<Rounds>();
    const auto current = std::make_shared<SerialDisposable>();
    sink->Owns(Disposable([current] { current->Dispose(); }));
    // The function refers to itself weakly, as a strong reference would keep it alive forever. The
    // current round's completion handler holds the strong one.
    const auto run = std::make_shared<std::function<void()>>();
    *run = [source, rounds, current, run = std::weak_ptr(run), weak = std::weak_ptr(sink)] {
      rounds->again = true;
      if (std::exchange(rounds->subscribing, true)) return;
      while (std::exchange(rounds->again, false)) {
        const auto to = weak.lock();
        // The way out for a source that completes on every subscription, which would otherwise
        // loop without end.
        if (!to || to->IsEnded()) break;
        auto feed = to->template Feed<T>([to](const T& v) { to->OnNext(v); });
        feed.completed = [run = run.lock()] { (*run)(); };
        *current = source.Subscribe(std::move(feed));
      }
      rounds->subscribing = false;
    };
    (*run)();
  });
}

template <class T>
Observable<T> Observable<T>::Finally(std::function<void()> after) const {
  return Create([source = *this, after = std::move(after)](const SinkPtr<T>& sink) {
    // Handed over before the source is subscribed to, as the source may end during that call.
    sink->Owns(Disposable(after));
    sink->Owns(source.Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
  });
}

template <class T>
Observable<T> Observable<T>::Merge(const Observable& other) const {
  return Create([first = *this, other](const SinkPtr<T>& sink) {
    // Counts the sources still running: the first completion leaves 1, and only the second ends
    // the stream.
    const auto open = std::make_shared<int>(2);
    for (const auto* source : {&first, &other}) {
      auto feed = sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); });
      feed.completed = [sink, open] {
        if (--*open == 0) sink->OnCompleted();
      };
      sink->Owns(source->Subscribe(std::move(feed)));
    }
  });
}

// Emits nothing until both sides have a value, then a pair for each new value of either: left 1,
// left 2, right 7, left 3 gives (2, 7) and (3, 7).
template <class T>
template <class U>
Observable<std::pair<T, U>> Observable<T>::CombineLatest(const Observable<U>& other) const {
  using Pair = std::pair<T, U>;
  return Observable<Pair>::Create([first = *this, other](const SinkPtr<Pair>& sink) {
    struct Latest {
      std::optional<T> left;
      std::optional<U> right;
      int open = 2;
    };
    const auto latest = std::make_shared<Latest>();
    const auto tell = [sink, latest] {
      if (latest->left && latest->right) sink->OnNext({*latest->left, *latest->right});
    };
    // The last value of a completed side stays in use until the other side completes too.
    const auto end = [sink, latest] {
      if (--latest->open == 0) sink->OnCompleted();
    };
    auto left = sink->template Feed<T>([latest, tell](const T& v) { latest->left = v, tell(); });
    auto right = sink->template Feed<U>([latest, tell](const U& v) { latest->right = v, tell(); });
    left.completed = right.completed = end;
    sink->Owns(first.Subscribe(std::move(left)));
    sink->Owns(other.Subscribe(std::move(right)));
  });
}

template <class T>
template <class U>
Observable<std::pair<T, U>> Observable<T>::WithLatestFrom(const Observable<U>& other) const {
  using Pair = std::pair<T, U>;
  return Observable<Pair>::Create([source = *this, other](const SinkPtr<Pair>& sink) {
    const auto latest = std::make_shared<std::optional<U>>();
    // Subscribed to before the source, so that a value `other` emits at once is there for the
    // source's first one. Without a completion handler, its last value stays in use after it
    // completes.
    sink->Owns(other.Subscribe([latest](const U& v) { *latest = v; }, [sink](auto e) { sink->OnError(e); }));
    sink->Owns(source.Subscribe(sink->template Feed<T>([sink, latest](const T& value) {
      if (*latest) sink->OnNext({value, **latest});
    })));
  });
}

template <class T>
template <class F, class R>
Observable<R> Observable<T>::SelectMany(F inner) const {
  return Observable<R>::Create(
      [source = *this, inner = std::function<Observable<R>(const T&)>(std::move(inner))](const SinkPtr<R>& sink) {
        // The outer stream counts as 1 and each running inner stream as 1 more. After two values
        // it is 3, the outer completion makes it 2, and the last inner completion reaches 0.
        const auto open = std::make_shared<int>(1);
        const auto end = [sink, open] {
          if (--*open == 0) sink->OnCompleted();
        };
        auto outer = sink->template Feed<T>([sink, inner, open, end](const T& value) {
          // Counted before subscribing, as an inner stream that completes at once would otherwise
          // take the count from 1 to 0 and end the result early.
          ++*open;
          auto feed = sink->template Feed<R>([sink](const R& v) { sink->OnNext(v); });
          feed.completed = end;
          sink->Owns(inner(value).Subscribe(std::move(feed)));
        });
        outer.completed = end;
        sink->Owns(source.Subscribe(std::move(outer)));
      });
}

template <class T>
template <class F, class R>
Observable<R> Observable<T>::SelectLatest(F inner) const {
  return Observable<R>::Create(
      [source = *this, inner = std::function<Observable<R>(const T&)>(std::move(inner))](const SinkPtr<R>& sink) {
        struct State {
          SerialDisposable current;
          uint64_t newest = 0;
          bool innerOpen = false, outerOpen = true;
        };
        const auto state = std::make_shared<State>();
        sink->Owns(Disposable([state] { state->current.Dispose(); }));
        auto outer = sink->template Feed<T>([sink, inner, state](const T& value) {
          const auto turn = ++state->newest;
          state->innerOpen = true;
          // Stops the previous inner stream before `inner` makes the next one, so that the two
          // don't overlap.
          state->current.Clear();
          auto feed = sink->template Feed<R>([sink](const R& v) { sink->OnNext(v); });
          feed.completed = [sink, state, turn] {
            // A replaced stream that still completes must not mark the newer one as finished.
            if (turn != state->newest) return;
            state->innerOpen = false;
            if (!state->outerOpen) sink->OnCompleted();
          };
          auto running = inner(value).Subscribe(std::move(feed));
          // The inner stream may have caused a newer one during its subscription, which then stays.
          turn == state->newest ? void(state->current = std::move(running)) : running.Dispose();
        });
        // The result ends when both the outer stream and the newest inner one have completed, in
        // either order; the later of the two calls OnCompleted.
        outer.completed = [sink, state] {
          state->outerOpen = false;
          if (!state->innerOpen) sink->OnCompleted();
        };
        sink->Owns(source.Subscribe(std::move(outer)));
      });
}

template <class T>
Observable<T> Observable<T>::Catch(std::function<Observable(std::exception_ptr)> instead) const {
  return Create([source = *this, instead = std::move(instead)](const SinkPtr<T>& sink) {
    auto feed = sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); });
    // The replacement's feed has no such handler, so its own error isn't passed to `instead`
    // again.
    feed.error = [sink, instead](std::exception_ptr problem) {
      sink->Owns(instead(problem).Subscribe(sink->template Feed<T>([sink](const T& v) { sink->OnNext(v); })));
    };
    sink->Owns(source.Subscribe(std::move(feed)));
  });
}

template <class T>
template <class E>
Observable<T> Observable<T>::Catch(std::function<Observable(const E&)> instead) const {
  return Catch([instead = std::move(instead)](std::exception_ptr problem) {
    // Rethrowing reveals the type behind the pointer, and types derived from E match too. Other
    // exceptions are passed on with the same pointer. `problem` must not be null, as
    // std::rethrow_exception requires.
    try {
      std::rethrow_exception(problem);
    } catch (const E& known) {
      return instead(known);
    } catch (...) {
      return Create([problem](const SinkPtr<T>& sink) { sink->OnError(problem); });
    }
  });
}

}  // namespace engine::rx
