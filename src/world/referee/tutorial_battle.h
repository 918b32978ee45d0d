// The demo battle and a new player's first battle. Their tutorial holds and frees the fighters, and no ally dies.

#pragma once

#include "world/referee/battle_kind.h"

namespace world {

class TutorialBattle final : public BattleKind {
 public:
  using BattleKind::BattleKind;

  static bool IsTaughtOn(const pmaster::Stage& stage);

  FightingDeck Admit(uint64_t playerId, int16_t deckId, bool paysEntry) override;
  EventResult OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) override;
  void BeginWave() override { InstructFighters(); }  // enemies have to be held, too
  bool IsHeld() const override { return isHeld; }
  bool IsStopped() const override { return isStopped; }
  void Advance(float seconds) override;

 private:
  void Follow(const std::vector<int32_t>& parameters);
  void InstructFighters();

  bool isHeld = false;
  bool isStopped = false;
  bool forcesHits = false;
  float heldAt = 0;  // seconds of the battle
};

}  // namespace world
