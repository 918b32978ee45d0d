#include "features/items/blacksmith/limit_enhance_confirm_dialog.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "ui/dialogs/until_closed.h"

namespace items {

using app::Term;

rx::Disposable LimitEnhanceConfirmDialogView::Setup(UntilDefinite untilDefinite, std::shared_ptr<RepeatChoice> choice) {
  untilSuccessToggle->SetOn(false);
  untilDefiniteToggle->SetOn(false);
  untilDefiniteRoot->SetActive(untilDefinite != UntilDefinite::Hidden);
  untilDefiniteToggle->SetInteractable(untilDefinite == UntilDefinite::Offered);
  return untilSuccessToggle->ObserveOn().Merge(untilDefiniteToggle->ObserveOn()).Subscribe([this, choice](bool) {
    *choice = {untilSuccessToggle->IsOn(), untilDefiniteToggle->IsOn()};
    noteText->Object().SetActive(choice->Repeats());
    noteText->SetText(choice->untilDefinite ? Term("Blacksmith/DilalogConfirmUntilDefinite")
                                            : Term("Blacksmith/DilalogConfirmUntilSuccess"));
  });
}

engine::Task<std::optional<RepeatChoice>> OpenLimitEnhanceConfirmDialog(ui::CurrencyConfirmation confirmation,
                                                                        UntilDefinite untilDefinite) {
  const auto choice = std::make_shared<RepeatChoice>();
  const auto setup = [=](LimitEnhanceConfirmDialogView& view) {
    return rx::Disposable([toggles = view.Setup(untilDefinite, choice), callers = confirmation.setup(view)] {
      toggles.Dispose();
      callers.Dispose();
    });
  };
  const ui::CurrencyPayment& payment = confirmation.payment;
  const std::string price =
      payment.price == 0 ? Term("Shop/FreePurchase").ToString() : app::ToCommaString(payment.price);
  const auto dialog = ui::ButtonDialog<LimitEnhanceConfirmDialogView>::Builder(setup)
                          .SetContent({.body = confirmation.body,
                                       .currency = payment.currency,
                                       .useCurrencyValue = price,
                                       .value = price,
                                       .boostCampaign = confirmation.boostCampaign})
                          .SetPositiveButton(confirmation.positiveText)
                          .SetNegativeButton(Term("Cancel"))
                          .SetBackKeyButton(ui::BackKeyButton::Negative)
                          .SetShowedAction(confirmation.showed)
                          .BuildOnWindow();
  if (co_await ui::AnswerOf(dialog) != ui::BackKeyButton::Positive) co_return std::nullopt;

  // The balance may have changed while the dialog was open.
  bool canPay = false;
  const auto shortage = std::make_shared<std::vector<rx::Disposable>>();
  const rx::Guard dialogs(ui::EndTogether(shortage));
  ui::ValidateCurrency(shortage, payment, [&canPay] { canPay = true; }, {});
  co_await engine::Until([&shortage] { return std::ranges::all_of(*shortage, &rx::Disposable::IsDisposed); });
  co_return canPay ? std::optional(*choice) : std::nullopt;
}

}  // namespace items
