// What is drawn together, in which order, and what pointers reach.

#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace engine {

class Graphic;

// Switched off, nothing of it is drawn or hit. Graphics belong to the nearest canvas above them.
class Canvas : public Widget {
 public:
  // Higher ones are drawn over lower ones; equal ones as they stand in the scene.
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int value) { sortingOrder = value; }

 protected:
  // The outermost one fills the screen unless its object has a rectangle already.
  void Attached(bool isCopy) override;

 private:
  Setting<int> sortingOrder{this, "sortingOrder"};
};

// Switched off, it keeps pointers away from its canvas. Canvases without one are hit.
class GraphicRaycaster : public Component {};

// Holds for its object and all below.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return alpha; }
  void SetAlpha(float value) { alpha = value; }
  // Switches off the controls, without touching their own flags.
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

// Has a say in whether pointers hit the graphics of its object and below.
class HitFilter {
 public:
  virtual ~HitFilter() = default;
  virtual bool AcceptsHit(glm::vec2 screenPoint) const = 0;
};

// Shows what is inside its rectangle only.
class RectMask : public Widget, public HitFilter {
 public:
  bool AcceptsHit(glm::vec2 screenPoint) const override;
};

// All that is visible, from the back to the front.
std::vector<Graphic*> DrawingOrder();
// The foremost one that catches pointers there, or none.
Graphic* HitTest(glm::vec2 screenPoint);

}  // namespace engine
