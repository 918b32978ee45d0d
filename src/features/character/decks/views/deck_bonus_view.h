// The two bonuses of a main deck, as buttons that open their explanations.

#pragma once

#include "features/character/decks/rules/main_deck.h"
#include "features/character/decks/views/race_bonus_views.h"

namespace character {

class DeckBonusView : public engine::Component {
 public:
  void SetDeck(const MainDeck& deck);

 private:
  void Created() override;

  engine::Ref<engine::Button> enhancementBonusButton{this, "enhancementBonusButton"};
  engine::Ref<engine::Text> enhancementBonusRankText{this, "enhancementBonusRankText"};
  engine::Ref<SpecialEffectRaceBonusButtonView> specialEffectRaceBonus{this, "specialEffectRaceBonus"};
  uint32_t enhancementRank = 0;
  engine::Checked<const pmaster::SpecialEffectRaceBonus> raceBonus;
  rx::SerialDisposable dialog;
};

}  // namespace character
