// Decks that fight on the same side. The id of a deck contains its team.

#pragma once

#include <vector>

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class TeamData {
 public:
  static constexpr int IdTeamOffset = 1000;
  static constexpr int AllyTeam = 0, EnemyTeam = 1, AllyGimick = 2, EnemyGimick = 3;

  static int IdToTeamNo(int16_t id) { return id / IdTeamOffset; }
  static bool IsSameTeam(int16_t a, int16_t b) { return IdToTeamNo(a) == IdToTeamNo(b); }
  static std::vector<TeamData> Create();  // creates the four teams of a battle

  TeamData(int teamNr, int targetTeamNr, int leagueTeamNr)
      : teamNr(teamNr), targetTeamNr(targetTeamNr), leagueTeamNr(leagueTeamNr) {}

  const std::vector<DeckPtr>& Decks() const { return decks; }  // in the order they joined
  DeckPtr Find(int16_t id) const;                              // returns null if there is none
  void Join(DeckPtr deck) { decks.push_back(std::move(deck)); }
  bool Leave(const BattleDeckData& deck);
  void Clear() { decks.clear(); }

  const int teamNr;
  const int targetTeamNr;  // the opponents
  const int leagueTeamNr;  // the allied team

 private:
  std::vector<DeckPtr> decks;
};

}  // namespace battle
