#include "features/items/blacksmith/limit_enhance_confirm_dialog.h"

#include "engine/scene/scene_object.h"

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

engine::Task<std::optional<RepeatChoice>> OpenLimitEnhanceConfirmDialog(ui::PriceQuestion question,
                                                                        UntilDefinite untilDefinite) {
  const auto choice = std::make_shared<RepeatChoice>();
  question.view = &ui::ResidentView<LimitEnhanceConfirmDialogView>();
  question.setup = [=, callers = question.setup](ui::ConfirmCurrencyDialogView& view) {
    auto& toggles = static_cast<LimitEnhanceConfirmDialogView&>(view);
    return rx::Disposable([toggled = toggles.Setup(untilDefinite, choice), filled = callers(view)] {
      toggled.Dispose();
      filled.Dispose();
    });
  };
  co_return co_await ui::AskForPrice(question) ? std::optional(*choice) : std::nullopt;
}

}  // namespace items
