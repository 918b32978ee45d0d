// Dialogs with a few items and their quantities, such as received rewards or a price in several currencies.

#pragma once

#include "app/currency.h"
#include "engine/graphics/sprite.h"
#include "ui/dialogs/button_dialog.h"

namespace engine {
class Image;
}

namespace ui {

struct DialogItem {
  engine::SpritePtr icon;
  std::string name;
  uint64_t quantity;

  static DialogItem Of(app::Currency currency, uint64_t quantity);
};

class DialogItemView : public engine::Component {
 public:
  DialogItemView();
  ~DialogItemView() override;
  void Show(const DialogItem& item);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> name{this, "name"}, quantity{this, "quantity"};
};

class ItemsDialogView : public ButtonDialogView {
 public:
  struct Content {
    std::string body;
    std::vector<DialogItem> items;  // limited to the number of rows in the layout
    std::string end = {};           // text below the items
  };

  ItemsDialogView();
  ~ItemsDialogView() override;
  void Show(const Content& content);

 private:
  engine::Ref<engine::Text> body{this, "body"};
  engine::RefList<DialogItemView> rows{this, "rows", 3};
  engine::Ref<engine::Text> end{this, "end", engine::Optional};
};

class ConfirmReceiveItemDialogView : public ItemsDialogView {};
class ConfirmCurrencyComplexDialogView : public ItemsDialogView {};

using ConfirmReceiveItemDialog = ButtonDialog<ConfirmReceiveItemDialogView>;
using ConfirmCurrencyComplexDialog = ButtonDialog<ConfirmCurrencyComplexDialogView>;

}  // namespace ui
