// Values that change over time.
//
//   Tween::FromTo(0.f, 1.f, 0.3, [image](float alpha) { if (image) image->SetAlpha(alpha); }).Play();
//   co_await Tween::To(ScrollPosition(list), 1.f, 0.5).SetEase(Ease::InOutQuad).Play();
//
// A tween does nothing until it is told to play. While it plays it is kept; else it lives as long as its handles do,
// and can be played again after its end. It waits for a wait of the same length: both end in the same frame.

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
  Increment,  // each goes on from where the last one ended; a sequence restarts
};
enum class UpdateKind {
  Normal,  // when the frame's animations move
  Late,
  Fixed,
  Manual,  // only by Advance
};

class Tween {
 public:
  Tween() = default;  // none
  explicit Tween(std::shared_ptr<TweenState> state) : state(std::move(state)) {}
  explicit operator bool() const { return state != nullptr; }
  bool operator==(const Tween&) const = default;

  // Shows `from` as soon as it plays, even if a delay comes first.
  template <class T>
  static Tween FromTo(T from, T to, double seconds, std::function<void(const std::type_identity_t<T>&)> set);
  // Starts from the value found when it first begins.
  template <class T>
  static Tween To(Property<T> property, std::type_identity_t<T> to, double seconds);
  // Ends with the value found when it first plays.
  template <class T>
  static Tween From(Property<T> property, std::type_identity_t<T> from, double seconds);
  // The end is so much further on.
  template <class T>
  static Tween By(Property<T> property, std::type_identity_t<T> change, double seconds);
  // Is shown how much of the change has happened: 0 to 1, beyond it for some eases.
  static Tween Over(double seconds, std::function<void(double ratio)> show);

  // ---- settings, before it plays
  Tween& SetEase(Easing easing);
  Tween& SetEase(Ease ease, double strength = 0) { return SetEase(Easing{ease, strength}); }
  Tween& SetDelay(double seconds);
  Tween& SetLoops(int count, LoopKind kind = LoopKind::Restart);  // kEndless or less than 0: until it is stopped
  Tween& SetUpdate(UpdateKind kind, Clock clock = Clock::Game);
  Tween& SetSpeed(double factor);  // at any time
  static constexpr int kEndless = -1;
  // Whom it changes: it is killed when that is destroyed.
  Tween& SetTarget(Weak<Entity> target);

  // ---- whom it tells; one each, a new one replaces the old, none takes it away
  using Hook = std::function<void()>;
  Tween& OnStart(Hook run);   // each time it begins to change the value, after the delay
  Tween& OnPlay(Hook run);    // each time it goes from still to playing
  Tween& OnUpdate(Hook run);  // each time the value was changed
  Tween& OnLoop(Hook run);    // after each loop
  Tween& OnComplete(Hook run);
  Tween& OnRewind(Hook run);
  Tween& OnKill(Hook run);  // told to stop for good

  // ---- control
  Tween& Play();     // goes on from where it is; what is complete stays so
  Tween& Restart();  // from the very start, delay included
  Tween& Pause();
  Tween& Rewind();  // to the very start, and stays there
  // To a place after the delay; stops there unless told to play on.
  Tween& GoTo(double seconds, bool playOn = false);
  Tween& Complete();  // to the end; an endless one to the end of its loop
  Tween& Kill();      // stops where it is, for good
  void Advance(double seconds);

  bool IsPlaying() const;
  bool IsComplete() const;
  double Duration() const;  // of all loops without the delay; infinite if endless
  double Position() const;  // in it
  double Delay() const;

  // Done when it has completed or was killed, rewound or restarted: then somebody else has taken it over.
  Task<> Done() const;
  detail::TaskAwaiter<void> operator co_await() const { return Done().operator co_await(); }
  // Kills it when disposed: `subscriptions << tween.Play().Owned()`.
  rx::Disposable Owned() const;

  // For all tweens, on top of the game's own.
  static void SetTimeScale(double scale);

 private:
  friend class Sequence;
  // Where a tween's value comes from and goes to, found out when it first begins.
  using Show = std::function<void(double ratio)>;
  static Tween Make(double seconds, bool showsStartAtOnce, std::function<Show()> begin);

  std::shared_ptr<TweenState> state;
};

// Tweens and calls one after another or side by side, played as one tween. It alone moves its members.
class Sequence : public Tween {
 public:
  Sequence();

  Sequence& Append(const Tween& tween);  // after all before it
  Sequence& Join(const Tween& tween);    // beside what was appended last
  Sequence& Insert(double at, const Tween& tween);
  Sequence& AppendInterval(double seconds);
  Sequence& AppendCallback(Hook run);
  Sequence& InsertCallback(double at, Hook run);
};

// ---- definitions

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
