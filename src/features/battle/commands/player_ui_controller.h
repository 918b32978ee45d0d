// The local player's means of action in a battle: commands, potions, targets, the possession display and the continue
// offer. They bind themselves to the first deck of `playerDeck`. The views and everything passed in must outlive it.

#pragma once

#include "features/battle/commands/player_command_presenter.h"
#include "features/battle/commands/player_target_presenter.h"
#include "features/battle/commands/possession/possession_presenter.h"
#include "features/battle/commands/potion/potion_menu_presenter.h"
#include "features/battle/commands/rules/possession_controller.h"
#include "features/battle/flow/input/potion_brokers.h"

namespace battle {

class ContinueInteractor;

class PlayerUIController {
 public:
  struct Views {
    PlayerCommandViewController& commands;
    PotionMenuViewController& potionMenu;
    PossessionView& possession;
  };

  PlayerUIController(const BattleFieldData& field, const InputInteractable& inputInteractable,
                     const rx::Observable<DeckPtr>& playerDeck, FindTargetable findCharacter,
                     ContinueInteractor& continueInteractor, const Views& views);

  // Once, before `playerDeck` emits.
  engine::Task<> LoadSkillIcons(DeckPtr deck);
  // For each character that comes on the stage; dispose it with that character's model.
  rx::Disposable SubscribeTargetTapped(const rx::Observable<DeckPtr>& taps);
  void ResumeTarget(int16_t allyTargetId, int16_t enemyTargetId);

  void Update(float dt);  // battle-logic seconds
  void Reset();           // at the end of each wave

 private:
  void BindContinue(const DeckPtr& deck, ContinueInteractor& continueInteractor);

  SkillIcons textures;
  PotionMenuBroker potionMenuBroker;
  PossessionController possessionController;
  PotionMenuPresenter potionMenuPresenter;
  PlayerCommandPresenter commandPresenter;
  PlayerCommandInteractor commandInteractor;
  PlayerTargetPresenter targetPresenter;
  PlayerTargetSelector targetSelector;
  PossessionPresenter possessionPresenter;
  rx::ReactiveProperty<bool> isAllDead;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
