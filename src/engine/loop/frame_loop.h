// The main loop. Each frame runs the same phases in the same order. Tests advance it by hand, the client by the clock.

#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/rx/disposable.h"

namespace engine {

// The phases of a frame in their order. Before them, the clocks are advanced and posted functions run.
enum class Phase {
  FixedStep,    // runs 50 times for each second of game time, so any number of times in a frame
  Input,        // keys and pointers, and the events they cause
  Update,       // Started hooks, then every component's Update, then streams
  Routines,     // tasks that wait for frames or seconds, and timers
  Animation,    // tweens, animators, timelines
  LateUpdate,   // Started hooks of newer objects, then components that follow others, which have moved by now
  Destruction,  // deletes destroyed objects
  Layout,       // rectangles, meshes, cameras, drawing
  EndOfFrame,
};
inline constexpr int kPhases = static_cast<int>(Phase::EndOfFrame) + 1;

enum class Clock { Game, Unscaled };

// The maximum duration of a frame in seconds. After a longer stall the game continues without catching up.
inline constexpr double kLongestFrame = 1.0 / 3;

struct FrameTime {
  uint64_t frame = 0;
  double delta = 0;          // game seconds since the last frame, with the time scale
  double unscaledDelta = 0;  // without the time scale
  double game = 0;           // sum of `delta`
  double unscaled = 0;
  double scale = 1;
  double fixedDelta = 0.02;

  static constexpr double kSlack = 1e-9;  // tolerance for rounding errors in sums of frame times
};

// Use it on the main thread only, except for Post.
class FrameLoop {
 public:
  using WallClock = std::function<std::chrono::system_clock::time_point()>;

  // Without a wall clock, the date advances with the frames.
  explicit FrameLoop(WallClock wall = {});
  ~FrameLoop();
  FrameLoop(const FrameLoop&) = delete;
  FrameLoop& operator=(const FrameLoop&) = delete;

  // The existing loop; only one can exist at a time.
  static FrameLoop& Current();
  static bool Exists();

  void Step(double seconds = 1.0 / 60);
  // Runs frames until `done` returns true; returns false if that took more than `frames`.
  bool StepUntil(const std::function<bool()>& done, int frames = 600, double seconds = 1.0 / 60);

  const FrameTime& Time() const;
  void SetTimeScale(double scale);
  std::chrono::system_clock::time_point Now() const;
  void SetNow(std::chrono::system_clock::time_point now);  // for tests; replaces the wall clock

  // Runs the function on the main thread at the start of the next frame. May be called on any thread.
  void Post(std::function<void()> run);
  // Returns a function that posts to this loop, and does nothing once the loop has ended: for workers.
  std::function<void(std::function<void()>)> Poster() const;

  // Runs the callback in every such phase, in the order of registration. An exception is logged and doesn't stop the
  // others.
  rx::Disposable Every(Phase phase, std::function<void()> run);
  // Runs the callback in the next such phase, in this frame if the phase is still ahead.
  rx::Disposable Once(Phase phase, std::function<void()> run);
  // Runs the callback in the Routines phase after that many frames or seconds.
  rx::Disposable AfterFrames(int frames, std::function<void()> run);
  rx::Disposable AfterSeconds(double seconds, std::function<void()> run, Clock clock = Clock::Game);

  // Keeps an object without another owner, such as a forgotten task, until it is released or the loop ends.
  void Keep(std::shared_ptr<void> something);
  void Release(const void* something);

 private:
  struct State;
  std::shared_ptr<State> state;
};

}  // namespace engine
