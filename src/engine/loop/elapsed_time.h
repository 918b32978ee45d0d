// Real time for dates and countdowns. A frame after a stall stands for a third of a second at most, so that nothing
// jumps on the screen; the clocks must not be late for that.

#pragma once

namespace engine {

class FrameLoop;

// Runs the frame that begins so many real seconds after the last one.
void StepAfter(FrameLoop& loop, double seconds);

// The seconds since the loop began, those of stalls too. Stands still within a frame.
double ElapsedSeconds();

}  // namespace engine
