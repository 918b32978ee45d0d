/*
 * Stands between the command bar and the streams that the interactor observes. The first deck is
 * stored and handed to the view; from then on a skill or switch tap has to pass two checks. While
 * input is disabled it is dropped silently, and if the command rules refuse it, a sound plays and
 * nothing is sent. Potion taps need only the first check, and opening the potion menu needs
 * neither.
 */
#include "features/battle/commands/player_command_presenter.h"

#include "audio/se_helper.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/commands/rules/command_filter.h"
#include "features/battle/flow/input/battle_sounds.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/flow/input/potion_brokers.h"

namespace battle {

PlayerCommandPresenter::PlayerCommandPresenter(const InputInteractable& inputInteractable,
                                               const rx::Observable<DeckPtr>& playerDeck,
                                               PlayerCommandViewController& view, PotionMenuBroker& potionMenu,
                                               const SkillIcons& icons)
    : view(view) {
  // The deck is stored before the view binds its buttons, so OnSkill and OnSwitch can use it
  // without a null check. `icons` is read only when the deck arrives, so icons loaded after
  // construction are still found.
  subscriptions << playerDeck.First().Subscribe([this, &icons](const DeckPtr& supplied) {
    deck = supplied;
    this->view.Initialize(deck, icons);
  });

  // Asked again at each tap, not once at subscription.
  const auto isEnabled = [&inputInteractable](const auto&) { return inputInteractable.IsEnabled(); };
  subscriptions << view.ObserveSkillClick().Where(isEnabled).Subscribe([this](const auto& press) { OnSkill(press); });
  subscriptions << view.ObserveSwitchClick().Where(isEnabled).Subscribe([this](const auto& press) { OnSwitch(press); });
  subscriptions << view.ObservePotionClick().Where(isEnabled).Subscribe(
      [this](PotionType type) { potions.OnNext(type); });
  subscriptions << view.ObservePotionMenuOpen().Subscribe([&potionMenu](PotionType type) { potionMenu.Open(type); });
}

void PlayerCommandPresenter::ShowCancelMessage(const std::string& text) {
  audio::SeHelper::Reject();
  view.ShowCancelMessage(text);
}

void PlayerCommandPresenter::OnSkill(const InputSkillCommand& press) {
  if (!CanRequestSkill(*deck, *press.command)) return PlaySound(InputSound::SkillRejected);
  skills.OnNext({press.deckIndex, press.command->data.id});
}

void PlayerCommandPresenter::OnSwitch(const InputSkillCommand& press) {
  // A tap on the switch button carries no command and is sent with skill id 0.
  if (CanRequestSwitch(*deck, press))
    return switches.OnNext({press.deckIndex, press.command ? press.command->data.id : 0});
  audio::SeHelper::Reject();
}

}  // namespace battle
