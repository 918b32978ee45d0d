/*
 * Finds a battle's teams by position.
 */
#include "realtime/messages/battle_enter_response.h"

namespace realtime::messages {

const std::vector<DeckResponse>& BattleEnterResponse::GetTeam(size_t index) const {
  // Static, because the method returns a reference that must outlive the call.
  static const std::vector<DeckResponse> none;
  return index < teams.size() ? teams[index] : none;
}

}  // namespace realtime::messages
