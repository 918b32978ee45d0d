#include "features/character/decks/dialogs/recommend_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "master/enumeration_texts.h"
#include "ui/dialogs/open_closable.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace character {

rx::Disposable RecommendDialogView::Open(std::function<void(const RecommendData&)> onSubmit) {
  const auto shown = [] { ui::TutorialEventSystem::Notify(ui::TutorialEvCode::CharacterDeck_RecommendDialogOpen); };
  return ui::Owned(
      ui::BuildChoice<RecommendDialogView>({}, std::move(onSubmit)).SetShowedAction(shown).BuildOnWindow());
}

void RecommendDialogView::Created() {
  for (size_t index = 0; index < raceToggles.size(); ++index) {
    const auto offered = static_cast<proto::Race::Enum>(index);
    auto& toggle = *raceToggles[index];
    toggle.SetLabel(offered == proto::Race::None ? app::Term("Deck/RecommendAnyRace") : master::Localize(offered));
    subscriptions << toggle.OnClickAsObservable().Subscribe([this, offered](auto) { race = offered; });
    subscriptions << race.Subscribe([&toggle, offered](auto chosen) { toggle.SetActive(chosen == offered); });
  }
  subscriptions << buttonToSubmit->ObserveClick().Subscribe([this](auto) { SendResult(RecommendData{race.Value()}); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

}  // namespace character
