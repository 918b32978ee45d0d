#include "features/battle/state/rules/team_data.h"

#include <algorithm>

namespace battle {

std::vector<TeamData> TeamData::Create() {
  return {{AllyTeam, EnemyTeam, AllyGimick},
          {EnemyTeam, AllyTeam, EnemyGimick},
          {AllyGimick, EnemyTeam, AllyTeam},
          {EnemyGimick, EnemyTeam, EnemyTeam}};
}

DeckPtr TeamData::Find(int16_t id) const {
  const auto found = std::ranges::find(decks, id, &BattleDeckData::id);
  return found == decks.end() ? nullptr : *found;
}

bool TeamData::Leave(const BattleDeckData& deck) {
  const auto found = std::ranges::find(decks, &deck, &DeckPtr::get);
  if (found == decks.end()) return false;
  decks.erase(found);
  return true;
}

}  // namespace battle
