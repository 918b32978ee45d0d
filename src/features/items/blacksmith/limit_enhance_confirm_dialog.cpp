#include "features/items/blacksmith/limit_enhance_confirm_dialog.h"

#include "engine/scene/scene_object.h"

namespace items {

using app::Term;

rx::Disposable LimitEnhanceConfirmDialogView::Setup(uint32_t successPercent, float pityRate,
                                                    std::shared_ptr<RepeatChoice> choice) {
  const bool canFail = successPercent < 100;
  untilSuccessToggle->SetOn(false);
  untilDefiniteToggle->SetOn(false);
  untilSuccessRoot->SetActive(canFail);
  untilDefiniteRoot->SetActive(canFail && pityRate != 0);
  return untilSuccessToggle->ObserveOn().Merge(untilDefiniteToggle->ObserveOn()).Subscribe([this, choice](bool) {
    *choice = {untilSuccessToggle->IsOn(), untilDefiniteToggle->IsOn()};
    noteText->Object().SetActive(choice->Repeats());
    noteText->SetText(choice->untilDefinite ? Term("Blacksmith/DilalogConfirmUntilDefinite")
                                            : Term("Blacksmith/DilalogConfirmUntilSuccess"));
  });
}

engine::Task<std::optional<RepeatChoice>> OpenLimitEnhanceConfirmDialog(ui::PriceQuestion question,
                                                                        uint32_t successPercent, float pityRate) {
  const auto choice = std::make_shared<RepeatChoice>();
  question.view = &ui::ResidentView<LimitEnhanceConfirmDialogView>();
  question.setup = [=, callers = question.setup](ui::ConfirmCurrencyDialogView& view) {
    auto& toggles = static_cast<LimitEnhanceConfirmDialogView&>(view);
    return rx::Disposable([toggled = toggles.Setup(successPercent, pityRate, choice), filled = callers(view)] {
      toggled.Dispose();
      filled.Dispose();
    });
  };
  co_return co_await ui::AskForPrice(question) ? std::optional(*choice) : std::nullopt;
}

}  // namespace items
