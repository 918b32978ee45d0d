// Shows which world the client talks to. A click opens the choice.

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
