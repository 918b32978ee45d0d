// Switches a view off while somebody needs it to rest, such as a request whose answer will change what it shows:
//
//   const auto blocking = blocker->Block();   // holds until the last copy is gone, on whatever thread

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
  std::weak_ptr<const void> blocking;  // the one that all callers share
  bool isBlocked = false;
  bool wasInteractable = true;
};

}  // namespace ui
