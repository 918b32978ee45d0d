#include "features/items/blacksmith/sell_runes.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/rules/rune_selection.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/sale/confirm_sale.h"
#include "net/api/inventory_api.h"
#include "pmaster/rune.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace items {
namespace {

engine::Task<bool> ConfirmRuneSale(const pmaster::Rune& rune, uint64_t quantity) {
  using app::Term;
  const bool isRare = rune.rarity() > proto::Rarity::Hn;
  return ConfirmSale(Term("Blacksmith/DialogConfirmRuneSale", quantity, RuneExtensions::GetName(rune)),
                     quantity * rune.sell_price(),
                     isRare ? Term("Blacksmith/DialogConfirmAttentionRune").ToString() : "");
}

}  // namespace

engine::Task<bool> SellRunes(StackedRune stack, uint32_t quantity) {
  if (quantity == 0) co_return false;
  SortLowestLevelsFirst(stack.runes);
  std::vector<uint64_t> ids;
  for (const auto& rune : stack.runes) {
    if (!rune->IsProtected() && ids.size() < quantity) ids.push_back(rune->Id());
  }
  if (ids.empty()) {
    co_await ui::Inform(app::Term("Blacksmith/RuneSaleLocked"));
    co_return false;
  }
  if (!co_await ConfirmRuneSale(stack.Master(), ids.size())) co_return false;

  const auto powerBefore = static_cast<int>(character::TotalFightingPower());
  co_await net::RuneApi::Sell(ids, stack.IsEquipped() ? FindRuneHolderId(ids.front()) : 0);
  ui::GeneralMessage::Instance().ChangeFightingPower(powerBefore, static_cast<int>(character::TotalFightingPower()));
  co_await ui::Inform(app::Term("Blacksmith/MessageRuneSale", RuneExtensions::GetName(stack.Master())));
  co_return true;
}

}  // namespace items
