// The fighting itself: waves of enemies, turns, potions and switches. It knows no room and no clock, so a background
// battle runs the same code as one that is watched.

#pragma once

#include <functional>

#include "engine/random/random.h"
#include "realtime/events/ev_code.h"
#include "realtime/messages/battle_enter_response.h"
#include "world/referee/escort.h"
#include "world/referee/skill_effects.h"
#include "world/referee/treasure.h"

namespace pmaster {
class ActiveSkill;
class SkillModule;
class Stage;
}  // namespace pmaster

namespace world {

class Fight {
 public:
  struct Listener {
    // Sends an event to one actor, or to all with actorNr 0. Unset for battles in the background.
    std::function<void(realtime::EvCode, realtime::Content, int32_t actorNr)> raise = {};
    // Takes a potion from the player's inventory; false if there is none left.
    std::function<bool(uint64_t playerId, uint32_t itemId)> takePotion = [](auto...) { return true; };
  };

  // Draws the waves and sets up the first. A stage without waves is a Refusal. `waveIds` are fought in place of the
  // stage's own.
  Fight(const pmaster::Stage& stage, int32_t seed, const std::vector<uint32_t>& waveIds = {});

  FightingDeck* Find(int16_t id);
  const FightingDeck* Find(int16_t id) const { return const_cast<Fight*>(this)->Find(id); }
  FightingDeck* FindActor(int32_t actorNr);
  std::vector<messages::DeckResponse> Team(bool allies) const;  // without the escort
  bool IsDefeated(bool allies) const;
  float HpRate(bool allies) const;  // of the whole side
  bool IsQuiet() const;             // no turn is under way
  bool IsLastWave() const { return wave == waves.size(); }
  bool IsTimeUp() const;
  uint32_t TimeLimit() const;

  // Without `takesTurns`, fighters only carry out players' orders.
  void Advance(float seconds, bool takesTurns = true);
  void NextWave();

  // ---- a player's orders

  messages::SkillInputResult OrderSkill(FightingDeck& deck, uint8_t index, int32_t skillId);
  messages::SkillInputResult OrderSwitch(FightingDeck& deck, uint8_t index, int32_t skillId);
  bool DrinkPotion(FightingDeck& deck);
  void EndStep(int16_t id, Turn::Step step);  // the room's master has shown that move
  void Revive(FightingDeck& deck);            // with the escort
  void KnockOut(bool allies);
  void SetHp(FightingDeck& deck, int32_t hp);  // of its front, which was also fought elsewhere
  void EndAilments(FightingDeck& deck);        // of its front, and shows that they end
  // Uses a skill sent from outside the battle, with the stats of that side's first fighter.
  void Support(bool allies, uint32_t skillId);

  const pmaster::Stage& stage;
  const int32_t seed;
  Listener listener;
  std::vector<FightingDeck> decks;
  EscortSpell escortSpell;
  TreasureCoins treasure;
  std::vector<messages::WaveResponse> waves;
  uint8_t wave = 0;  // from 1
  float elapsed = 0;
  std::vector<uint32_t> droppedRewardGroups;
  uint64_t droppedCoins = 0;
  uint64_t opponentId = 0;  // the player whose team is fought in the arena
  uint64_t leaderId = 0;    // the player who began it
  int64_t begunAt = 0;      // in Unix seconds
  uint32_t risk = 0;        // in a risk dungeon
  double payRate = 1;       // of its coins and experience

 private:
  void AdvanceClocks(FightingDeck& deck, float seconds);
  void AdvanceFront(FightingDeck& deck, float seconds);
  void CastEscortSpell(FightingDeck& escort);
  void AdvanceTurn(FightingDeck& deck, bool takesTurns);
  void StartTurn(FightingDeck& deck, bool takesTurns);
  FighterSkill* ChooseSkill(FightingDeck& deck);
  void Begin(FightingDeck& deck, const FighterSkill& skill);
  bool GivesWay(const FightingDeck& deck) const;
  void EndCast(FightingDeck& deck);
  void BeginMove(FightingDeck& deck, Turn::Step step);
  void Invoke(FightingDeck& deck);
  // Adds the targets whose turn it interrupts to `halted`.
  std::vector<messages::SkillUnit> Apply(const pmaster::ActiveSkill& skill, FightingDeck& deck,
                                         std::vector<FightingDeck*>& halted);
  messages::SkillUnit Apply(const pmaster::SkillModule& module, FightingDeck& deck, std::vector<FightingDeck*>& halted);
  void ReleaseSpirits(FightingDeck& host, const pmaster::SkillModule& power);
  // Redirects an attack to a target with the ailment Cover, if there is one.
  void FindCover(FightingDeck& attacker);
  // Ends the deck's turn early. If its front has fallen, the next line comes in.
  void Interrupt(FightingDeck& deck);
  void InvokePassives(FightingDeck& deck, master::PassiveSkillType moment);
  void InvokePassive(FightingDeck& deck, BattlePassive& passive);
  void Switch(FightingDeck& deck, size_t line);
  void CancelOrders(FightingDeck& deck);

  std::vector<FightingDeck*> Standing(bool allies);
  FightingDeck* ChooseTarget(const FightingDeck& deck, bool isOffensive);
  std::vector<FightingDeck*> TargetsOf(uint32_t effectTarget, uint32_t effectRange, FightingDeck& deck);

  void Drop(Fighter& fallen);
  void ReportChanges();
  void ReportHits(const Hits& hits);
  void ReportSeal(FightingDeck& deck, Fighter& fighter);
  void ReportBreaks(float seconds);
  void Raise(realtime::EvCode code, realtime::Content content, int32_t actorNr = 0) const {
    if (listener.raise) listener.raise(code, std::move(content), actorNr);
  }

  engine::Random random;
  uint8_t begunWave = 0;
  float sinceBreakReport = 0;
};

}  // namespace world
