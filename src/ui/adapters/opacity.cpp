#include "ui/adapters/opacity.h"

#include <algorithm>
#include <utility>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/slider.h"

namespace ui {

using engine::FrameLoop;
using engine::Weak;

OpacityWritable AsOpacityWritable(engine::Graphic& graphic) {
  return [target = Weak(graphic)](float opacity) {
    if (target) target->SetColor(target->Color().WithAlpha(opacity));
  };
}

OpacityWritable AsOpacityWritable(engine::CanvasGroup& group) {
  return [target = Weak(group)](float opacity) {
    if (target) target->SetAlpha(opacity);
  };
}

std::function<void(float)> AsFilling(engine::Slider& slider) {
  return [target = Weak(slider)](float amount) {
    if (!target) return;
    const float min = target->Min(), max = target->Max();
    target->SetValue(amount <= 0 ? min : amount >= 1 ? max : min + (max - min) * amount);
  };
}

struct Fade::Run {
  std::function<void(float)> update;
  double begin = 0;
  double seconds = 0;
  rx::Disposable frames;
  rx::ReplaySubject<rx::Unit> finished;
  bool ended = false;

  // Returns whether the fade continues.
  bool Advance() const {
    const double passed = FrameLoop::Current().Time().game - begin;
    update(static_cast<float>(std::clamp(passed / seconds, 0.0, 1.0)));
    return passed < seconds;
  }
  void End() {
    if (std::exchange(ended, true)) return;
    frames.Dispose();
    finished.OnNext({});
    finished.OnCompleted();
  }
};

Fade::Fade(std::function<void(float)> update, engine::TimeSpan duration) : run(std::make_shared<Run>()) {
  if (duration.Ticks() <= 0) throw engine::ArgumentOutOfRange("A fade takes time.", "duration");
  run->update = std::move(update);
  run->begin = FrameLoop::Current().Time().game;
  run->seconds = duration.TotalSeconds();
  run->Advance();
  run->frames = FrameLoop::Current().Every(engine::Phase::Update, [run = run] {
    if (!run->Advance()) run->End();
  });
}

rx::Observable<rx::Unit> Fade::ObserveFinished() const { return run->finished.Observe(); }
void Fade::Dispose() const { run->End(); }

Fade FadeIn(OpacityWritable target, engine::TimeSpan duration) {
  if (!target) throw engine::ArgumentNull("opacityWritable");
  return Fade(std::move(target), duration);
}

Fade FadeOut(OpacityWritable target, engine::TimeSpan duration) {
  if (!target) throw engine::ArgumentNull("opacityWritable");
  return Fade([target = std::move(target)](float ratio) { target(1 - ratio); }, duration);
}

}  // namespace ui
