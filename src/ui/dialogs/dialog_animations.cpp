/*
 * Supplies the show and close functions behind the three animation constants. One pair hands over
 * to a TweenInvokerForWindow on the view, one finishes at once, and one tweens a share that sets
 * position and alpha together. None of them keeps state between calls, so a reused view starts
 * from whatever its last closing left on it.
 */
#include "ui/dialogs/dialog_animations.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {
namespace {

using engine::SceneObject;
using engine::Task;
using engine::Tween;

TweenInvokerForWindow* FindInvoker(SceneObject& view) {
  auto* const invoker = view.Get<TweenInvokerForWindow>();
  if (!invoker) {
    engine::LogWarning(engine::Format("{0} has no TweenInvokerForWindow, so it doesn't move.", view.Name()));
  }
  return invoker;
}

Task<> Enter(SceneObject& view) {
  auto* const invoker = FindInvoker(view);
  if (!invoker) return engine::Finished();
  // A reused view may have played its exit before. The enter rewind comes last, so it has the
  // final say before the enter animation plays.
  invoker->RewindForExit();
  invoker->RewindForEnter();
  return invoker->PlayAnimationForEnter();
}

Task<> Exit(SceneObject& view) {
  auto* const invoker = FindInvoker(view);
  return invoker ? invoker->PlayAnimationForExit() : engine::Finished();
}

constexpr glm::vec3 kBelow{0, -200, 0}, kPlace{0, 0, 0};

// A share of 0.25 puts the view at y = -150 with alpha 0.25; a share of 1 is its resting state.
void SetShare(SceneObject& view, float share) {
  view.Transform().SetLocalPosition(glm::mix(kBelow, kPlace, share));
  view.GetOrAdd<engine::CanvasGroup>().SetAlpha(share);
}

// `from` and `to` are fractions of the slide's distance.
Task<> Slide(SceneObject& view, float from, float to) {
  constexpr double kDuration = 0.1;
  // Weak, because the view may be destroyed while the tween still runs.
  const engine::Weak<SceneObject> target = view;
  Tween tween = Tween::FromTo(from, to, kDuration, [target](float share) {
    if (target) SetShare(*target, share);
  });
  tween.SetEase(engine::Ease::InOutQuad);
  // Lives in the coroutine's frame, so cancelling the task disposes the handle and stops the
  // tween.
  rx::CompositeDisposable playing;
  playing << tween.Play().Owned();
  co_await tween;
}

Task<> SlideOut(engine::Weak<SceneObject> view) {
  // Restore the view at any kind of end, as it may be reused.
  rx::CompositeDisposable afterwards;
  afterwards << [view] {
    if (view) SetShare(*view, 1);
  };
  co_await Slide(*view, 1, 0);
}

}  // namespace

constinit const DialogAnimation DialogAnimationByTweenInvokerForWindow{&Enter, &Exit};
constinit const DialogAnimation DontMove{[](SceneObject&) { return engine::Finished(); },
                                         [](SceneObject&) { return engine::Finished(); }, false};
// The initial position equals share 0 of the slide, so the view doesn't jump when the tween
// begins.
constinit const DialogAnimation VerticalSlideAndFadeInOut{[](SceneObject& view) { return Slide(view, 0, 1); },
                                                          [](SceneObject& view) { return SlideOut(view); }, true,
                                                          kBelow};

}  // namespace ui
