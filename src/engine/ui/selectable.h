// The base class of controls that the player can press. They can be disabled, and show their state by a tint.

#pragma once

#include "engine/ui/layout_values.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"

namespace engine {

class Graphic;

struct TintColors {
  Color normal = kWhite;
  Color highlighted{0.96f, 0.96f, 0.96f, 1};  // a pointer is over the control
  Color pressed{0.78f, 0.78f, 0.78f, 1};
  Color disabled{0.78f, 0.78f, 0.78f, 0.5f};
};
void ReadValue(const Layout& layout, TintColors& colors);

class Selectable : public Widget,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public SelectHandler,
                   public DeselectHandler {
 public:
  Selectable();
  ~Selectable() override;

  // The control's own flag.
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool value);
  // True if the player can use the control now: it is visible, enabled and interactable, and so are the canvas groups
  // above it.
  bool IsUsable() const;

  // The graphic that receives the tint; a disabled component keeps its last one. A control without a graphic gets an
  // image, since pointers only hit graphics.
  Graphic& TargetGraphic();
  const TintColors& Colors() const { return colors; }
  void SetColors(const TintColors& value);
  void RefreshTint();

  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnSelect() override {}
  void OnDeselect() override {}

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  bool IsAllowed() const;

  Setting<bool> interactable{this, "interactable", true};
  Ref<Graphic> targetGraphic{this, "targetGraphic", OnSelf, Optional};
  Setting<TintColors> colors{this, "colors"};
  bool pointed = false, pressed = false;
};

// Updates the tints of all controls at and below an object.
void RefreshSelectables(const SceneObject& object);

}  // namespace engine
