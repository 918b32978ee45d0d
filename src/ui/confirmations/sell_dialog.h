// Asks before something is sold, and shows what it brings:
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
  engine::Ref<engine::Text> bodyText;
  engine::Ref<engine::SceneObject> attentionRoot;
  engine::Ref<engine::Text> attentionText;
  engine::Ref<engine::Image> currencyIconImage;
  engine::Ref<engine::Text> currencyNameText;
  engine::Ref<engine::Text> currencyQuantityText;
};

using ConfirmSellDialog = ButtonDialog<ConfirmSellDialogView>;

}  // namespace ui
