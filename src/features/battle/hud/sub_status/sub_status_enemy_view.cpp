/*
 * Fills the panels above single enemies and above opposing decks. A single enemy has one gauge; a
 * deck has one for each member, with the active member's emphasized, and the panel follows the
 * life of that member. Both kinds start with SetupEnemy, which ends the subscriptions of the
 * previous owner.
 */
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

void SubStatusEnemyGauge::Setup(const BattleCharacterData& character) {
  hpGauge->SetupSplitGauge(static_cast<int>(character.hpSplit));
  hpGauge->SetRatio(character.hp.DisplayRatio(), true);
  raceIcon->SetRace(character.types.race, true);
}

void SubStatusEnemyGauge::SetMarked(bool marked) {
  SetAlpha(marked ? 1 : 0.6f);
  SetScale(marked ? 1 : 0.8f);
}

SubStatusViewEnemy& SubStatusEnemyView::Setup(const BattleCharacterData& character) {
  SetupEnemy(character, NameWithLevel(character));
  gauge->Setup(character);
  return *this;
}

// The index is ignored because this panel has a single gauge.
void SubStatusEnemyView::SetHp(uint8_t, const Life& hp) { gauge->HpGauge().SetRatio(hp.DisplayRatio(), false); }

SubStatusViewEnemy& SubStatusEnemyDeckView::Setup(const BattleDeckData& deck) {
  SetupEnemy(deck.ActiveCharacter(), NameWithLevel(deck.ActiveCharacter()));
  for (size_t i = 0; i < gauges.size(); ++i) {
    const auto member = deck.TryFindCharacter(static_cast<int>(i));
    // A deck may have fewer members than there are gauges; the spare ones are hidden and not set
    // up.
    gauges[i]->SetActive(member != nullptr);
    if (member) gauges[i]->Setup(*member);
  }
  // Has to follow SetupEnemy, whose Reset clears Binding. The callback keeps a reference to the
  // deck, so the deck must outlive the subscription.
  Binding() << deck.activeIndex.Observe().Subscribe([this, &deck](uint8_t activeIndex) {
    for (size_t i = 0; i < gauges.size(); ++i) gauges[i]->SetMarked(i == activeIndex);
    Follow(deck.FindCharacter(activeIndex));
  });
  return *this;
}

void SubStatusEnemyDeckView::SetHp(uint8_t index, const Life& hp) {
  // The index is the member's position in the deck, so the HP of inactive members is updated too.
  gauges[index]->HpGauge().SetRatio(hp.DisplayRatio(), false);
}

}  // namespace battle
