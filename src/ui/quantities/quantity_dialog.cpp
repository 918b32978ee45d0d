#include "ui/quantities/quantity_dialog.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/quantities/quantity_select_view.h"
#include "ui/resident_view.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace ui {

using engine::Weak;

QuantityDialogView::QuantityDialogView() = default;
QuantityDialogView::~QuantityDialogView() = default;

void QuantityDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << quantitySelectView->ObserveResult().Subscribe([this](uint32_t quantity) { SendResult(quantity); });
}

rx::Disposable QuantityDialogView::Show(const QuantityQuestion& question) {
  titleText->SetText(app::Term("Dialog/MessageItemQuantitySelectTitle", question.name));
  descriptionText->SetText(question.description);
  descriptionText->Object().SetActive(!question.description.empty());
  quantitySelectView->SetLimits(question.min, question.max);
  quantitySelectView->SetSelectQuantity(question.startQuantity ? question.startQuantity : question.defaultQuantity);
  icon->SetTexture(nullptr);
  icon->SetEnabled(!question.buildIcon);
  if (question.buildIcon) {
    const Weak<engine::SceneObject> built = question.buildIcon(icon->Object());
    return rx::Disposable([built] {
      if (built) built->Destroy();
    });
  }
  const auto show = [image = Weak<engine::RawImage>(icon)](const engine::TexturePtr& texture) {
    if (image) image->SetTexture(texture);
  };
  return question.loader.Load(question.icon).Subscribe(show, engine::LogException);
}

namespace {

std::shared_ptr<QuantityDialog> Open(const QuantityQuestion& question, std::optional<uint32_t> ifClosed,
                                     std::function<void(uint32_t)> chosen, std::function<void()> showed = {}) {
  const auto show = [question](QuantityDialogView& view) { return view.Show(question); };
  return QuantityDialog::Builder(ResidentView<QuantityDialogView>(), show)
      .SetButtonAction([ifClosed, chosen = std::move(chosen)](const std::optional<uint32_t>& decided) {
        if (const auto quantity = decided ? decided : ifClosed) chosen(*quantity);
      })
      .SetShowedAction(std::move(showed))
      .BuildOnWindow();
}

}  // namespace

std::shared_ptr<QuantityDialog> SelectItemQuantity(const QuantityQuestion& question,
                                                   std::function<void(uint32_t)> chosen) {
  return Open(question, question.startQuantity, std::move(chosen),
              [] { TutorialEventSystem::Notify(TutorialEvCode::ItemQuantitySelectDialog_NotifyShowd); });
}

std::shared_ptr<QuantityDialog> SelectRuneQuantity(const QuantityQuestion& question,
                                                   std::function<void(uint32_t)> chosen) {
  return Open(question, std::nullopt, std::move(chosen));
}

}  // namespace ui
