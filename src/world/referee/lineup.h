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
  // Newcomers raise the HP of others. Clients that are loading miss it, and are told when the wave starts.
  void ShowRaisedStats();
  void OnShown(int16_t deckId, int32_t actorNr);
  void AdmitNewcomers(float seconds);
  // Sends a player the whole battle. Their client loads it, and then asks to follow.
  void Describe(const FightingDeck& deck, realtime::EvCode code);
  // Lets a client follow the battle if it has built that wave and everybody who takes part. Else it is sent what it
  // lacks, and asks again.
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
  std::vector<int16_t> SendChanges(const FightingDeck& deck);
  int16_t FreeId(int team, bool isMidway);

  Battle& battle;
  BattleKind& kind;
  std::map<int16_t, Newcomer> newcomers;
  std::map<int32_t, std::set<int16_t>> known;  // by actor: the decks that its client has been told of
  int midwayJoins = 0;
};

}  // namespace world
