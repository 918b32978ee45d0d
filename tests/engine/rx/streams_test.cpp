#include <gtest/gtest.h>

#include <sstream>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/property.h"
#include "engine/rx/sources.h"
#include "engine/rx/time.h"
#include "support/expected_error.h"

namespace engine::rx {
namespace {

// Records a stream: values, "|" for completion and "!" for an error.
struct Heard {
  std::ostringstream text;
  template <class T>
  Disposable Listen(const Observable<T>& stream) {
    return stream.Subscribe([this](const T& v) { Put(v); }, [this](auto) { text << "!"; }, [this] { text << "|"; });
  }
  template <class T>
  void Put(const T& v) {
    text << v << " ";
  }
  template <class A, class B>
  void Put(const std::pair<A, B>& v) {
    text << v.first << "," << v.second << " ";
  }
  void Put(const std::vector<int>& v) {
    for (const int each : v) text << each << ",";
    text << " ";
  }
  std::string Text() const { return text.str(); }
};

TEST(Operators, TransformStreams) {
  using In = Observable<int>;
  struct {
    const char* name;
    std::function<Disposable(In, Heard&)> listen;
    const char* heard;
  } cases[] = {
      {"select", [](In s, Heard& h) { return h.Listen(s.Select([](int v) { return v * 2; })); }, "2 4 4 6 |"},
      {"where", [](In s, Heard& h) { return h.Listen(s.Where([](int v) { return v != 2; })); }, "1 3 |"},
      {"pairwise", [](In s, Heard& h) { return h.Listen(s.Pairwise()); }, "1,2 2,2 2,3 |"},
      {"distinct", [](In s, Heard& h) { return h.Listen(s.DistinctUntilChanged()); }, "1 2 3 |"},
      {"start with", [](In s, Heard& h) { return h.Listen(s.StartWith(9)); }, "9 1 2 2 3 |"},
      {"skip", [](In s, Heard& h) { return h.Listen(s.Skip(3)); }, "3 |"},
      {"take", [](In s, Heard& h) { return h.Listen(s.Take(2)); }, "1 2 |"},
      {"take while", [](In s, Heard& h) { return h.Listen(s.TakeWhile([](int v) { return v < 2; })); }, "1 |"},
      {"take until", [](In s, Heard& h) { return h.Listen(s.TakeUntil(s.Skip(2))); }, "1 2 |"},
      {"buffer", [](In s, Heard& h) { return h.Listen(s.Buffer(3)); }, "1,2,2, 3, |"},
      {"merge", [](In s, Heard& h) { return h.Listen(s.Merge(Return(7))); }, "7 1 2 2 3 |"},
      {"many", [](In s, Heard& h) { return h.Listen(s.SelectMany([](int v) { return Return(-v).StartWith(v); })); },
       "1 -1 2 -2 2 -2 3 -3 |"},
      {"latest", [](In s, Heard& h) { return h.Listen(s.SelectLatest([](int v) { return Return(v + 1); })); },
       "2 3 3 4 |"},
      {"share", [](In s, Heard& h) { return h.Listen(s.Share()); }, "1 2 2 3 |"},
  };
  for (const auto& c : cases) {
    Subject<int> source;
    Heard heard;
    const auto subscription = c.listen(source, heard);
    for (const int value : {1, 2, 2, 3}) source.OnNext(value);
    source.OnCompleted();
    EXPECT_EQ(heard.Text(), c.heard) << c.name;
    EXPECT_TRUE(subscription.IsDisposed()) << c.name;
    EXPECT_FALSE(source.HasObservers()) << c.name;
  }
}

TEST(Operators, CombineTheLatestOfTwoStreams) {
  Subject<int> left, right;
  Heard both, with;
  CompositeDisposable subscriptions;
  subscriptions << both.Listen(left.Observe().CombineLatest(right.Observe()))
                << with.Listen(left.Observe().WithLatestFrom(right.Observe()));
  left.OnNext(1);  // dropped, as the other stream has no value yet
  right.OnNext(10);
  left.OnNext(2);
  right.OnNext(20);
  EXPECT_EQ(both.Text(), "1,10 2,10 2,20 ");
  EXPECT_EQ(with.Text(), "2,10 ");
}

TEST(Operators, SelectLatestEndsThePreviousInnerStream) {
  Subject<int> outer, first, second;
  Heard heard;
  const auto subscription =
      heard.Listen(outer.Observe().SelectLatest([&](int v) { return v == 1 ? first.Observe() : second.Observe(); }));
  outer.OnNext(1);
  outer.OnNext(2);
  EXPECT_FALSE(first.HasObservers());
  second.OnNext(5);
  subscription.Dispose();
  EXPECT_EQ(heard.Text(), "5 ");
  EXPECT_FALSE(outer.HasObservers() || second.HasObservers());
}

TEST(Operators, ShareSubscribesOnce) {
  Subject<int> source;
  int starts = 0;
  const auto shared = Defer<int>([&] { return ++starts, source.Observe(); }).Share(true);
  Heard first, second, third;
  {
    const auto one = first.Listen(shared);
    source.OnNext(1);
    const auto two = second.Listen(shared);
    source.OnNext(2);
    one.Dispose();
    two.Dispose();
  }
  EXPECT_EQ(first.Text() + second.Text(), "1 2 1 2 ");
  EXPECT_EQ(starts, 1);
  EXPECT_FALSE(source.HasObservers());
  third.Listen(shared).Dispose();
  EXPECT_EQ(starts, 2);
}

TEST(Operators, RepeatSubscribesAgainAtTheEnd) {
  Heard repeated;
  int round = 0;
  repeated.Listen(Defer<int>([&] { return Return(++round); }).Repeat().Take(3)).Forget();
  EXPECT_EQ(repeated.Text(), "1 2 3 |");
}

TEST(Operators, CatchContinuesWithAnotherStream) {
  Heard caught;
  const auto broken = Throw<int>(std::make_exception_ptr(std::out_of_range("far")));
  caught.Listen(broken.Catch<std::logic_error>([](const auto&) { return Return(1); })).Forget();
  caught.Listen(broken.Catch<std::runtime_error>([](const auto&) { return Return(2); })).Forget();
  EXPECT_EQ(caught.Text(), "1 |!");
}

TEST(Subject, ObserversMayChangeDuringAnEmission) {
  Subject<int> subject;
  std::string heard;
  Disposable first, third, late;
  first = subject.Subscribe([&](int) {
    heard += "a";
    first.Dispose();
    third.Dispose();
    late = subject.Subscribe([&](int) { heard += "d"; });
  });
  const auto second = subject.Subscribe([&](int) { heard += "b"; });
  third = subject.Subscribe([&](int) { heard += "c"; });

  subject.OnNext(1);
  EXPECT_EQ(heard, "ab");
  subject.OnNext(2);
  EXPECT_EQ(heard, "abbd");
}

TEST(Subject, ObserverMayDestroyTheOwner) {
  auto subject = std::make_unique<Subject<std::string>>();
  int told = 0;
  CompositeDisposable subscriptions;
  subscriptions << subject->Subscribe([&](auto&) { subject.reset(); }) << subject->Subscribe([&](auto&) { ++told; });
  subject->OnNext("bye");
  EXPECT_EQ(told, 1);
}

TEST(Subject, ObserversExceptionReachesThePublisher) {
  Subject<int> subject;
  int calls = 0;
  const auto subscription = subject.Subscribe([&](int) {
    ++calls;
    throw std::runtime_error("no");
  });
  EXPECT_THROW(subject.OnNext(1), std::runtime_error);
  EXPECT_THROW(subject.OnNext(2), std::runtime_error);
  EXPECT_EQ(calls, 2);
}

TEST(ReactiveProperty, EmitsTheCurrentValueThenChanges) {
  Heard heard;
  Disposable subscription;
  {
    ReactiveProperty<int> property(1);
    subscription = heard.Listen(property.Observe());
    property = 1;
    property = 2;
    property.Publish(2);
  }
  EXPECT_EQ(heard.Text(), "1 2 2 |");
}

TEST(ReactiveProperty, RecordsAreComparedByIdentity) {
  ReactiveProperty<std::shared_ptr<const int>> property;
  int told = 0;
  const auto subscription = property.Subscribe([&](auto&) { ++told; });
  property = std::make_shared<const int>(5);
  property = std::make_shared<const int>(5);
  EXPECT_EQ(told, 3);  // null, and two equal but different records
}

TEST(ReplaySubjects, RepeatEarlierValues) {
  ReplaySubject<int> all;
  BehaviorSubject<int> latest(0);
  for (const int value : {1, 2, 2}) all.OnNext(value), latest.OnNext(value);
  Heard everything, newest;
  all.OnCompleted();
  CompositeDisposable subscriptions;
  subscriptions << everything.Listen(all.Observe()) << newest.Listen(latest.Observe());
  latest.OnNext(2);
  EXPECT_EQ(everything.Text(), "1 2 2 |");
  EXPECT_EQ(newest.Text(), "2 2 ");
}

TEST(Disposables, AreDisposedOnceInOrder) {
  std::string ended;
  const auto ends = [&](char name) { return Disposable([&ended, name] { ended += name; }); };
  CompositeDisposable owner;
  const auto a = ends('a');
  owner << a << ends('b') << ends('c');
  a.Dispose();
  owner.Clear();
  owner << ends('d');
  EXPECT_EQ(ended, "abc");
  owner.Dispose();
  owner << ends('e');
  EXPECT_EQ(ended, "abcde");

  SerialDisposable slot;
  slot = ends('1');
  slot = ends('2');
  EXPECT_EQ(ended, "abcde1");
  slot.Dispose();
  slot = ends('3');
  EXPECT_EQ(ended, "abcde123");
}

TEST(Disposables, EndEvenIfAnotherFails) {
  const support::ExpectedError error("a lock's observer");
  bool hasEnded = false;
  {
    CompositeDisposable owner;
    owner << [] { throw Error("a lock's observer"); } << [&] { hasEnded = true; };
  }
  EXPECT_TRUE(hasEnded);
}

TEST(TimedStreams, FollowTheFrames) {
  FrameLoop loop;
  Subject<int> source;
  Heard throttled, delayed, ticks, watched;
  std::optional<int> value = 1;
  CompositeDisposable subscriptions;
  subscriptions << throttled.Listen(source.Observe().ThrottleFrame(3)) << delayed.Listen(source.Observe().DelayFrame(1))
                << ticks.Listen(Timer(0, 0.5)) << watched.Listen(EveryValueChanged<int>([&] { return value; }));
  source.OnNext(1);
  loop.Step(0.25);
  source.OnNext(2);
  loop.Step(0.25);
  value = 4;
  loop.Step(0.25);
  EXPECT_EQ(throttled.Text(), "");
  loop.Step(0.25);
  EXPECT_EQ(throttled.Text(), "2 ");
  EXPECT_EQ(delayed.Text(), "1 2 ");
  EXPECT_EQ(ticks.Text(), "0 1 2 ");
  value.reset();  // the polled object is destroyed
  loop.Step();
  EXPECT_EQ(watched.Text(), "1 4 |");
}

TEST(ReactiveProperty, ObserverMaySetTheValue) {
  rx::ReactiveProperty<int> level(20);
  std::vector<int> limiter, later;
  rx::CompositeDisposable watches;
  watches << level.Subscribe([&](const int& value) {
    if (value > 10) level.Set(10);
    limiter.push_back(value);  // the argument isn't affected by Set
  });
  EXPECT_EQ(limiter, (std::vector{10, 20}));
  watches << level.Subscribe([&](int value) { later.push_back(value); });
  level.Set(5);
  level.Set(30);
  EXPECT_EQ(later, (std::vector{10, 5, 10}));
}

TEST(Observable, FailedSubscriptionIsDisposed) {
  rx::Subject<int> answers;
  const auto request = rx::Observable<int>::Create([&](const rx::SinkPtr<int>& sink) {
    sink->Owns(answers.Subscribe([sink](int answer) { sink->OnNext(answer); }));
    throw std::runtime_error("can't be sent");
  });
  EXPECT_THROW(request.Subscribe([](int) {}).Forget(), std::runtime_error);
  EXPECT_FALSE(answers.HasObservers());
}

}  // namespace
}  // namespace engine::rx
