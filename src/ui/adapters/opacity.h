// Functions that set the opacity or the filling of a widget to a number. They do nothing once the widget is destroyed.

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
OpacityWritable AsOpacityWritable(engine::Graphic& graphic);  // sets the alpha of the graphic's own colour
OpacityWritable AsOpacityWritable(engine::CanvasGroup& group);

// Sets a slider: 0 is its lower limit, 1 the upper one.
std::function<void(float amount)> AsFilling(engine::Slider& slider);

// Fades over several frames. It starts at once and continues without references.
class Fade {
 public:
  // Emits at the end, also to later subscribers.
  rx::Observable<rx::Unit> ObserveFinished() const;
  // Stops the fade at its current value, which counts as its end.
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
