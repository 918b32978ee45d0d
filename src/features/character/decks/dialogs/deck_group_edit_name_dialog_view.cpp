#include "features/character/decks/dialogs/deck_group_edit_name_dialog_view.h"

#include "features/character/decks/rules/deck_constants.h"
#include "ui/dialogs/open_closable.h"

namespace character {

rx::Disposable DeckGroupEditNameDialogView::Open(const std::string& groupLabel, const std::string& deckLabel,
                                                 std::function<void(const DeckRename&)> onSubmit) {
  const auto fill = [groupLabel, deckLabel](DeckGroupEditNameDialogView& view) {
    view.editGroupTextForm->SetText(groupLabel);
    view.editDeckTextForm->SetText(deckLabel);
  };
  return ui::OpenChoice<DeckGroupEditNameDialogView>(fill, std::move(onSubmit));
}

void DeckGroupEditNameDialogView::Created() {
  Bind(*editGroupTextForm, DeckRename::Target::Group);
  Bind(*editDeckTextForm, DeckRename::Target::Deck);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

void DeckGroupEditNameDialogView::Bind(ui::InputTextForm& form, DeckRename::Target target) {
  form.SetMaxLength(DeckConstants::MaxDeckGroupNameLength);
  subscriptions << form.ObserveSubmitted().Subscribe(
      [this, target](const std::string& name) { SendResult(DeckRename{target, name}); });
}

}  // namespace character
