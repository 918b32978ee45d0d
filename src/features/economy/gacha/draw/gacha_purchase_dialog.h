// Turns a press on a draw button into a draw: asks the player, then the server.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"
#include "features/economy/gacha/gacha_result_arg.h"
#include "features/economy/gacha/rules/gacha_model.h"
#include "ui/confirmations/ask_for_price.h"

namespace economy {

// One draw at a time, from its question to its result: a second one is dropped.
class GachaPurchaseDialog : public engine::TaskOwner {
 public:
  GachaPurchaseDialog();

  void OpenSinglePaid(const GachaModel& gacha);
  void OpenSingle(GachaPaymentType payment, const GachaModel& gacha);  // with the payment that the pressed button shows
  void OpenLump(const GachaModel& gacha);
  void OpenAgain(GachaDrawMode mode, GachaPaymentType payment, const GachaModel& gacha);

  rx::Observable<std::shared_ptr<GachaResultArg>> ObservePurchaseResult() const { return purchaseResult; }

 private:
  using Draw = std::function<engine::Task<>()>;  // a whole draw, from the question to the server's reply

  void Ask(const GachaModel& gacha, GachaDrawMode mode, const ui::PriceQuestion& question);
  engine::Task<> DrawForPrice(GachaModel gacha, GachaDrawMode mode, ui::PriceQuestion question);
  engine::Task<> DrawForTickets(GachaModel gacha);
  engine::Task<> DrawForAdvertisement(GachaModel gacha);
  engine::Task<> Purchase(GachaModel gacha, GachaDrawMode mode, uint32_t count);

  rx::Subject<Draw> draws;
  rx::Subject<std::shared_ptr<GachaResultArg>> purchaseResult;
};

}  // namespace economy
