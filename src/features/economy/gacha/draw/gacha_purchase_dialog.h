// Turns a press on a draw button into a draw: asks the player, then the server.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"
#include "features/economy/gacha/gacha_result_arg.h"
#include "features/economy/gacha/rules/gacha_model.h"

namespace economy {

// One confirmation is open at a time, and one draw under way: a second one is dropped.
class GachaPurchaseDialog : public engine::TaskOwner {
 public:
  GachaPurchaseDialog();

  void OpenSinglePaid(const GachaModel& gacha);
  void OpenSingle(GachaPaymentType payment, const GachaModel& gacha);  // as the pressed button shows it
  void OpenLump(const GachaModel& gacha);
  void OpenAgain(GachaDrawMode mode, GachaPaymentType payment, const GachaModel& gacha);

  rx::Observable<std::shared_ptr<GachaResultArg>> ObservePurchaseResult() const { return purchaseResult; }

 private:
  struct Order {
    GachaModel gacha;
    GachaDrawMode mode;
    uint32_t count;
  };

  void OpenTicket(const GachaModel& gacha);
  void OpenAdvertisement(const GachaModel& gacha);
  std::function<void()> Ordering(const GachaModel& gacha, GachaDrawMode mode, uint32_t count = 1);
  engine::Task<> Purchase(Order order);

  rx::Subject<Order> orders;
  rx::Subject<std::shared_ptr<GachaResultArg>> purchaseResult;
  rx::SerialDisposable dialog;
};

}  // namespace economy
