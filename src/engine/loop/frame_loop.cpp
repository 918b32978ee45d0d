#include "engine/loop/frame_loop.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <mutex>

#include "engine/errors.h"
#include "engine/log_time.h"
#include "engine/loop/callback_list.h"
#include "engine/values/system_time.h"

namespace engine {
namespace {

// A queue of work by due time; equal times keep their order.
template <class T>
class Schedule {
 public:
  rx::Disposable Add(T due, std::function<void()> run) {
    const auto entry = std::make_shared<std::function<void()>>(std::move(run));
    entries.emplace(due, entry);
    return rx::Disposable([weak = std::weak_ptr(entry)] {
      if (const auto gone = weak.lock()) *gone = nullptr;
    });
  }

  // Work that a callback adds waits for the next call, even if it is already due.
  void Run(T now) {
    std::vector<std::shared_ptr<std::function<void()>>> due;
    const auto end = entries.upper_bound(now);
    for (auto entry = entries.begin(); entry != end; ++entry) due.push_back(std::move(entry->second));
    entries.erase(entries.begin(), end);
    for (const auto& entry : due) {
      if (const auto run = std::exchange(*entry, nullptr)) RunContained(run);
    }
  }

 private:
  std::multimap<T, std::shared_ptr<std::function<void()>>> entries;
};

FrameLoop* current = nullptr;

}  // namespace

struct Inbox {
  std::mutex guard;
  std::vector<std::function<void()>> posted;
  bool isClosed = false;

  // Posts after the end of the loop are dropped.
  void Post(std::function<void()> run) {
    const std::lock_guard lock(guard);
    if (!isClosed) posted.push_back(std::move(run));
  }
  void Close() {
    {
      const std::lock_guard lock(guard);
      isClosed = true;
    }
    Take();
  }
  std::vector<std::function<void()>> Take() {
    const std::lock_guard lock(guard);
    return std::exchange(posted, {});
  }
};

struct FrameLoop::State {
  FrameTime time;
  double fixedRest = 0;
  WallClock wall;
  std::chrono::system_clock::time_point start = SystemNow();
  std::shared_ptr<Inbox> inbox = std::make_shared<Inbox>();
  std::array<CallbackList, kPhases> every;
  std::array<std::vector<std::shared_ptr<std::function<void()>>>, kPhases> once;
  Schedule<uint64_t> frames;
  Schedule<double> game, unscaled;
  std::vector<std::shared_ptr<void>> kept;

  void Run(Phase phase) {
    const auto index = static_cast<size_t>(phase);
    if (phase == Phase::Routines) {
      frames.Run(time.frame);
      game.Run(time.game + FrameTime::kSlack);
      unscaled.Run(time.unscaled + FrameTime::kSlack);
    }
    every[index].Run();
    for (const auto& entry : std::exchange(once[index], {})) {
      if (const auto run = std::exchange(*entry, nullptr)) RunContained(run);
    }
  }
};

FrameLoop::FrameLoop(WallClock wall) : state(std::make_shared<State>()) {
  if (current) throw InvalidOperation("There is already a frame loop; end the other one first.");
  state->wall = std::move(wall);
  current = this;
}

FrameLoop::~FrameLoop() {
  // The latest object is released first, as it may depend on earlier ones. Its destructor may still use the loop and
  // keep new objects.
  while (!state->kept.empty()) {
    const auto latest = std::move(state->kept.back());
    state->kept.pop_back();
  }
  state->inbox->Close();
  current = nullptr;
}

FrameLoop& FrameLoop::Current() {
  if (!current) throw InvalidOperation("There is no frame loop yet; make one before using what lives in frames.");
  return *current;
}

bool FrameLoop::Exists() { return current != nullptr; }

void FrameLoop::Step(double seconds) {
  const auto keep = state;
  FrameTime& time = state->time;
  ++time.frame;
  SetLoggedFrame(time.frame);
  time.unscaledDelta = seconds;
  time.delta = seconds * time.scale;
  time.unscaled += time.unscaledDelta;
  time.game += time.delta;

  for (const auto& run : state->inbox->Take()) RunContained(run);

  state->fixedRest = std::min(state->fixedRest + time.delta, kLongestFrame);
  while (state->fixedRest + FrameTime::kSlack >= time.fixedDelta) {
    state->fixedRest -= time.fixedDelta;
    state->Run(Phase::FixedStep);
  }
  for (int phase = static_cast<int>(Phase::Input); phase < kPhases; ++phase) state->Run(static_cast<Phase>(phase));
}

bool FrameLoop::StepUntil(const std::function<bool()>& done, int frames, double seconds) {
  for (int frame = 0; frame < frames && !done(); ++frame) Step(seconds);
  return done();
}

const FrameTime& FrameLoop::Time() const { return state->time; }

void FrameLoop::SetTimeScale(double scale) { state->time.scale = std::max(0.0, scale); }

std::chrono::system_clock::time_point FrameLoop::Now() const {
  if (state->wall) return state->wall();
  const std::chrono::duration<double> passed(state->time.unscaled);
  return state->start + std::chrono::duration_cast<std::chrono::system_clock::duration>(passed);
}

void FrameLoop::SetNow(std::chrono::system_clock::time_point now) {
  state->wall = nullptr;
  state->start += now - Now();
}

void FrameLoop::Post(std::function<void()> run) { state->inbox->Post(std::move(run)); }

std::function<void(std::function<void()>)> FrameLoop::Poster() const {
  return [inbox = state->inbox](std::function<void()> run) { inbox->Post(std::move(run)); };
}

rx::Disposable FrameLoop::Every(Phase phase, std::function<void()> run) {
  return state->every[static_cast<size_t>(phase)].Add(std::move(run));
}

rx::Disposable FrameLoop::Once(Phase phase, std::function<void()> run) {
  const auto entry = std::make_shared<std::function<void()>>(std::move(run));
  state->once[static_cast<size_t>(phase)].push_back(entry);
  return rx::Disposable([weak = std::weak_ptr(entry)] {
    if (const auto gone = weak.lock()) *gone = nullptr;
  });
}

rx::Disposable FrameLoop::AfterFrames(int frames, std::function<void()> run) {
  return state->frames.Add(state->time.frame + static_cast<uint64_t>(std::max(1, frames)), std::move(run));
}

rx::Disposable FrameLoop::AfterSeconds(double seconds, std::function<void()> run, Clock clock) {
  return clock == Clock::Game ? state->game.Add(state->time.game + seconds, std::move(run))
                              : state->unscaled.Add(state->time.unscaled + seconds, std::move(run));
}

void FrameLoop::Keep(std::shared_ptr<void> something) { state->kept.push_back(std::move(something)); }

void FrameLoop::Release(const void* something) {
  auto& kept = state->kept;
  const auto found = std::ranges::find(kept, something, &std::shared_ptr<void>::get);
  if (found == kept.end()) return;
  const auto released = std::move(*found);  // destroyed at the end, as its destructor may change the list
  kept.erase(found);
}

}  // namespace engine
