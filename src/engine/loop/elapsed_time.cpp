#include "engine/loop/elapsed_time.h"

#include <algorithm>

#include "engine/loop/frame_loop.h"
#include "engine/loop/per_loop.h"

namespace engine {
namespace {

struct Stalls {
  double seconds = 0;  // the part of stalls that no frame has covered
};

}  // namespace

void StepAfter(FrameLoop& loop, double seconds) {
  const double shown = std::min(seconds, kLongestFrame);
  PerLoop<Stalls>().seconds += seconds - shown;
  loop.Step(shown);
}

double ElapsedSeconds() { return FrameLoop::Current().Time().unscaled + PerLoop<Stalls>().seconds; }

}  // namespace engine
