// Forwards taps on the command bar to the interactor, and rejects those that can't succeed with a sound.

#pragma once

#include "features/battle/commands/skill_icon_loader.h"
#include "features/battle/flow/input/player_command_interactor.h"

namespace battle {

class InputInteractable;
class PlayerCommandViewController;
class PotionMenuBroker;

class PlayerCommandPresenter final : public IPlayerCommandPresenter {
 public:
  // Sets up the view with the first deck of `playerDeck` and the icons that are loaded by then.
  PlayerCommandPresenter(const InputInteractable& inputInteractable, const rx::Observable<DeckPtr>& playerDeck,
                         PlayerCommandViewController& view, PotionMenuBroker& potionMenu, const SkillIcons& icons);

  rx::Observable<InputSkill> ObserveSkill() override { return skills; }
  rx::Observable<InputSkill> ObserveSwitch() override { return switches; }
  rx::Observable<PotionType> ObservePotion() override { return potions; }
  void ShowCancelMessage(const std::string& text) override;

 private:
  void OnSkill(const InputSkillCommand& press);
  void OnSwitch(const InputSkillCommand& press);

  PlayerCommandViewController& view;
  DeckPtr deck;
  rx::Subject<InputSkill> skills, switches;
  rx::Subject<PotionType> potions;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
