// Picks a number between two others.

#pragma once

#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class Image;

// Where the highest value lies.
enum class SlideDirection { Right = 0, Left, Up, Down };
// How far along the direction a point of the screen is: 0 to 1 inside the rectangle.
float ShareAlong(const SceneObject& object, glm::vec2 screenPoint, SlideDirection direction);
// Spans a part of the parent from `from` to `to` along the direction.
void SpanAlong(Graphic* part, float from, float to, SlideDirection direction);

class Slider : public Selectable, public DragHandler {
 public:
  Slider();
  ~Slider() override;

  float Value() const { return value; }
  float Min() const { return min; }
  float Max() const { return max; }
  bool HasWholeNumbers() const { return wholeNumbers; }
  // Kept between the limits, and rounded if there are whole numbers only. Changes are told, whoever makes them.
  void SetValue(float next);
  void SetMin(float next);
  void SetMax(float next);
  void SetWholeNumbers(bool next);
  float Share() const;  // of the way from the lower limit to the upper

  rx::Observable<float> ObserveValue() const;

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 protected:
  void Enabled() override;

 private:
  void ShowValue();

  float grip = 0;  // from the pointer to the value, as a share: a handle isn't always taken in its middle
  Setting<float> min{this, "min", 0}, max{this, "max", 1}, value{this, "value", 0};
  Setting<bool> wholeNumbers{this, "wholeNumbers"};
  Setting<SlideDirection> direction{this, "direction", SlideDirection::Right};
  Ref<Graphic> fill{this, "fill", Optional, MadeAs<Image>()}, handle{this, "handle", Optional, MadeAs<Image>()};
  ValueStream<float> values{subscriptions};
};

// Shows and moves what part of something long is seen.
class Scrollbar : public Selectable, public DragHandler {
 public:
  Scrollbar();
  ~Scrollbar() override;

  float Value() const { return value; }  // 0 to 1
  void SetValue(float next);
  float Size() const { return size; }  // of the handle, as a share of the bar
  void SetSize(float next);

  rx::Observable<float> ObserveValue() const;

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  void ShowValue();
  float ValueAt(glm::vec2 point) const;  // with the middle of the handle there

  float grip = 0;  // as for sliders
  Setting<float> value{this, "value", 0}, size{this, "size", 0.2f};
  Setting<float> minimumSize{this, "minimumSize"};  // so that it can be grasped however long the content is
  Setting<SlideDirection> direction{this, "direction", SlideDirection::Up};
  Ref<Graphic> handle{this, "handle", Optional, MadeAs<Image>()};
  ValueStream<float> values{subscriptions};
};

}  // namespace engine
