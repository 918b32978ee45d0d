// The rules that differ between kinds of battles. The base class has those of dungeons: players fight monsters.

#pragma once

#include "world/referee/battle.h"

namespace proto {
class BattleClear;
}

namespace world {

class BattleKind {
 public:
  explicit BattleKind(Battle& battle) : battle(battle) {}
  virtual ~BattleKind() = default;
  BattleKind(const BattleKind&) = delete;
  BattleKind& operator=(const BattleKind&) = delete;

  // ---- entry

  virtual int TeamOf(int32_t /*actorNr*/) const { return 0; }  // 0: players are the allies
  virtual int Places() const;                                  // the most decks on one side
  // A player's deck. A Refusal if they can't pay the entry.
  virtual FightingDeck Admit(uint64_t playerId, int16_t deckId, bool paysEntry);
  virtual void Prepare(FightingDeck& /*deck*/) {}  // of a player or a bot
  // Whether a player who has lost the connection can come back.
  virtual bool MayReturn(uint64_t /*playerId*/) const { return true; }
  virtual void Begin() {}  // all decks are in place, and no client has been told yet

  // ---- the fight

  virtual EventResult OnEvent(int32_t /*actorNr*/, realtime::EvCode /*code*/, const realtime::Content& /*content*/) {
    return EventResult::Unknown;
  }
  virtual void BeginWave() {}
  virtual bool IsHeld() const { return false; }     // fighters wait for the tutorial
  virtual bool IsStopped() const { return false; }  // time stands still
  virtual void Advance(float /*seconds*/) {}
  // Adds this kind's own fields to a player's result.
  virtual void Report(uint64_t /*playerId*/, proto::BattleClear& /*result*/) {}
  // Called at every end, also when all players have given up.
  virtual void End(bool /*attackersWin*/) {}

 protected:
  virtual FightingDeck DeckOf(uint64_t playerId, int16_t deckId);  // the one in use

  Battle& battle;
};

}  // namespace world
