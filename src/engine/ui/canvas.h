// Canvases determine the drawing order of graphics, and which of them pointers can hit.

#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace engine {

class Graphic;

// Draws the graphics below its object. If it is disabled, they are neither drawn nor hit. A graphic belongs to its
// nearest canvas.
class Canvas : public Widget {
 public:
  // Canvases with higher numbers are drawn above others; equal ones keep the order of the scene.
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int value) { sortingOrder = value; }

 protected:
  // Makes the outermost canvas fill the screen, unless its object already has a rectangle.
  void Attached(bool isCopy) override;

 private:
  Setting<int> sortingOrder{this, "sortingOrder"};
};

// Disabling it makes the canvas ignore pointers. A canvas without one receives them.
class GraphicRaycaster : public Component {};

// Settings for its object and everything below.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return alpha; }
  void SetAlpha(float value) { alpha = value; }
  // Disables all controls in the group without changing their own flags.
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool value);
  bool BlocksRaycasts() const { return blocksRaycasts; }
  void SetBlocksRaycasts(bool value) { blocksRaycasts = value; }

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  Setting<float> alpha{this, "alpha", 1};
  Setting<bool> interactable{this, "interactable", true};
  Setting<bool> blocksRaycasts{this, "blocksRaycasts", true};
};

// Restricts where pointers can hit the graphics of its object and below.
class HitFilter {
 public:
  virtual ~HitFilter() = default;
  virtual bool AcceptsHit(glm::vec2 screenPoint) const = 0;
};

// Hides everything outside its rectangle.
class RectMask : public Widget, public HitFilter {
 public:
  bool AcceptsHit(glm::vec2 screenPoint) const override;
};

// Returns all visible graphics from back to front.
std::vector<Graphic*> DrawingOrder();
// Returns the foremost graphic at that point that catches pointers, or null.
Graphic* HitTest(glm::vec2 screenPoint);

}  // namespace engine
