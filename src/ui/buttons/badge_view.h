// The red badge on buttons, tabs and icons, with a count or without.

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
  void SetQuantity(int quantity);  // 0 is no number, and "99+" the highest
  void Hide();
  bool IsShow() const;

 private:
  engine::Ref<engine::Text> textQuantity{this, "textQuantity", engine::Optional};
};

}  // namespace ui
