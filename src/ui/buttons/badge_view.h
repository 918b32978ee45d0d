// The red badge on buttons, tabs and icons, optionally with a number.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Text;
}

namespace ui {

class BadgeView : public engine::Component {
 public:
  BadgeView();
  ~BadgeView() override;

  void Show(int quantity);
  void SetQuantity(int quantity);  // 0 shows no number; above 99 it is "99+"
  void Hide();
  bool IsShow() const;

 private:
  engine::Ref<engine::Text> textQuantity{this, "textQuantity", engine::Optional};
};

}  // namespace ui
