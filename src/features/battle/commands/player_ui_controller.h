// The local player's controls in a battle: commands, potions, targets, the possession display and the offer to
// continue. They use the first deck of `playerDeck`. The views and all arguments must outlive this object.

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

  // Call once, before `playerDeck` emits.
  engine::Task<> LoadSkillIcons(DeckPtr deck);
  // Call for each new character, and dispose the result with its model.
  rx::Disposable SubscribeTargetTapped(const rx::Observable<DeckPtr>& taps);
  void ResumeTarget(int16_t allyTargetId, int16_t enemyTargetId);

  void Update(float dt);  // in seconds of battle logic
  void Reset();           // call at the end of each wave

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
