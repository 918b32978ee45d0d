// Asks which race the recommended deck should prefer.

#pragma once

#include "features/character/decks/rules/editors/recommend_deck_editor.h"
#include "features/character/decks/selection/filter_button_object.h"
#include "ui/dialogs/closable_dialog.h"

namespace character {

class RecommendDialogView : public ui::ClosableDialogView<std::optional<RecommendData>> {
 public:
  static rx::Disposable Open(std::function<void(const RecommendData&)> onSubmit);

 private:
  void Created() override;

  engine::RefList<FilterButtonObject> raceToggles{this, "raceToggles", 7};  // by proto::Race, from None
  engine::Ref<engine::Button> buttonToSubmit{this, "buttonToSubmit"};
  rx::ReactiveProperty<proto::Race::Enum> race;
};

}  // namespace character
