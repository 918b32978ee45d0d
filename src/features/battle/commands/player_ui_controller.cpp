/*
 * Builds the player's controls on one shared deck stream and passes calls such as Update and Reset
 * on to them. The potion menu and the command bar are linked by one broker, and the bar reads the
 * icon map that LoadSkillIcons fills. The class itself adds the link to the continue offer, which
 * starts when the whole deck is dead and ends when that no longer holds.
 */
#include "features/battle/commands/player_ui_controller.h"

#include "engine/errors.h"
#include "features/battle/flow/endings/continue_interactor.h"

namespace battle {

// Members are built in the order of their declaration. The icon map and the broker have to stay
// declared before the presenters that take references to them.
PlayerUIController::PlayerUIController(const BattleFieldData& field, const InputInteractable& inputInteractable,
                                       const rx::Observable<DeckPtr>& playerDeck, FindTargetable findCharacter,
                                       ContinueInteractor& continueInteractor, const Views& views)
    : potionMenuPresenter(inputInteractable, playerDeck, views.potionMenu, potionMenuBroker),
      commandPresenter(inputInteractable, playerDeck, views.commands, potionMenuBroker, textures),
      commandInteractor(playerDeck, commandPresenter),
      targetPresenter(std::move(findCharacter)),
      targetSelector(field, inputInteractable, playerDeck, targetPresenter),
      possessionPresenter(playerDeck, views.possession, possessionController) {
  subscriptions << playerDeck.First().Subscribe(
      [this, &continueInteractor](const DeckPtr& deck) { BindContinue(deck, continueInteractor); });
}

// The deck is taken by value, so the coroutine keeps its own pointer while it waits.
engine::Task<> PlayerUIController::LoadSkillIcons(DeckPtr deck) {
  if (!textures.empty()) throw engine::InvalidOperation("Skill icon already loaded.");
  // Fills the existing map, because the command presenter already refers to it.
  textures = co_await SkillIconLoader::LoadPlayerCharacters(deck->characters);
}

rx::Disposable PlayerUIController::SubscribeTargetTapped(const rx::Observable<DeckPtr>& taps) {
  return targetSelector.SubscribeTargetTapped(taps);
}

void PlayerUIController::ResumeTarget(int16_t allyTargetId, int16_t enemyTargetId) {
  targetSelector.Resume(allyTargetId, enemyTargetId);
}

void PlayerUIController::Update(float dt) {
  commandInteractor.Update(dt);
  possessionController.Update(dt);
}

void PlayerUIController::Reset() {
  commandInteractor.Reset();
  potionMenuPresenter.Reset();
  possessionController.Reset();
}

void PlayerUIController::BindContinue(const DeckPtr& deck, ContinueInteractor& continueInteractor) {
  // Set before the subscription below, so the first value reported is the real state of the deck.
  isAllDead = deck->IsAllDead();
  for (const CharacterPtr& character : deck->characters) {
    // Each death or revival asks the whole deck again. With three characters, the third death sets
    // the flag and one revival clears it.
    const auto diedOrRevived = character->hp.ObserveDeath().Merge(character->hp.ObserveNotEmpty());
    subscriptions << diedOrRevived.Subscribe([this, deck](rx::Unit) { isAllDead = deck->IsAllDead(); });
  }
  subscriptions << isAllDead.Observe().Subscribe([&continueInteractor](bool hasFallen) {
    if (hasFallen) return continueInteractor.Start();
    continueInteractor.Exit();
  });
  // After a continue this covers every skill of every character, not just those of the active one.
  subscriptions << continueInteractor.ObserveContinue().Subscribe([deck](rx::Unit) {
    for (const CharacterPtr& character : deck->characters) {
      for (CommandDataSkill& skill : character->commandDataSkills) skill.Cool(0);
    }
  });
}

}  // namespace battle
