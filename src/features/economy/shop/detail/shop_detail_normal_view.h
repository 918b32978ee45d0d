// The detail of plain goods: what they contain, down to the chances of random boxes.

#pragma once

#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "ui/lists/scroll_view.h"

namespace economy {

class ShopDetailNormalView : public ShopDetailBaseView {
 private:
  void Started() override;
  void Show(const ShopItem& shown) override;

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::SceneObject> boxDetailRoot{this, "boxDetailRoot"};
  engine::Ref<engine::Button> randomBoxDetailButton{this, "randomBoxDetailButton"};
  engine::Ref<engine::Button> selectionBoxDetailButton{this, "selectionBoxDetailButton"};
  rx::SerialDisposable contents;  // the open dialog with the contents of boxes
  bool isFilled = false;
};

}  // namespace economy
