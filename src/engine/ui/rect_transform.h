// The rectangle of a widget relative to its parent's: anchors select a part of the parent, and offsets adjust it.
// Without a parent it refers to the screen, whose lower left corner is the world's origin.

#pragma once

#include <array>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"
#include "engine/values/rect.h"

namespace engine {

struct RectPlace {
  // Relative to the parent: (0, 0) is its lower left corner, (1, 1) its upper right one.
  glm::vec2 anchorMin{0.5f, 0.5f};
  glm::vec2 anchorMax{0.5f, 0.5f};
  glm::vec2 pivot{0.5f, 0.5f};       // the relative point in the rectangle for position, rotation and scale
  glm::vec2 anchoredPosition{0, 0};  // offset of the pivot from the same relative point between the anchors
  glm::vec2 sizeDelta{100, 100};     // how much larger the rectangle is than the area between the anchors
  bool operator==(const RectPlace&) const = default;
};
void ReadValue(const Layout& layout, RectPlace& place);

// The size for which canvases are designed. On other displays they are scaled until all of it fits, and extended to
// fill the rest.
inline constexpr glm::vec2 kReferenceResolution{1920, 1080};
// The screen in canvas units. Pointers and cameras use the same units, so only the renderer handles pixels.
Rect ScreenRect();

class RectTransform : public Component, private Placement {
 public:
  ~RectTransform() override;

  // Returns the object's RectTransform, adding one if it is missing.
  static RectTransform& Of(SceneObject& object);
  static RectTransform* Find(const SceneObject& object);

  // The current rectangle in its own coordinates, with the pivot as the origin.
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
  // The offset of the lower left corner from the lower left anchor; OffsetMax is the same for the upper right.
  glm::vec2 OffsetMin() const;
  void SetOffsetMin(glm::vec2 value);
  glm::vec2 OffsetMax() const;
  void SetOffsetMax(glm::vec2 value);
  // Makes it always fill its parent.
  void Fill();

  // In the order lower left, upper left, upper right, lower right.
  std::array<glm::vec3, 4> WorldCorners() const;
  // Converts a screen position, which equals a world position, to its own coordinates.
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
