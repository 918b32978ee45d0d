#include "ui/confirmations/items_dialog.h"

#include "assets/resource_context.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/dialogs/show_rows.h"

namespace ui {

DialogItem DialogItem::Of(app::Currency currency, uint64_t quantity) {
  return {assets::ResourceContext::Instance().CurrencyIcon(currency), app::CurrencyName(currency), quantity};
}

DialogItemView::DialogItemView() = default;
DialogItemView::~DialogItemView() = default;

void DialogItemView::Show(const DialogItem& item) {
  icon->SetSprite(item.icon);
  name->SetText(item.name);
  quantity->SetText(engine::Format("{0:#,0}", item.quantity));
}

ItemsDialogView::ItemsDialogView() = default;
ItemsDialogView::~ItemsDialogView() = default;

void ItemsDialogView::Show(const Content& content) {
  body->SetText(content.body);
  if (end) end->SetText(content.end);
  ShowRows(rows, content.items);
}

}  // namespace ui
