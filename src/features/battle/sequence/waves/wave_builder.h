// Creates the characters of the server's decks, and removes the enemies of a finished wave.

#pragma once

#include "engine/task/task.h"
#include "realtime/messages/battle_enter_response.h"

namespace battle {

struct BattleComposition;
struct WaveEnemyPositionData;
class BattleDeckData;

// The arguments must outlive the returned tasks.
class WaveBuilder {
 public:
  using Decks = std::vector<realtime::messages::DeckResponse>;
  using Entry = realtime::messages::BattleEnterResponse;

  explicit WaveBuilder(BattleComposition& battle) : battle(battle) {}

  // Creates allies and guests. Updates those that exist already.
  engine::Task<> InitializeBattleCharacter(const Entry& entry);
  // Creates both sides of a guild war.
  engine::Task<> InitializeAllTeams(const Entry& entry);

  // Creates the enemies of the current wave, hidden. All clients in the room place them alike.
  engine::Task<> InitializeWave(Decks enemies);
  void ReleaseWave();

 private:
  void ArrangeAlliesAroundMonster(const Decks& allies);
  bool IsJoining(const realtime::messages::DeckResponse& response) const;
  engine::Task<> AdmitNewcomers(const Entry& entry);
  bool ResumeIfPresent(const realtime::messages::DeckResponse& response, const Entry& entry);
  engine::Task<std::shared_ptr<BattleDeckData>> PrepareDeck(const realtime::messages::DeckResponse& response,
                                                            const Entry& entry, bool isAlly);
  void IntroduceToStory(const Decks& enemies);

  BattleComposition& battle;
};

}  // namespace battle
