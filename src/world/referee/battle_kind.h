// What one kind of battle does differently from the others. By itself it is a dungeon's: players fight monsters.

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

  virtual int TeamOf(int32_t /*actorNr*/) const { return 0; }  // players are the allies
  virtual int Places() const { return 4; }                     // for the decks of one side
  // A player's deck. A Refusal if they can't pay the entry.
  virtual FightingDeck Admit(uint64_t playerId, int16_t deckId, bool paysEntry);
  virtual void Prepare(FightingDeck& /*deck*/) {}  // of a player or a bot
  virtual void Begin() {}                          // all stand on the field, and nobody has been told

  // ---- the fight

  virtual EventResult OnEvent(int32_t /*actorNr*/, realtime::EvCode /*code*/, const realtime::Content& /*content*/) {
    return EventResult::Unknown;
  }
  virtual void BeginWave() {}
  virtual bool IsHeld() const { return false; }     // nobody acts unless told to
  virtual bool IsStopped() const { return false; }  // time stands still
  virtual void Advance(float /*seconds*/) {}
  // What the result tells a player beside what it tells of all battles.
  virtual void Report(uint64_t /*playerId*/, proto::BattleClear& /*result*/) {}
  // Also when all players have given up.
  virtual void End(bool /*attackersWin*/) {}

 protected:
  virtual FightingDeck DeckOf(uint64_t playerId, int16_t deckId);  // the one in use

  Battle& battle;
};

}  // namespace world
