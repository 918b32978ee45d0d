/*
 * Runs tweens and sequences on a shared TweenState. Its MoveTo converts elapsed time into a loop
 * and a part of it, has the derived class apply that through Change, and then calls the hooks. A
 * ValueTween eases the part and shows it, while a SequenceState moves its members with their own
 * MoveTo and Reset. A TweenRunner for each loop steps the playing tweens from the clock; Tween's
 * methods configure and control the state. Hooks may move or kill their own tween, so code that
 * calls them compares `moves` afterwards.
 */
#include "engine/tween/tween.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/per_loop.h"

namespace engine {

// The state of a tween or sequence, with its callbacks. Derived classes apply the change.
class TweenState {
 public:
  using Hook = Tween::Hook;

  virtual ~TweenState() = default;

  // ---- Settings.
  Easing easing;
  // The speed scales the delay too: at speed 2, a delay of 1 is over after half a second.
  double delay = 0, length = 0, speed = 1;  // length: duration of one loop
  int loops = 1;
  LoopKind kind = LoopKind::Restart;
  UpdateKind update = UpdateKind::Normal;
  Clock clock = Clock::Game;
  // Without a value the tween has no target; a target that no longer exists makes the runner kill
  // the tween.
  std::optional<Weak<Entity>> target;
  Hook onStart, onPlay, onUpdate, onLoop, onComplete, onRewind, onKill;

  // ---- Progress.
  double elapsed = 0;  // includes the delay
  double seen = 0;     // clock time of the last step
  // `listed` stays true while the runner holds the tween, even when paused, so that playing it
  // again doesn't list it twice.
  bool playing = false, listed = false, complete = false, killed = false;

  double Loops() const { return loops < 0 ? std::numeric_limits<double>::infinity() : loops; }
  // The check also avoids 0 times infinity for an endless tween without length.
  double Total() const { return length > 0 ? length * Loops() : 0; }

  void MoveTo(double to) { MoveTo(to, Loops()); }
  // An endless tween completes at the end of its current loop: in loop 3, counted from 0, the
  // count becomes 4.
  void Complete() { MoveTo(std::numeric_limits<double>::infinity(), loops < 0 ? place.loop + 1 : loops); }
  void ShowStart() {
    // Without a delay this is a regular first step, with onStart. With one, it only shows the
    // start value and leaves `started` false, so onStart still comes after the delay.
    if (delay <= 0) return MoveTo(0);
    if (!ShowsStartAtOnce()) return;
    Begin();
    Change({}, {});
  }
  // Returns to the state before the start.
  void Reset() {
    if (killed) return;
    ++moves;
    elapsed = 0;
    complete = false;
    // A tween that hasn't started has no change to take back.
    if (std::exchange(started, false)) Change(std::exchange(place, {}), {});
  }
  void Kill() {
    if (std::exchange(killed, true)) return;
    ++moves;
    playing = false;
    Tell(onKill);
    EndWaits();
  }
  void Fail(std::exception_ptr problem) {
    killed = true;
    playing = false;
    // The exception goes to those who await the tween, or to the log if nobody does.
    if (waits.empty()) return LogException(problem);
    for (const auto& wait : std::exchange(waits, {})) wait.SetError(problem);
  }

  void Tell(const Hook& hook) {
    if (!hook) return;
    const Hook run = hook;  // a copy, as the hook may replace itself
    run();
  }
  Task<> Done() {
    if (complete || killed) return Finished();
    return waits.emplace_back().GetTask();
  }
  // Emptying the list before results are set keeps waits that are added meanwhile for the next
  // completion.
  std::vector<TaskSource<>> TakeWaits() { return std::exchange(waits, {}); }
  void EndWaits() {
    for (const auto& wait : TakeWaits()) wait.SetResult();
  }

 protected:
  struct Place {
    double loop = 0;
    double part = 0;  // position in the loop, 0 to 1
    // Compares the loop first, then the part, which tells a sequence whether it moves back.
    auto operator<=>(const Place&) const = default;
  };
  virtual bool ShowsStartAtOnce() const { return false; }
  virtual void Begin() {}
  virtual void Change(const Place& from, const Place& to) = 0;
  bool RunsBack(const Place& at) const { return kind == LoopKind::Yoyo && std::fmod(at.loop, 2) == 1; }

  unsigned moves = 0;  // detects that a hook has moved the tween meanwhile

 private:
  void MoveTo(double to, double count);

  Place place;
  bool started = false;
  std::vector<TaskSource<>> waits;
};

// Moves to a time that includes the delay, with `count` loops as the limit. Hooks run after the
// state is updated, and each may move the tween again; the outer call then skips its remaining
// hooks, as they'd report an outdated position.
void TweenState::MoveTo(double to, double count) {
  const double end = delay + (length > 0 ? length * count : 0);
  // Snaps to the end when rounding leaves the time slightly short, instead of needing another
  // frame.
  if (to + FrameTime::kSlack >= end) to = end;
  if (killed || (complete && to >= end)) return;
  if (to < delay) {
    Reset();
    elapsed = to;
    return;
  }
  const unsigned move = ++moves;
  const auto isOver = [&] { return moves != move || killed; };
  elapsed = to;
  if (!std::exchange(started, true)) {
    Tell(onStart);
    if (isOver()) return;
    Begin();
  }

  const bool ends = to >= end;
  const double loops = length > 0 ? (to - delay) / length : 0, loop = std::floor(loops);
  // With a delay of 1 and a length of 2, time 6 is loop 2, part 0.5. The end of 4 loops is loop 3,
  // part 1, not loop 4, part 0, which would show the start value again.
  const Place now = !ends ? Place{loop, loops - loop} : Place{length > 0 ? count - 1 : 0, 1};
  const Place from = std::exchange(place, now);
  complete = ends;
  // Cleared before the hooks, so that a restart from one of them stays in effect.
  if (ends) playing = false;
  Change(from, now);
  if (!isOver()) Tell(onUpdate);
  // Going from loop 1 to the end of 4 loops calls onLoop 3 - 1 + 1 = 3 times; moving back calls it
  // not at all.
  for (double passed = now.loop - from.loop + ends; passed > 0 && !isOver(); --passed) Tell(onLoop);
  if (!ends || isOver()) return;
  Tell(onComplete);
  if (!isOver()) EndWaits();
}

namespace {

class ValueTween : public TweenState {
 public:
  using Show = std::function<void(double)>;

  ValueTween(double seconds, bool showsStartAtOnce, std::function<Show()> begin)
      : begin(std::move(begin)), showsStartAtOnce(showsStartAtOnce) {
    length = std::max(0.0, seconds);
  }

 private:
  bool ShowsStartAtOnce() const override { return showsStartAtOnce; }
  void Begin() override {
    // Created at the first start and then kept, so a restarted tween uses the same `show` again.
    if (!show) show = begin();
  }
  void Change(const Place&, const Place& to) override {
    // Yoyo mirrors the time before easing, so the way back retraces the same curve. Increment adds
    // the finished loops: loop 2 at ratio 0.5 shows 2.5.
    const double ratio = easing(RunsBack(to) ? 1 - to.part : to.part);
    show(kind == LoopKind::Increment ? to.loop + ratio : ratio);
  }

  std::function<Show()> begin;
  Show show;
  bool showsStartAtOnce;
};

// Places tweens and callbacks on a common time axis of one loop. It moves its members directly, so
// their own speed and clock have no effect.
class SequenceState : public TweenState {
 public:
  struct Member {
    double at;
    std::shared_ptr<TweenState> tween;  // null for a callback
    Hook call;
    bool called = false;
  };

  double lastStart = 0;

  void Add(double at, const std::shared_ptr<TweenState>& tween) {
    if (!tween) return;
    // An endless member would make the length infinite, and nothing could follow it.
    if (tween->loops < 0)
      throw InvalidOperation("An endless tween can't be part of a sequence; give it a number of loops.");
    tween->playing = false;
    lastStart = at;
    length = std::max(length, at + tween->delay + tween->Total());
    Put({at, tween, {}});
  }
  void Add(double at, Hook call) {
    lastStart = at;
    length = std::max(length, at);
    Put({at, nullptr, std::move(call)});
  }

 private:
  void Put(Member member) {
    // Members with equal times keep the order in which they were added.
    members.insert(std::ranges::upper_bound(members, member.at, {}, &Member::at), std::move(member));
  }

  double TimeAt(const Place& at) const { return length * (RunsBack(at) ? 1 - at.part : at.part); }

  void Change(const Place& from, const Place& to) override {
    if (to < from) return Go(TimeAt(to));
    const unsigned move = moves;
    // Plays every passed loop to its end, then returns to 0 so that members and callbacks can run
    // again. With a length of 2, going from 1.8 to 2.5 means 2, 0, 0.5. Yoyo turns around at the
    // end instead.
    for (double loop = from.loop; loop < to.loop && moves == move; ++loop) {
      Go(TimeAt({loop, 1}));
      if (kind != LoopKind::Yoyo && moves == move) Go(0);
    }
    if (moves == move) Go(TimeAt(to));
  }

  // Advances all members in the order of time. Callbacks run only in the forward direction.
  void Go(double to) {
    // Standing still counts as forward, so a callback at 0 runs in the first step.
    const bool forward = to >= std::exchange(time, to);
    forward ? Forward(to) : Back(to);
  }
  void Forward(double to) {
    const unsigned move = moves;
    for (size_t i = 0; i < members.size() && members[i].at <= to + FrameTime::kSlack && moves == move; ++i) {
      if (members[i].tween)
        members[i].tween->MoveTo(std::max(0.0, to - members[i].at));
      else if (!std::exchange(members[i].called, true))
        Tell(members[i].call);
    }
  }
  void Back(double to) {
    // Goes from last to first, so that where members change the same value, the earliest one has
    // the final say.
    for (size_t i = members.size(); i-- > 0;) {
      Member& member = members[i];
      // A callback at or after the new time may run again.
      if (!member.tween)
        member.called = member.called && member.at < to;
      else if (to > member.at)
        member.tween->MoveTo(to - member.at);
      else
        member.tween->Reset();
    }
  }

  std::vector<Member> members;  // sorted by time
  double time = 0;
};

// Advances all playing tweens. A tween that starts in a frame begins counting at the next one, like a wait.
class TweenRunner {
 public:
  double scale = 1;

  TweenRunner() {
    FrameLoop& loop = FrameLoop::Current();
    phases << loop.Every(Phase::Animation, [this] { Run(UpdateKind::Normal); })
           << loop.Every(Phase::LateUpdate, [this] { Run(UpdateKind::Late); }) << loop.Every(Phase::FixedStep, [this] {
                // Fixed tweens count whole steps on a clock of their own.
                fixedTime += FrameLoop::Current().Time().fixedDelta;
                Run(UpdateKind::Fixed);
              });
  }

  void Start(const std::shared_ptr<TweenState>& tween) {
    // Time before the start, or during a pause, isn't counted.
    tween->seen = Now(*tween);
    if (tween->update != UpdateKind::Manual && !std::exchange(tween->listed, true))
      List(tween->update).push_back(tween);
  }

 private:
  std::vector<std::shared_ptr<TweenState>>& List(UpdateKind kind) { return running[static_cast<size_t>(kind)]; }

  double Now(const TweenState& tween) const {
    if (tween.update == UpdateKind::Fixed) return fixedTime;
    const FrameTime& time = FrameLoop::Current().Time();
    return tween.clock == Clock::Game ? time.game : time.unscaled;
  }

  void Run(UpdateKind kind) {
    auto& tweens = List(kind);
    bool anyEnded = false;
    // The count is taken once, so tweens that hooks start during this run wait for the next one.
    // The index stays valid when the list grows.
    for (size_t i = 0, count = tweens.size(); i < count; ++i) {
      TweenState& tween = *tweens[i];
      if (tween.playing) Move(tween);
      anyEnded |= !tween.playing;
    }
    if (!anyEnded) return;
    std::vector<std::shared_ptr<TweenState>> ended;  // released at the end, as their callbacks may own other tweens
    for (auto& tween : tweens) {
      if (tween->playing) continue;
      tween->listed = false;
      ended.push_back(std::move(tween));
    }
    // Moving the ended tweens out left null pointers behind.
    std::erase(tweens, nullptr);
  }

  void Move(TweenState& tween) const {
    if (tween.target && !*tween.target) return tween.Kill();
    const double now = Now(tween);
    // `seen` advances even at scale 0, so tweens don't catch up afterwards. A negative speed
    // doesn't run a tween backwards, as the next line returns.
    const double passed = (now - std::exchange(tween.seen, now)) * tween.speed * scale;
    if (passed <= 0) return;
    try {
      tween.MoveTo(tween.elapsed + passed);
    } catch (...) {
      tween.Fail(std::current_exception());
    }
  }

  std::array<std::vector<std::shared_ptr<TweenState>>, 3> running;
  double fixedTime = 0;
  rx::CompositeDisposable phases;
};

}  // namespace

Tween Tween::Make(double seconds, bool showsStartAtOnce, std::function<Show()> begin) {
  return Tween(std::make_shared<ValueTween>(seconds, showsStartAtOnce, std::move(begin)));
}

Tween Tween::Over(double seconds, std::function<void(double)> show) {
  return Make(seconds, true, [show = std::move(show)] { return show; });
}

Tween& Tween::SetEase(Easing easing) {
  state->easing = std::move(easing);
  return *this;
}
Tween& Tween::SetDelay(double seconds) {
  state->delay = std::max(0.0, seconds);
  return *this;
}
Tween& Tween::SetLoops(int count, LoopKind kind) {
  // 0 becomes 1, and any negative count means endless.
  state->loops = count < 0 ? kEndless : std::max(1, count);
  state->kind = kind;
  return *this;
}
Tween& Tween::SetUpdate(UpdateKind kind, Clock clock) {
  state->update = kind;
  state->clock = clock;
  return *this;
}
Tween& Tween::SetTarget(Weak<Entity> target) {
  state->target = target;
  return *this;
}
Tween& Tween::SetSpeed(double factor) {
  state->speed = factor;
  return *this;
}

Tween& Tween::OnStart(Hook run) {
  state->onStart = std::move(run);
  return *this;
}
Tween& Tween::OnPlay(Hook run) {
  state->onPlay = std::move(run);
  return *this;
}
Tween& Tween::OnUpdate(Hook run) {
  state->onUpdate = std::move(run);
  return *this;
}
Tween& Tween::OnLoop(Hook run) {
  state->onLoop = std::move(run);
  return *this;
}
Tween& Tween::OnComplete(Hook run) {
  state->onComplete = std::move(run);
  return *this;
}
Tween& Tween::OnRewind(Hook run) {
  state->onRewind = std::move(run);
  return *this;
}
Tween& Tween::OnKill(Hook run) {
  state->onKill = std::move(run);
  return *this;
}

namespace {

void Start(const std::shared_ptr<TweenState>& tween) {
  if (tween->playing || tween->complete || tween->killed) return;
  tween->playing = true;
  PerLoop<TweenRunner>().Start(tween);
  tween->Tell(tween->onPlay);
  // onPlay may have paused the tween, so `playing` is checked again. Resuming in the middle
  // doesn't show the start.
  if (tween->playing && tween->elapsed == 0) tween->ShowStart();
}

}  // namespace

// The methods below hold a reference to the state, as a hook may release the last other one.

Tween& Tween::Play() {
  const auto tween = state;
  Start(tween);
  return *this;
}

Tween& Tween::Restart() {
  const auto tween = state;
  // Those who awaited the earlier run are released after the new one has started, rather than
  // waiting for its end.
  const auto earlier = tween->TakeWaits();
  tween->playing = false;
  tween->Reset();
  Start(tween);
  for (const auto& wait : earlier) wait.SetResult();
  return *this;
}

Tween& Tween::Pause() {
  state->playing = false;
  return *this;
}

Tween& Tween::Rewind() {
  const auto tween = state;
  if (tween->killed) return *this;
  tween->playing = false;
  tween->Reset();
  tween->Tell(tween->onRewind);
  tween->EndWaits();
  return *this;
}

Tween& Tween::GoTo(double seconds, bool playOn) {
  const auto tween = state;
  if (tween->killed) return *this;
  tween->playing = false;
  // Positions exclude the delay; infinity means the end, which also works for endless tweens.
  std::isinf(seconds) ? tween->Complete() : tween->MoveTo(tween->delay + std::max(0.0, seconds));
  if (playOn) Start(tween);
  return *this;
}

Tween& Tween::Complete() {
  const auto tween = state;
  if (!tween->killed) tween->Complete();
  return *this;
}

Tween& Tween::Kill() {
  const auto tween = state;
  tween->Kill();
  return *this;
}

void Tween::Advance(double seconds) {
  const auto tween = state;
  if (tween->playing) tween->MoveTo(tween->elapsed + seconds * tween->speed);
}

bool Tween::IsPlaying() const { return state && state->playing; }
bool Tween::IsComplete() const { return state && state->complete; }
double Tween::Duration() const { return state ? state->Total() : 0; }
double Tween::Position() const { return state ? std::max(0.0, state->elapsed - state->delay) : 0; }
double Tween::Delay() const { return state ? state->delay : 0; }
Task<> Tween::Done() const { return state ? state->Done() : Finished(); }
rx::Disposable Tween::Owned() const {
  return rx::Disposable([state = state] { state->Kill(); });
}

void Tween::SetTimeScale(double scale) { PerLoop<TweenRunner>().scale = std::max(0.0, scale); }

Sequence::Sequence() : Tween(std::make_shared<SequenceState>()) {}

namespace {
SequenceState& AsSequence(const std::shared_ptr<TweenState>& state) { return static_cast<SequenceState&>(*state); }
}  // namespace

Sequence& Sequence::Append(const Tween& tween) { return Insert(state->length, tween); }
Sequence& Sequence::Join(const Tween& tween) { return Insert(AsSequence(state).lastStart, tween); }
Sequence& Sequence::Insert(double at, const Tween& tween) {
  AsSequence(state).Add(at, tween.state);
  return *this;
}
Sequence& Sequence::AppendInterval(double seconds) {
  // Join after an interval goes to the interval's start: from length 2, an interval of 1 lets Join
  // insert at 2 and Append at 3.
  AsSequence(state).lastStart = state->length;
  state->length += std::max(0.0, seconds);
  return *this;
}
Sequence& Sequence::AppendCallback(Hook run) { return InsertCallback(state->length, std::move(run)); }
Sequence& Sequence::InsertCallback(double at, Hook run) {
  AsSequence(state).Add(at, std::move(run));
  return *this;
}

}  // namespace engine
