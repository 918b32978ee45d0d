// Asks before items are sold, and shows the proceeds:
//
//   ConfirmSellDialog::Builder()
//       .SetContent({.body = Term("Dialog/MessageSellConfirmMulti"), .currency = Currency::Dodo, .quantity = price})
//       .SetPositiveButton(Term("OK"), [=] { Sell(); })
//       .SetNegativeButton(Term("Cancel"))
//       .SetBackKeyButton(BackKeyButton::Negative)
//       .BuildOnWindow();

#pragma once

#include "app/currency.h"
#include "ui/dialogs/button_dialog.h"

namespace engine {
class Image;
}

namespace ui {

class ConfirmSellDialogView : public ButtonDialogView {
 public:
  struct Content {
    std::string body, attentionBody;
    app::Currency currency = app::Currency::None;
    uint64_t quantity = 0;
  };

  ConfirmSellDialogView();
  ~ConfirmSellDialogView() override;
  void Show(const Content& content);
  std::optional<InBuildSe> SoundOf(BackKeyButton button) const override;

 private:
  engine::Ref<engine::Text> bodyText{this, "bodyText"};
  engine::Ref<engine::SceneObject> attentionRoot{this, "attentionRoot"};
  engine::Ref<engine::Text> attentionText{this, "attentionText", engine::Under{"attentionRoot"}};
  engine::Ref<engine::Image> currencyIconImage{this, "currencyIconImage"};
  engine::Ref<engine::Text> currencyNameText{this, "currencyNameText"};
  engine::Ref<engine::Text> currencyQuantityText{this, "currencyQuantityText"};
};

using ConfirmSellDialog = ButtonDialog<ConfirmSellDialogView>;

}  // namespace ui
