// The server's copy of a war, and its rules. It changes the model by the frames that it sends, as its clients do.

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "features/gvg/war/rules/protocol/client_frames.h"
#include "features/gvg/war/rules/protocol/frame_effects.h"
#include "world/war/war_terms.h"

namespace world {

class WarRoom {
 public:
  // Hands a frame to the players for whom `isFor` holds.
  using Audience = std::function<bool(const gvg::Player&)>;
  using Send = std::function<void(const std::string& frame, const Audience& isFor)>;

  WarRoom(uint32_t battleFieldId, const WarTerms& terms, gvg::War::Clock clock, Send send);

  const gvg::War& Model() const { return war; }

  // The slot that this player has, or else a free one; none when the war is full. In a war between two guilds others
  // have no place, except bots that help out.
  std::optional<int> SlotFor(uint64_t playerId) const;
  void Join(gvg::PlayerSpec spec);
  void Disconnect(int playerNo);
  // A command of play. One that the rules forbid is refused or ignored; a malformed one throws.
  void Handle(int playerNo, std::string_view frame);
  // The fixed step.
  void Step();
  // Two of different sides fight, wherever they stand.
  void Meet(int attackerNo, int enemyNo);
  // At once, in a fight for a facility.
  void Defeat(int playerNo);
  void End(gvg::eWarEndReason reason, gvg::eTeam winner);

  // A player is on the way to a battle that nobody plays yet: its time begins anew.
  void WaitForPlayers(int battleId);
  bool HasRoom(const std::string& name) const;  // for one of its battles
  // The battle server plays the battle in that room, or has told who won it; `lives` is what is left of both sides.
  void OnBattle(const std::string& room, std::optional<bool> attackersWin, const WarLives& lives = {});
  // The share of their health with which the monsters of that room's battle begin.
  float MonstersIn(const std::string& room) const;
  // The skill of a cheer or shot for that side which the battle server hasn't applied yet. Each is given out once.
  std::optional<uint32_t> TakeSupport(const std::string& room, gvg::eTeam side);

  // 0: none.
  std::function<uint64_t(uint64_t playerId)> guildOf = [](uint64_t) { return 0; };
  // As the others see it. Without it the client's own word counts.
  std::function<std::string(uint64_t playerId)> nameOf;
  // Takes the price of an immediate return; false if the player can't pay it.
  using Pay = std::function<bool(uint64_t playerId, gvg::eRespawnType type, const pmaster::GvgRespawnPenalty& price)>;
  Pay pay = [](uint64_t, gvg::eRespawnType, const pmaster::GvgRespawnPenalty&) { return false; };

  // For their guild.
  std::function<bool(uint64_t playerId)> maySurrender = [](uint64_t) { return false; };

  std::function<void(const gvg::from_server::WarEnd& end)> onEnd = [](const auto&) {};

  int botCount = 0;       // they have the first slots
  int battleSeconds = 8;  // until the larger party wins a battle between bots; one that players don't enter is void

 private:
  using Player = gvg::Player;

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
  template <class... Commands>
  void Dispatch(Player& player, std::string_view frame);

  bool IsStillOf(const Player& player) const;  // the guild for which the player fights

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
  void Do(Player& player, const gvg::to_server::FacilityBattleStart& command);
  void Do(Player& player, const gvg::to_server::BeastBattleStart& command);
  void Do(Player& player, const gvg::to_server::BattleJoin& command);
  void Do(Player& player, const gvg::to_server::BattleCheer& command);
  void Do(Player& player, const gvg::to_server::BattleFailed& command);
  void Do(Player& player, const gvg::to_server::BattleExit& command);

  // On the field of a running war, and near enough to see it.
  bool CanAct(const Player& player, gvg::Pos at) const;
  void StopStick(Player& player);
  // All enter in the middle of their sanctuary.
  void StepAside(const Player& player);
  int ConstructionFailure(const Player& player, const gvg::to_server::Construction& command) const;
  // Its realtime room's name, which no other war has.
  gvg::RoomName RoomOf(int battleId) const;
  int OpenBattle();
  void Shoot(const gvg::Facility& artillery, const std::vector<int>& battleIds);
  int FindBattleToJoin(const Player& player, int facilityId) const;
  int BattleIn(const std::string& room) const;  // its id, if there is one
  void GiveUp(const Player& player, const gvg::BattlePtr& battle);
  void Report(const gvg::Battle& battle, const WarLives& lives);
  void Settle(const gvg::BattlePtr& ended, bool attackersWin, const WarLives* lives);
  void EachSecond(int second);
  void FireArtilleries();
  void Produce();
  void PopBeasts();
  void EndFortressBoosts();
  // For the course of the war that players see at its end.
  void Record(const gvg::Battle& battle, gvg::eTeam winner);
  gvg::BattleScores Scores() const;
  void SyncMaterials();

  gvg::War war;
  Send send;
  const uint32_t number;       // as in WarTerms
  const bool isBetweenGuilds;  // and not between the two of the samples
  struct Support {
    int battleId;
    gvg::eTeam side;
    uint32_t skillId;  // 0: a shot
  };
  std::vector<Support> supports;                     // of running battles
  std::set<std::pair<int, int>> fighting;            // battles, and the players whom the battle server has seen there
  int lastId = 0;                                    // of facilities and battles
  std::map<int, int> battleEndFrames;                // by battle id
  std::map<int32_t, gvg::ResultTimeline> timelines;  // by the second since the start
};

}  // namespace world
