#include "features/items/sale/rune_sell.h"

#include "features/items/sale/confirm_sale.h"
#include "features/items/sale/rules/collective_sale_slot.h"
#include "features/items/sale/rune_sell_dialog_view.h"
#include "net/api/inventory_api.h"
#include "pmaster/rune.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/messages/general_message.h"
#include "ui/resident_view.h"

namespace items {

using app::Term;

namespace {

engine::Task<bool> ConfirmRuneSale(const StackedRune& stack, uint32_t count) {
  const bool isRare = stack.GetRune()->RarityType() > proto::Rarity::Hn;
  return ConfirmSale(Term("CharacterTop/SellMedalConfirm", count), uint64_t{count} * stack.Master().sell_price(),
                     isRare ? Term("Blacksmith/DialogConfirmAttentionRune").ToString() : "");
}

}  // namespace

engine::Task<uint32_t> AskRuneCount(const StackedRune& stack) {
  const auto setup = [stack](RuneSellDialogView& view) { view.Setup(stack); };
  using Dialog = ui::ClosableDialog<RuneSellDialogView>;
  return ui::AnswerOf(Dialog::Builder(ui::ResidentView<RuneSellDialogView>(), setup).BuildOnWindow());
}

engine::Task<> RuneSell::ExecuteAsync(StackedRune stack) {
  const auto sellable = SellableRunes(stack);
  if (!sellable) co_return co_await ui::Inform(Term("CharacterTop/RunesLocked"));
  const uint32_t count = co_await AskRuneCount(*sellable);
  if (count == 0 || !co_await ConfirmRuneSale(stack, count)) co_return;

  std::vector<uint64_t> ids;
  for (const auto& rune : std::span(sellable->runes).first(count)) ids.push_back(rune->Id());
  co_await net::RuneApi::Sell(ids, /*equipmentId=*/0);
  ui::GeneralMessage::Instance().PostFront(Term("CharacterTop/SoldMedal", count));
}

}  // namespace items
