// The rules of a battle room: who takes part, when a wave starts, and how the battle ends. Fight plays the turns.

#pragma once

#include <map>
#include <memory>
#include <set>

#include "realtime/messages/gvg_entry_request.h"
#include "realtime/server/server_room.h"
#include "world/referee/raids.h"

namespace world {

class Battles;

class Referee final : public realtime::RoomPlugin {
 public:
  Referee(realtime::ServerRoom& room, Battles& battles) : room(room), battles(battles) {}

  void OnLeft(int32_t actorNr) override;
  bool OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) override;
  void OnStep(int64_t now) override;
  bool KeepsPlaces() const override { return phase != Phase::Lobby; }

 private:
  enum class Phase { Lobby, WaveWait, Fighting };

  // A deck that joins midway, until every client shows it.
  struct Newcomer {
    std::set<int32_t> awaitedActors;
    float patience = 10;  // seconds
  };

  void Advance(int64_t now);
  bool Handle(int32_t actorNr, realtime::EvCode code, const realtime::Content& content);
  bool HandleInput(FightingDeck& deck, realtime::EvCode code, const realtime::Content& content);

  // The leader's side attacks.
  void Start(int32_t leaderNr, const realtime::Table& entry, messages::BattleEnterResponse echoed);
  std::vector<uint32_t> OtherWaves(const realtime::Table& entry, uint32_t stageId);
  void SetOpponent(uint64_t playerId);
  void AddPlayer(int32_t actorNr, int16_t deckId, bool paysEntry);
  bool AddPartyGuest(int32_t actorNr, bool isMidway);  // false if there is no room for them
  void AddStageNpcs();
  int16_t FreeAllyId(bool isMidway) { return FreeId(0, isMidway); }
  int16_t FreeId(int team, bool isMidway);
  int Places() const;  // for the decks of one side
  // Players are the allies. Only in a guild war they may stand on both sides, as their room says.
  int TeamOf(int32_t actorNr) const;
  bool Attacks(const FightingDeck& deck) const;
  FightingDeck& FirstPlayer();
  void Wear(FightingDeck& deck, uint64_t playerId) const;
  messages::BattleEnterResponse Describe(int32_t actorNr) const;

  void Intrude(int32_t actorNr);
  void Introduce(FightingDeck& deck);
  void AdmitNewcomers(float seconds);
  void AnswerMidwayReady(FightingDeck& deck, uint8_t wave);
  void Continue(FightingDeck& deck, bool isFree);
  void Retire(int32_t actorNr);

  void Support(const realtime::Table& shot);
  void SettleWar();
  void Kick(int32_t actorNr, int32_t memberNr);

  void FollowTutorial(const std::vector<int32_t>& parameters);
  void Hold(bool value);

  void JoinRaid(uint32_t raidId);
  void ShareRaid(float seconds);
  void AnswerRaidStats(int32_t actorNr, const realtime::Table& question);

  void StartWaveIfReady(float seconds);
  void FollowOrders();
  void Judge(float seconds);
  bool MayContinue(const FightingDeck& deck) const;
  float TimeToContinue() const;  // 0 if nobody may
  // Whether the attackers did: the players, or in a guild war the side that began it.
  void End(bool isWon);
  void TellWar(bool isWon);

  // To one actor, or with 0 to all who follow the battle.
  void Tell(realtime::EvCode code, realtime::Content content, int32_t actorNr = 0);

  realtime::ServerRoom& room;
  Battles& battles;
  Phase phase = Phase::Lobby;
  std::shared_ptr<Fight> fight;
  messages::BattleEnterResponse terms;    // what all descriptions of this battle share
  int attackers = 0;                      // their team
  std::vector<messages::GvgPlayer> worn;  // what a guild war has left of the players
  std::set<int32_t> followers;            // actors whose clients mirror the battle as it is now
  std::map<int16_t, Newcomer> newcomers;
  std::optional<RaidBattle> raid;
  float sinceRanking = 0;  // seconds since the players last heard it
  int midwayJoins = 0;
  float speed = 1;
  bool isStopped = false;
  bool isHeld = false;   // by a tutorial: nobody acts unless told to, and nobody falls
  float decidedFor = 0;  // seconds since one side fell
  float heldUpFor = 0;   // seconds that some followers have waited for others
  int64_t lastStep = 0;
};

// Tells a player why the battle server can't go on, by the client's error dialog.
void RaiseAppError(realtime::ServerRoom& room, int32_t actorNr, messages::MultiplayErrorCode code);

// A value of an entry's table, or the default when it is missing or of another type.
template <class T>
T EntryValue(const realtime::Table& entry, const std::string& key) {
  const auto found = entry.find(key);
  const T* const value = found == entry.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : T();
}

}  // namespace world
