// The rules of a battle room: entry, the start of waves and the end of the battle. Fight plays the turns, and a
// BattleKind has the rules of raids, wars, the arena and tutorials.

#pragma once

#include <algorithm>
#include <memory>
#include <set>

#include "world/referee/lineup.h"

namespace world {

class Battles;

class Referee final : public realtime::RoomPlugin {
 public:
  Referee(realtime::ServerRoom& room, Battles& battles) : room(room), battles(battles) {}

  void OnEntered(int32_t actorNr) override;
  void OnLeft(int32_t actorNr) override;
  bool OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) override;
  void OnStep(int64_t now) override;
  bool KeepsPlaces() const override { return IsOn() || outcome; }  // late players ask for the result
  bool Leads(int32_t actorNr) const override;
  void Correct(const std::string& userId, realtime::Table& properties) const override;

 private:
  using Phase = Battle::Phase;

  bool IsOn() const { return battle && battle->phase != Phase::Over; }
  FightingDeck* DeckOf(int32_t actorNr) const { return IsOn() ? battle->fight->FindActor(actorNr) : nullptr; }

  bool Handle(int32_t actorNr, realtime::EvCode code, const realtime::Content& content);
  bool HandleInput(FightingDeck& deck, realtime::EvCode code, const realtime::Content& content);
  bool IsPartyLeader(int32_t actorNr) const;

  // ---- entry

  void Enter(int32_t leaderNr, const realtime::Table& entry);
  void EnterWar(int32_t leaderNr);
  void Start(int32_t leaderNr, std::unique_ptr<Battle> next, std::unique_ptr<BattleKind> kindOfNext);
  void CloseForPlayers();
  std::unique_ptr<Battle> NewBattle(uint32_t stageId, const std::vector<uint32_t>& waveIds) const;
  uint32_t RiskOfBattle(int32_t leaderNr, const pmaster::Stage& stage) const;
  std::vector<uint32_t> OtherWaves(const pmaster::Stage& stage, uint32_t risk) const;
  void Intrude(int32_t actorNr);

  // ---- waves

  void RemoveStrangers(int64_t now);
  void Advance(int64_t now);
  void StartWaveIfReady(float seconds);
  void Judge(float seconds);

  // ---- endings

  bool MayContinue(const FightingDeck& deck) const;
  float TimeToContinue() const;  // in seconds; 0 if no player may continue
  void Continue(FightingDeck& deck, bool isFree);
  void Retire(int32_t actorNr);
  void RetireLostPlayers();     // those that can't come back
  void End(bool attackersWin);  // attackers: the players, or in a guild war the side that began the battle
  void Close();                 // the room has no battle any more

  realtime::ServerRoom& room;
  Battles& battles;
  int64_t lastStep = 0;
  bool isOfWar = false;  // the room is for a battle of a war
  int64_t strangersSoughtAt = 0;
  std::set<int32_t> strangers;  // actors whom the room's party didn't contain then

  // ---- of the latest battle; replaced by the next one
  std::unique_ptr<Battle> battle;
  std::unique_ptr<BattleKind> kind;
  std::unique_ptr<Lineup> lineup;
  std::optional<messages::BattleExitResponse> outcome;  // none unless it was fought to the end
  struct Pace {
    uint8_t speedInput = 0;  // 0 to 2, as clients send it
    float Speed() const { return 1 + 0.5f * static_cast<float>(speedInput); }
    float decidedFor = 0;  // seconds since one side fell
    float heldUpFor = 0;   // seconds that ready clients have waited for slower ones
  } pace;
};

// Shows the battle server's error in the player's client.
void RaiseAppError(realtime::ServerRoom& room, int32_t actorNr, messages::MultiplayErrorCode code);

}  // namespace world
