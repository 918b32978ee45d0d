// Renames the current group or the current deck, one of them at a time.

#pragma once

#include "ui/controls/input_text_form.h"
#include "ui/dialogs/closable_dialog.h"

namespace character {

struct DeckRename {
  enum class Target { Group, Deck } target;
  std::string name;  // as typed
};

class DeckGroupEditNameDialogView : public ui::ClosableDialogView<std::optional<DeckRename>> {
 public:
  static rx::Disposable Open(const std::string& groupLabel, const std::string& deckLabel,
                             std::function<void(const DeckRename&)> onSubmit);

 private:
  void Created() override;
  void Bind(ui::InputTextForm& form, DeckRename::Target target);

  engine::Ref<ui::InputTextForm> editGroupTextForm{this, "editGroupTextForm"};
  engine::Ref<ui::InputTextForm> editDeckTextForm{this, "editDeckTextForm"};
};

}  // namespace character
