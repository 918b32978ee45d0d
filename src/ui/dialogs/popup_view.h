// A small popup beside a tapped object. Tapping elsewhere or the back key closes it:
//
//   class BuffPopup : public ui::PopupView { … };   // its layout fills the part "core"
//
//   ui::ShowPopup<BuffPopup>(icon->Rectangle(), [&](BuffPopup& popup) { popup.Show(buff); });

#pragma once

#include "engine/scene/build.h"
#include "engine/values/rect.h"

namespace engine {
class Button;
class RectTransform;
}  // namespace engine

namespace ui {

// Returns the popup's lower left corner. It opens up and to the right of `target`, and to the opposite side where it
// would exceed the bounds.
glm::vec2 PlacePopup(glm::vec2 target, glm::vec2 size, glm::vec2 boundsMin, glm::vec2 boundsMax);

class PopupView : public engine::Component {
 public:
  PopupView();
  ~PopupView() override;

  // Opens the popup in the target's outermost canvas. It closes when the target is destroyed.
  void Open(engine::RectTransform& target);
  void Close();

 private:
  void MoveTo(const engine::RectTransform& target);

  engine::Ref<engine::Button> maskButton{this, "maskButton",
                                         engine::LaidOut{R"({ "@style": "hitArea", "@at": "Fill" })"}};
  engine::Ref<engine::SceneObject> core{this, "core", engine::LaidOut{R"({ "@style": "panel", "@at": "LowerLeft" })"}};
};

// Disposing the result closes the popup early.
template <class TView>
rx::Disposable ShowPopup(engine::RectTransform& target, const std::function<void(TView&)>& fill) {
  TView& view = engine::Build<TView>();
  fill(view);
  view.Open(target);
  return rx::Disposable([popup = engine::Weak<TView>(&view)] {
    if (popup) popup->Close();
  });
}

}  // namespace ui
