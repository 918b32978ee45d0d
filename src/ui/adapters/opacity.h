// What can be faded or filled, seen as a function of one number. Targets that are gone are passed over.

#pragma once

#include <functional>

#include "engine/rx/subject.h"
#include "engine/values/time_span.h"

namespace engine {
class CanvasGroup;
class Graphic;
class Slider;
}  // namespace engine

namespace ui {

using OpacityWritable = std::function<void(float opacity)>;
OpacityWritable AsOpacityWritable(engine::Graphic& graphic);  // the alpha of its own colour
OpacityWritable AsOpacityWritable(engine::CanvasGroup& group);

// From 0, the slider's lower limit, to 1, its upper one.
std::function<void(float amount)> AsFilling(engine::Slider& slider);

// A fade that runs with the frames. It begins at once and goes on though nobody holds it.
class Fade {
 public:
  // At its end, also to those who come later.
  rx::Observable<rx::Unit> ObserveFinished() const;
  // Stops it where it is; that is its end too.
  void Dispose() const;

 private:
  friend Fade FadeIn(OpacityWritable target, engine::TimeSpan duration);
  friend Fade FadeOut(OpacityWritable target, engine::TimeSpan duration);
  struct Run;
  Fade(std::function<void(float)> update, engine::TimeSpan duration);

  std::shared_ptr<Run> run;
};

Fade FadeIn(OpacityWritable target, engine::TimeSpan duration);
Fade FadeOut(OpacityWritable target, engine::TimeSpan duration);

}  // namespace ui
