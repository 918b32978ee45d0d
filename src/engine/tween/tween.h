// Changes values over time.
//
//   Tween::FromTo(0.f, 1.f, 0.3, [image](float alpha) { if (image) image->SetAlpha(alpha); }).Play();
//   co_await Tween::To(ScrollPosition(list), 1.f, 0.5).SetEase(Ease::InOutQuad).Play();
//
// A tween does nothing until Play() is called. While playing it keeps itself alive; otherwise it lives as long as its
// handles, and can be played again. It ends in the same frame as a wait with the same duration.

#pragma once

#include <functional>
#include <memory>

#include "engine/loop/frame_loop.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "engine/tween/ease.h"
#include "engine/values/mix.h"

namespace engine {

class TweenState;

// A value that tweens can read and change.
template <class T>
struct Property {
  std::function<T()> get;
  std::function<void(const T&)> set;
};

enum class LoopKind {
  Restart,
  Yoyo,       // every second loop runs backwards
  Increment,  // each loop continues from the end of the previous one; sequences restart
};
enum class UpdateKind {
  Normal,  // advances in the frame's Animation phase
  Late,
  Fixed,
  Manual,  // advances only by Advance()
};

class Tween {
 public:
  Tween() = default;  // an empty tween
  explicit Tween(std::shared_ptr<TweenState> state) : state(std::move(state)) {}
  explicit operator bool() const { return state != nullptr; }
  bool operator==(const Tween&) const = default;

  // Applies `from` as soon as it plays, even before a delay.
  template <class T>
  static Tween FromTo(T from, T to, double seconds, std::function<void(const std::type_identity_t<T>&)> set);
  // Starts from the current value when the change begins.
  template <class T>
  static Tween To(Property<T> property, std::type_identity_t<T> to, double seconds);
  // Ends with the value at the first Play().
  template <class T>
  static Tween From(Property<T> property, std::type_identity_t<T> from, double seconds);
  // Changes the value by an amount.
  template <class T>
  static Tween By(Property<T> property, std::type_identity_t<T> change, double seconds);
  // Calls `show` with the progress of the change: 0 to 1, and beyond for some easing functions.
  static Tween Over(double seconds, std::function<void(double ratio)> show);

  // ---- Settings, to be made before Play().
  Tween& SetEase(Easing easing);
  Tween& SetEase(Ease ease, double strength = 0) { return SetEase(Easing{ease, strength}); }
  Tween& SetDelay(double seconds);
  // kEndless or a negative number repeats until it is stopped.
  Tween& SetLoops(int count, LoopKind kind = LoopKind::Restart);
  Tween& SetUpdate(UpdateKind kind, Clock clock = Clock::Game);
  Tween& SetSpeed(double factor);  // may also be called while playing
  static constexpr int kEndless = -1;
  // Kills the tween when that object is destroyed.
  Tween& SetTarget(Weak<Entity> target);

  // ---- Callbacks, one of each kind; setting another replaces the previous one, null removes it.
  using Hook = std::function<void()>;
  Tween& OnStart(Hook run);   // after the delay, each time the change begins
  Tween& OnPlay(Hook run);    // each time it starts or continues playing
  Tween& OnUpdate(Hook run);  // after each change of the value
  Tween& OnLoop(Hook run);    // after each loop
  Tween& OnComplete(Hook run);
  Tween& OnRewind(Hook run);
  Tween& OnKill(Hook run);  // when it is killed

  // ---- Control.
  Tween& Play();     // continues from the current position, unless it has completed
  Tween& Restart();  // plays from the start, including the delay
  Tween& Pause();
  Tween& Rewind();  // returns to the start and pauses there
  // Moves to a time after the delay, and pauses there unless `playOn` is set.
  Tween& GoTo(double seconds, bool playOn = false);
  Tween& Complete();  // moves to the end; for an endless tween, to the end of the current loop
  Tween& Kill();      // stops permanently at the current value
  void Advance(double seconds);

  bool IsPlaying() const;
  bool IsComplete() const;
  double Duration() const;  // duration of all loops without the delay; infinite if endless
  double Position() const;  // time within Duration()
  double Delay() const;

  // Completes when the tween has completed, or was killed, rewound or restarted.
  Task<> Done() const;
  detail::TaskAwaiter<void> operator co_await() const { return Done().operator co_await(); }
  // Returns a handle that kills the tween when disposed: `subscriptions << tween.Play().Owned()`.
  rx::Disposable Owned() const;

  // A time factor for all tweens, multiplied with the game's own.
  static void SetTimeScale(double scale);

 private:
  friend class Sequence;
  // Determines the start and end values when the change begins, and returns the function that applies it.
  using Show = std::function<void(double ratio)>;
  static Tween Make(double seconds, bool showsStartAtOnce, std::function<Show()> begin);

  std::shared_ptr<TweenState> state;
};

// Plays tweens and callbacks one after another or in parallel, as a single tween. Only the sequence advances its
// members.
class Sequence : public Tween {
 public:
  Sequence();

  Sequence& Append(const Tween& tween);  // starts after everything added before
  Sequence& Join(const Tween& tween);    // starts together with the last appended member
  Sequence& Insert(double at, const Tween& tween);
  Sequence& AppendInterval(double seconds);
  Sequence& AppendCallback(Hook run);
  Sequence& InsertCallback(double at, Hook run);
};

// ---- Definitions.

template <class T>
Tween Tween::FromTo(T from, T to, double seconds, std::function<void(const std::type_identity_t<T>&)> set) {
  return Make(seconds, true, [=]() -> Show { return [=](double ratio) { set(Mix(from, to, ratio)); }; });
}

template <class T>
Tween Tween::To(Property<T> property, std::type_identity_t<T> to, double seconds) {
  return Make(seconds, false, [=]() -> Show {
    return [set = property.set, from = property.get(), to](double ratio) { set(Mix(from, to, ratio)); };
  });
}

template <class T>
Tween Tween::From(Property<T> property, std::type_identity_t<T> from, double seconds) {
  return Make(seconds, true, [=]() -> Show {
    return [set = property.set, from, to = property.get()](double ratio) { set(Mix(from, to, ratio)); };
  });
}

template <class T>
Tween Tween::By(Property<T> property, std::type_identity_t<T> change, double seconds) {
  return Make(seconds, false, [=]() -> Show {
    const T from = property.get(), to = from + change;
    return [set = property.set, from, to](double ratio) { set(Mix(from, to, ratio)); };
  });
}

}  // namespace engine
