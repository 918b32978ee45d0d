// A slider selects a number from a range; a scrollbar shows and moves the visible part of longer content.

#pragma once

#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class Image;

// The end of the slider with the highest value.
enum class SlideDirection { Right = 0, Left, Up, Down };
// Returns the relative position of a screen point along the direction: 0 to 1 inside the rectangle.
float ShareAlong(const SceneObject& object, glm::vec2 screenPoint, SlideDirection direction);
// Makes a part cover its parent from `from` to `to` along the direction.
void SpanAlong(Graphic* part, float from, float to, SlideDirection direction);

class Slider : public Selectable, public DragHandler {
 public:
  Slider();
  ~Slider() override;

  float Value() const { return value; }
  float Min() const { return min; }
  float Max() const { return max; }
  bool HasWholeNumbers() const { return wholeNumbers; }
  // Limits the value to the range, and rounds it if only whole numbers are allowed. Every change is emitted, also one
  // by code.
  void SetValue(float next);
  void SetMin(float next);
  void SetMax(float next);
  void SetWholeNumbers(bool next);
  float Share() const;  // relative position between the limits, 0 to 1

  rx::Observable<float> ObserveValue() const;

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 protected:
  void Enabled() override;

 private:
  void ShowValue();

  float grip = 0;  // distance from the pointer to the value, as a handle may be touched off its centre
  Setting<float> min{this, "min", 0}, max{this, "max", 1}, value{this, "value", 0};
  Setting<bool> wholeNumbers{this, "wholeNumbers"};
  Setting<SlideDirection> direction{this, "direction", SlideDirection::Right};
  Ref<Graphic> fill{this, "fill", Optional, MadeAs<Image>()}, handle{this, "handle", Optional, MadeAs<Image>()};
  ValueStream<float> values{subscriptions};
};

// Shows and moves the visible part of longer content.
class Scrollbar : public Selectable, public DragHandler {
 public:
  Scrollbar();
  ~Scrollbar() override;

  float Value() const { return value; }  // 0 to 1
  void SetValue(float next);
  float Size() const { return size; }  // relative length of the handle
  void SetSize(float next);

  rx::Observable<float> ObserveValue() const;

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  void ShowValue();
  float ValueAt(glm::vec2 point) const;  // the value if the handle's centre were at that point

  float grip = 0;  // see Slider::grip
  Setting<float> value{this, "value", 0}, size{this, "size", 0.2f};
  Setting<float> minimumSize{this, "minimumSize"};  // keeps the handle large enough to touch
  Setting<SlideDirection> direction{this, "direction", SlideDirection::Up};
  Ref<Graphic> handle{this, "handle", Optional, MadeAs<Image>()};
  ValueStream<float> values{subscriptions};
};

}  // namespace engine
