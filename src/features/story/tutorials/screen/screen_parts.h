// The layers of the tutorial screen, from the back: the dimming background, the mask whose hole opens over a target,
// and the trigger that passes touches on to that target. Mask and trigger follow a target that moves.

#pragma once

#include <memory>

#include "engine/rx/subject.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer_events.h"

namespace ui {
class ITutorialEvent;
}

namespace story {

// Dims the screen and takes every tap outside the trigger. While it is inactive, taps reach the game.
class TutorialBackground : public engine::Graphic {
 public:
  bool IsActive() const;
  void Active(bool isActive);
  void EnableButton(bool isEnabled);
  rx::Observable<rx::Unit> ObserveClick() const { return clicked; }

  engine::Task<> FadeIn() { return Fade(fadeAlpha, fadeInDuration); }
  engine::Task<> FadeOut() { return Fade(0, fadeOutDuration); }
  void SetAlpha(float alpha);
  // Leaves this area of the screen undimmed.
  void SetHole(const engine::Rect& area, float cornerRadius);

 private:
  void Created() override;
  void BuildMesh(engine::UiMesh& mesh, const engine::Rect& place) const override;
  engine::Task<> Fade(float alpha, float seconds);

  engine::Setting<float> fadeAlpha{this, "fadeAlpha", 0.5f};
  engine::Setting<float> fadeInDuration{this, "fadeInDuration", 0.2f};
  engine::Setting<float> fadeOutDuration{this, "fadeOutDuration", 0.2f};
  rx::Subject<rx::Unit> clicked;
  engine::Rect hole;
  float holeRadius = 0;
};

// Covers the hole in the background and draws its outline.
class ScreenMask : public engine::Graphic {
 public:
  enum class Shape { Rectangle = 0, Circle = 1 };

  // Closes the hole and moves it over the target, with a margin.
  void SetTransformAndShape(engine::RectTransform& target, Shape value);
  engine::Task<> DoOpen();
  void Hide();
  bool IsShown() const;
  float CornerRadius() const;
  void FollowTarget();

 private:
  void BuildMesh(engine::UiMesh& mesh, const engine::Rect& place) const override;

  engine::Setting<float> duration{this, "duration", 0.4f};
  engine::Setting<glm::vec2> buttonSizeOffset{this, "buttonSizeOffset", {20, 20}};
  engine::Weak<engine::RectTransform> followed;
  Shape shape = Shape::Rectangle;
  float openShare = 0;
};

class ScreenTrigger : public engine::Graphic,
                      public engine::PointerClickHandler,
                      public engine::PointerDownHandler,
                      public engine::PointerUpHandler,
                      public engine::PointerEnterHandler,
                      public engine::PointerExitHandler,
                      public engine::DragHandler {
 public:
  void BindToEvent(std::shared_ptr<ui::ITutorialEvent> value);
  void Hide();
  void FollowTarget();

  void OnPointerClick(engine::PointerEvent& event) override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerEnter(engine::PointerEvent& event) override;
  void OnPointerExit(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;

 private:
  void BuildMesh(engine::UiMesh&, const engine::Rect&) const override {}

  std::shared_ptr<ui::ITutorialEvent> target;
};

// The bounding box of a rectangle on the screen.
engine::Rect ScreenBounds(const engine::RectTransform& rectangle);

}  // namespace story
