// Disables a view for some time, such as during a request that will change its content:
//
//   const auto blocking = blocker->Block();   // until the last copy is destroyed, on any thread

#pragma once

#include <memory>

#include "engine/scene/component.h"

namespace engine {
class CanvasGroup;
}

namespace ui {

using ViewBlocking = std::shared_ptr<const void>;

class ViewBlockerByCanvasGroup : public engine::Component {
 public:
  ViewBlockerByCanvasGroup();
  ~ViewBlockerByCanvasGroup() override;

  ViewBlocking Block();

 private:
  void Release();

  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup", engine::OnSelf};
  std::weak_ptr<const void> blocking;  // shared by all callers
  bool isBlocked = false;
  bool wasInteractable = true;
};

}  // namespace ui
