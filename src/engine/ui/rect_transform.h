// The rectangle of a widget. It hangs on its parent's rectangle: the anchors name a part of that, the rest is offsets.
// What has no parent hangs on the screen, whose lower left corner is the world's origin.

#pragma once

#include <array>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"
#include "engine/values/rect.h"

namespace engine {

struct RectPlace {
  glm::vec2 anchorMin{0.5f, 0.5f};  // in shares of the parent: (0, 0) is its lower left corner, (1, 1) its upper right
  glm::vec2 anchorMax{0.5f, 0.5f};
  glm::vec2 pivot{0.5f, 0.5f};       // the point that is placed, turned and scaled, in shares of the rectangle
  glm::vec2 anchoredPosition{0, 0};  // from the same point between the anchors
  glm::vec2 sizeDelta{100, 100};     // what it is larger than the part between the anchors
  bool operator==(const RectPlace&) const = default;
};
void ReadValue(const Layout& layout, RectPlace& place);

// Canvases are drawn for this size. On another display they are scaled until all of it fits, and what is left over
// makes them wider or higher.
inline constexpr glm::vec2 kReferenceResolution{1920, 1080};
// The whole screen in the units of canvases. Pointers and cameras count in them too, so only drawing knows of pixels.
Rect ScreenRect();

class RectTransform : public Component, private Placement {
 public:
  ~RectTransform() override;

  // That of the object; it gets one if it has none.
  static RectTransform& Of(SceneObject& object);
  static RectTransform* Find(const SceneObject& object);

  // As large as it is now, in its own coordinates: the pivot is the origin.
  engine::Rect Rect() const;
  glm::vec2 Size() const;
  void SetSize(glm::vec2 size);  // keeps the anchors
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }

  const RectPlace& Place() const { return place; }
  void SetPlace(const RectPlace& value);
  void SetAnchors(glm::vec2 min, glm::vec2 max);
  void SetPivot(glm::vec2 value);
  glm::vec2 AnchoredPosition() const { return place->anchoredPosition; }
  void SetAnchoredPosition(glm::vec2 value);
  glm::vec2 SizeDelta() const { return place->sizeDelta; }
  void SetSizeDelta(glm::vec2 value);
  // From the lower left anchor to the lower left corner, and the same at the upper right.
  glm::vec2 OffsetMin() const;
  void SetOffsetMin(glm::vec2 value);
  glm::vec2 OffsetMax() const;
  void SetOffsetMax(glm::vec2 value);
  // As large as its parent, and so it stays.
  void Fill();

  // Lower left, upper left, upper right, lower right.
  std::array<glm::vec3, 4> WorldCorners() const;
  // A point of the screen is a point of the world.
  glm::vec2 FromScreen(glm::vec2 point) const;
  bool ContainsScreenPoint(glm::vec2 point) const { return Rect().Contains(FromScreen(point)); }

 protected:
  void Attached(bool isCopy) override;
  void Enabled() override;
  void Disabled() override;

 private:
  glm::vec2 LocalPlace() const override;
  void SetLocalPlace(glm::vec2 value) override;
  void Moved() override;

  engine::Rect ParentRect() const;
  glm::vec2 AnchorPoint() const;

  Setting<RectPlace> place{this, "place"};
};

}  // namespace engine
