// The main loop: one frame is the same steps in the same order, moved by hand in tests and by the clock in the client.

#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/rx/disposable.h"

namespace engine {

// What happens in a frame, in this order. The frame begins with the clocks and with what other threads posted.
enum class Phase {
  FixedStep,    // none, one or several times, 50 a game second
  Input,        // keys and pointers, and what they cause
  Update,       // first-run hooks, then every component, then streams
  Routines,     // waits of tasks and timers
  Animation,    // tweens, animators, timelines
  LateUpdate,   // followers: everything has moved
  Destruction,  // what was told to go, goes
  Layout,       // rectangles, meshes, cameras, drawing
  EndOfFrame,
};
inline constexpr int kPhases = static_cast<int>(Phase::EndOfFrame) + 1;

enum class Clock { Game, Unscaled };

// The most seconds that a frame may stand for: after a stall the game goes on, it does not catch up.
inline constexpr double kLongestFrame = 1.0 / 3;

struct FrameTime {
  uint64_t frame = 0;
  double delta = 0;          // game seconds since the last frame, after the time scale
  double unscaledDelta = 0;  // without it
  double game = 0;           // sums of the two
  double unscaled = 0;
  double scale = 1;
  double fixedDelta = 0.02;

  static constexpr double kSlack = 1e-9;  // sums of frame times must not lose a frame to rounding
};

// Everything here belongs to the main thread, except Post.
class FrameLoop {
 public:
  using WallClock = std::function<std::chrono::system_clock::time_point()>;

  // Without a wall clock the date moves with the frames.
  explicit FrameLoop(WallClock wall = {});
  ~FrameLoop();
  FrameLoop(const FrameLoop&) = delete;
  FrameLoop& operator=(const FrameLoop&) = delete;

  // The loop that lives; there is one at a time.
  static FrameLoop& Current();
  static bool Exists();

  void Step(double seconds = 1.0 / 60);
  // Steps until `done`; false if that took more than `frames`.
  bool StepUntil(const std::function<bool()>& done, int frames = 600, double seconds = 1.0 / 60);

  const FrameTime& Time() const;
  void SetTimeScale(double scale);
  std::chrono::system_clock::time_point Now() const;
  void SetNow(std::chrono::system_clock::time_point now);  // for tests; ends the use of a given wall clock

  // Runs on the main thread at the start of the next frame. From any thread.
  void Post(std::function<void()> run);
  // A way to post that stays harmless when the loop is gone: for workers.
  std::function<void(std::function<void()>)> Poster() const;

  // Each time the phase comes; callbacks run in the order they came. One that fails is logged, the others go on.
  rx::Disposable Every(Phase phase, std::function<void()> run);
  // The next time the phase begins: in this frame if it is still ahead.
  rx::Disposable Once(Phase phase, std::function<void()> run);
  // In the routine phase, so many frames or seconds later.
  rx::Disposable AfterFrames(int frames, std::function<void()> run);
  rx::Disposable AfterSeconds(double seconds, std::function<void()> run, Clock clock = Clock::Game);

  // Keeps what nobody else holds (forgotten tasks) until it is released or the loop ends.
  void Keep(std::shared_ptr<void> something);
  void Release(const void* something);

 private:
  struct State;
  std::shared_ptr<State> state;
};

}  // namespace engine
