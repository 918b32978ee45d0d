// Puts the server's decks on the field, and takes a wave's enemies off it again.

#pragma once

#include "engine/task/task.h"
#include "realtime/messages/battle_enter_response.h"

namespace battle {

struct BattleComposition;
struct WaveEnemyPositionData;
class BattleDeckData;

// The records that its tasks are given must outlive them.
class WaveBuilder {
 public:
  using Decks = std::vector<realtime::messages::DeckResponse>;
  using Entry = realtime::messages::BattleEnterResponse;

  explicit WaveBuilder(BattleComposition& battle) : battle(battle) {}

  // Allies and guests. Those that are on the field already are brought up to date.
  engine::Task<> InitializeBattleCharacter(const Entry& entry);
  // The same for both sides of a guild war.
  engine::Task<> InitializeAllTeams(const Entry& entry);

  // The current wave's enemies, hidden. All clients of the room place them alike.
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
