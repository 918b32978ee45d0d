// The server's rules of one war. The server applies each frame that it sends to its own model, as the clients do.

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "features/gvg/war/rules/protocol/client_frames.h"
#include "features/gvg/war/rules/protocol/frame_effects.h"
#include "world/war/war_fight.h"
#include "world/war/war_terms.h"

namespace world {

// Messages of this server. proto::GvgGeneralMessage has the others, and data/world/master/gvg/war.txt their texts.
struct WarMessage {
  enum Enum : int32_t { HasMissedDuel = 21, BattleCalledOff, BuildingHasFallen };
};

// What a war asks of the players' records.
struct WarRecords {
  // Returns a player's guild, 0 for none.
  std::function<uint64_t(uint64_t playerId)> guildOf = [](uint64_t) { return 0; };
  // Tells whether a player may surrender for their guild.
  std::function<bool(uint64_t playerId, bool isPractice)> maySurrender = [](auto, auto) { return false; };
  // Replaces the name, job and deck that a client sends with those of the player's records.
  std::function<void(gvg::PlayerSpec& spec)> correct = [](auto&) {};
  // Charges the price of an immediate return. False if the player can't pay it.
  std::function<bool(uint64_t playerId, gvg::eRespawnType type, const pmaster::GvgRespawnPenalty& price)> pay =
      [](auto&&...) { return false; };
};

class WarRules {
  using Player = gvg::Player;

 public:
  // Sends a frame to all players for whom `isFor` returns true.
  using Audience = std::function<bool(const gvg::Player&)>;
  using Send = std::function<void(const std::string& frame, const Audience& isFor)>;

  WarRules(uint32_t battleFieldId, const WarTerms& terms, gvg::War::Clock clock, Send send);

  const gvg::War& Model() const { return war; }

  // Returns the player's slot, or a free one; none when the war is full. In a war between two guilds only their members
  // and bots have slots.
  std::optional<int> SlotFor(uint64_t playerId) const;
  void Join(gvg::PlayerSpec spec);
  void Disconnect(int playerNo);
  // Executes a player's command. Forbidden commands are refused or ignored; malformed ones throw.
  void Handle(int playerNo, std::string_view frame);
  // The fixed step.
  void Step();
  // Starts a battle between two players of different sides, at any distance.
  void Meet(int attackerNo, int enemyNo);
  // Defeats a player at once, in a battle for a facility.
  void Defeat(int playerNo);
  void End(gvg::eWarEndReason reason, gvg::eTeam winner);

  // ---- battles
  bool HasRoom(const std::string& name) const;  // whether that realtime room is for a battle of this war
  // Null unless the battle goes on.
  WarFight* FindFight(const std::string& room);
  WarFight* FindFight(int battleId);
  const std::map<int, WarFight>& Fights() const { return fights; }  // all of the war, by battle id
  // For the battles: sends a frame to all players, and applies it to the model.
  template <class Frame>
  void Broadcast(const Frame& frame) {
    const auto bytes = gvg::ToFrame(frame);
    gvg::ApplyFrame(war, bytes);
    send(bytes, [](const Player&) { return true; });
  }
  template <class Frame>
  void Tell(const Player& player, const Frame& frame) {
    send(gvg::ToFrame(frame), [&player](const Player& each) { return &each == &player; });
  }
  // Forbids a player to attack for half a minute, as they have called off a duel or didn't come to it. Otherwise they
  // could attack again and again, and the other player would never get to act.
  void HoldBack(int playerNo);
  // Ends the battles that haven't begun yet, but whose building has fallen or changed hands.
  void CallOffLateBattles();
  gvg::BattleScores Scores() const;
  // Adds a won battle to the side's score, and to the timeline of the result screen.
  void CountVictory(const gvg::Battle& battle, gvg::eTeam winner);

  WarRecords records;
  std::function<void(const gvg::from_server::WarEnd& end)> onEnd = [](const auto&) {};

  const uint64_t practiceId;  // as in WarTerms
  int botCount = 0;           // in the first slots
  // After them the larger party wins a battle between bots. One that players don't enter becomes void later.
  int battleSeconds = 8;

 private:
  template <class... Commands>
  void Dispatch(Player& player, std::string_view frame);

  bool IsStillOf(const Player& player) const;  // whether the player is still in their side's guild
  // A player may have lost the role since the war began, or lead another guild by now.
  bool MaySurrender(const Player& player) const;
  void RenewMasters();

  void Do(Player& player, const gvg::to_server::FieldTap& command);
  void Do(Player& player, const gvg::to_server::VirtualStick& command);
  void Do(Player& player, const gvg::to_server::Dash& command);
  void Do(Player& player, const gvg::to_server::MapPin& command);
  void Do(Player& player, const gvg::to_server::Respawn& command);
  void Do(Player& player, const gvg::to_server::Surrender& command);
  void Do(Player& player, const gvg::to_server::Construction& command);
  void Do(Player& player, const gvg::to_server::Dismantle& command);
  void Do(Player& player, const gvg::to_server::ArtilleryShoot& command);
  void Do(Player& player, const gvg::to_server::HealthCheck& command);
  void Do(Player& player, const gvg::to_server::HealthOk& command);
  void Do(Player& player, const gvg::to_server::FacilityBattleStart& command);
  void Do(Player& player, const gvg::to_server::BeastBattleStart& command);
  void Do(Player& player, const gvg::to_server::BattleJoin& command);
  void Do(Player& player, const gvg::to_server::BattleCheer& command);
  void Do(Player& player, const gvg::to_server::BattleFailed& command);
  void Do(Player& player, const gvg::to_server::BattleExit& command);

  // Tells whether the player is on the field of a running war and sees the position.
  bool CanAct(const Player& player, gvg::Pos at) const;
  // Clients offer a battle at its icon, its fighters, and its building or beast.
  bool CanAct(const Player& player, const gvg::Battle& battle) const;
  bool IsHeldBack(const Player& player) const;
  bool CanAttack(const Player& player, const Player& enemy) const;
  void StopStick(Player& player);
  // Moves a new player out of the middle of the sanctuary, where all players enter.
  void StepAside(const Player& player);
  int ConstructionFailure(const Player& player, const gvg::to_server::Construction& command) const;
  // Returns the name of the battle's realtime room, which is unique among all wars.
  gvg::RoomName RoomOf(int battleId) const;
  template <class Frame>
  WarFight& StartBattle(const Frame& start);
  void LeaveBattle(const Player& player);
  void Shoot(const gvg::Facility& artillery, const std::vector<int>& battleIds);
  int FindBattleToJoin(const Player& player, int facilityId) const;
  void EachSecond(int second);
  void FreePlayersFromWater();
  void FireArtilleries();
  void Produce();
  void PopBeasts();
  void EndFortressBoosts();
  void SyncMaterials();

  gvg::War war;
  Send send;
  const std::string secret;    // begins the names of its battle rooms, so that nobody else can open them before
  const bool isBetweenGuilds;  // false for the two sample guilds
  std::map<int, WarFight> fights;
  struct Attack {
    int attackerNo = 0, deadline = 0;  // in frames
  };
  std::map<int, Attack> attacks;  // whose opponents haven't answered yet, by the number of the opponent
  std::map<int, int> heldBack;    // until which frame, by player number
  int lastId = 0;                 // of facilities and battles
  std::map<int32_t, gvg::ResultTimeline> timelines;  // by the second since the start
};

}  // namespace world
