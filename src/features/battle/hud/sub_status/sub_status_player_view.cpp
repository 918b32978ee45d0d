/*
 * Ties a player's panel to the active character of the deck. Each change of the active index leads
 * to Follow, which replaces the name, hides old messages and lets the base class watch the new
 * character's HP.
 */
#include "features/battle/hud/sub_status/sub_status_player_view.h"

#include "features/battle/hud/rules/beginner.h"
#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

SubStatusPlayerView& SubStatusPlayerView::Setup(const BattleDeckData& deck) {
  Reset();
  if (beginnerIcon) beginnerIcon->SetActive(IsBeginner(deck));
  // Setup does not call Follow itself, so the first name and HP watch also come from this
  // subscription. It refers to the deck, which must outlive it.
  Binding() << deck.activeIndex.Observe().Subscribe(
      [this, &deck](uint8_t activeIndex) { Follow(deck.FindCharacter(activeIndex)); });
  return *this;
}

void SubStatusPlayerView::Follow(const BattleCharacterData& character) {
  if (characterName) characterName->SetText(character.characterName);
  for (const auto& message : passiveSkillMessage) message->SetActive(false);
  SubStatusView::Follow(character);
}

// Players can still chat when their deck has fallen.
void SubStatusPlayerView::ShowVisibility(bool requested, bool alive) {
  Object().SetActive(requested);
  subStatusRoot->SetActive(alive);
}

void SubStatusPlayerView::SetBalloonMessage(std::string message) {
  // Layouts without a balloon drop the message.
  if (chatBalloon) chatBalloon->EnqueueMessage(std::move(message));
}

void SubStatusPlayerView::PopPassiveSkillMessage(std::string message) {
  // messageIndex is kept between calls so that NextInPool can work through the texts in turn.
  NextInPool(passiveSkillMessage, messageIndex).Show(std::move(message));
}

}  // namespace battle
