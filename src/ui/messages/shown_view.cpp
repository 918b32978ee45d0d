#include "ui/messages/shown_view.h"

namespace ui {

engine::SceneObject* FindLayer(scene::Window::Hierarchy layer) {
  if (!scene::Window::Exists() || !scene::Window::Instance().IsEnabled()) return nullptr;
  return &scene::Window::Instance().GetChild(layer);
}

}  // namespace ui
