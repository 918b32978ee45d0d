// A copy of a resident view on one of the window's layers. It is destroyed with this handle, or before that by a soft
// reset: test the handle after each wait.

#pragma once

#include "engine/scene/instantiate.h"
#include "scene/window/window.h"
#include "ui/resident_view.h"

namespace ui {

// Null if there is no window, and during a soft reset, when nothing new may be shown.
engine::SceneObject* FindLayer(scene::Window::Hierarchy layer);

template <class TView>
class ShownView {
 public:
  explicit ShownView(engine::SceneObject& parent) : view(engine::Instantiate(ResidentView<TView>(), &parent)) {}
  ~ShownView() {
    if (view) view->Object().Destroy();
  }
  ShownView(const ShownView&) = delete;
  ShownView& operator=(const ShownView&) = delete;

  explicit operator bool() const { return static_cast<bool>(view); }
  TView& operator*() const { return *view; }
  TView* operator->() const { return &*view; }

 private:
  engine::Weak<TView> view;
};

}  // namespace ui
