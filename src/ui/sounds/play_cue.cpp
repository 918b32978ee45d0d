#include "ui/sounds/play_cue.h"

#include "engine/loop/frame_loop.h"

namespace ui {

void PlayCueName::Enabled() {
  timer = delay;
  if (timer <= 0) PlayCue();
}

void PlayCueName::Update() {
  if (timer <= 0) return;
  timer -= engine::FrameLoop::Current().Time().delta;
  if (timer <= 0) PlayCue();
}

}  // namespace ui
