#include "features/items/sale/confirm_sale.h"

#include "app/text/localized_format_string.h"
#include "ui/confirmations/sell_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace items {

engine::Task<bool> ConfirmSale(std::string body, uint64_t coins, std::string attention) {
  const auto isConfirmed = std::make_shared<bool>();
  co_await ui::UntilClosed(ui::ConfirmSellDialog::Builder()
                               .SetContent({body, attention, app::Currency::Dodo, coins})
                               .SetPositiveButton(app::Term("OK"), [isConfirmed] { *isConfirmed = true; })
                               .SetNegativeButton(app::Term("Cancel"))
                               .SetBackKeyButton(ui::BackKeyButton::Negative)
                               .BuildOnWindow());
  co_return *isConfirmed;
}

}  // namespace items
