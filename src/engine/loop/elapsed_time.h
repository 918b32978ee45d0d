// Real time for dates and countdowns. After a stall a frame counts for at most a third of a second, so that animations
// don't jump; clocks must still include the whole stall.

#pragma once

namespace engine {

class FrameLoop;

// Runs the frame that begins `seconds` of real time after the last one.
void StepAfter(FrameLoop& loop, double seconds);

// Returns the real seconds since the loop began, stalls included. It changes only between frames.
double ElapsedSeconds();

}  // namespace engine
