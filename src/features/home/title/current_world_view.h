// Shows the current world. A click opens the selection of worlds.

#pragma once

#include <optional>

#include "engine/rx/observable.h"
#include "engine/scene/component.h"

namespace ui {
class TextButton;
}

namespace home {

class CurrentWorldView : public engine::Component {
 public:
  CurrentWorldView();
  ~CurrentWorldView() override;

  rx::Observable<rx::Unit> ObserveClicked() const;
  void Show();
  void Hide();

 protected:
  void Update() override;

 private:
  engine::Ref<ui::TextButton> button{this, "button"};
  std::optional<uint32_t> number;
};

}  // namespace home
