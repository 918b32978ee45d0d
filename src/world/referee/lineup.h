// The decks that take part in a battle, from its start or joining midway.

#pragma once

#include <map>

#include "world/referee/battle_kind.h"

namespace world {

class Lineup {
 public:
  Lineup(Battle& battle, BattleKind& kind) : battle(battle), kind(kind) {}

  // Adds the decks of all players in the room. The leader pays the entry; so do the others if the stage charges
  // everybody.
  void Gather(int32_t leaderNr);

  // ---- joining midway: the deck neither acts nor is hit until every client shows it

  void Join(int32_t actorNr);  // also a bot, if there is room for it
  void JoinCopyOf(uint64_t playerId);
  void OnShown(int16_t deckId, int32_t actorNr);
  void AdmitNewcomers(float seconds);
  // Lets a client follow the battle if it has built the current wave. Otherwise it is sent that wave, and asks again.
  void CatchUp(FightingDeck& deck, uint8_t wave);

  void Remove(int16_t deckId);

 private:
  struct Newcomer {
    std::set<int32_t> awaitedActors;
    float patience = 10;  // seconds
  };

  void AddPlayer(int32_t actorNr, int16_t deckId, bool paysEntry);
  bool AddBot(int32_t actorNr, bool isMidway);  // false if there is no room for it
  void Introduce(FightingDeck& deck);
  int16_t FreeId(int team, bool isMidway);

  Battle& battle;
  BattleKind& kind;
  std::map<int16_t, Newcomer> newcomers;
  int midwayJoins = 0;
};

}  // namespace world
