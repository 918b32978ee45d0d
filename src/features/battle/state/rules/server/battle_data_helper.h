// Restores the player's commands after a resume. Unknown skills and potions are logged and skipped.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"
#include "realtime/messages/battle_enter_response.h"

namespace battle {

struct BattleDataHelper {
  static void ResumePotions(BattleDeckData& deck, const realtime::messages::DeckResponse& response);
  // Restores cool times, seals, reserve lists and the switch command.
  static void ResumeCommands(BattleDeckData& deck,
                             const std::vector<realtime::messages::CharacterResponse>& characterResponses,
                             const realtime::messages::BattleResumeResponse& resume);
};

}  // namespace battle
