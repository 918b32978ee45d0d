// What the player can press: it can be switched off and shows by its tint what goes on.

#pragma once

#include "engine/ui/layout_values.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"

namespace engine {

class Graphic;

struct TintColors {
  Color normal = kWhite;
  Color highlighted{0.96f, 0.96f, 0.96f, 1};  // a pointer is over it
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

  // Its own flag.
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool value);
  // Whether the player can use it now: it is shown and enabled, and neither it nor a canvas group above is switched
  // off.
  bool IsUsable() const;

  // Gets the tint; a disabled component keeps the one it has. Controls without a graphic get an image, since pointers
  // hit graphics only.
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

// Repaints the controls of an object and below.
void RefreshSelectables(const SceneObject& object);

}  // namespace engine
