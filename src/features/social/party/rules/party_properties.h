// Typed access to the text maps of rooms and players. Getters and setters use the local values; the party system sends
// changes to the server.

#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

#include "engine/text/parse_number.h"

namespace LumoParty {
class CustomProperty;
}

namespace social::party {

using LumoParty::CustomProperty;

class PropertyBase {
 public:
  PropertyBase() = default;
  explicit PropertyBase(const CustomProperty& confirmedByServer) { Update(confirmedByServer); }

  // The keys that differ from the values last announced by the server or sent to it. An empty value removes a key.
  CustomProperty GetDeltaCustomProperty() const;
  void Sent(const CustomProperty& changes);
  void Refused(const CustomProperty& changes);  // call it if the server has refused the changes
  // Announced values replace local ones, except those changed after the announced value was sent.
  void Update(const CustomProperty& announced);
  void DropChanges();  // restores the values last announced by the server
  void ClearServerProperties();
  std::string ToStringFull() const;

 protected:
  std::string Text(const std::string& key) const;
  bool Flag(const std::string& key) const { return Number<int32_t>(key) == 1; }
  template <class T>
  T Number(const std::string& key, T fallback = 0) const {
    return engine::ParseNumber<T>(Text(key)).value_or(fallback);
  }

  void Replace(const std::string& key, const std::string& value);  // an empty text removes the key
  void Repeat(const std::string& key) { repeated.insert(key); }    // sends the key even if its value hasn't changed
  template <class T>
  void ReplaceNumber(const std::string& key, T value) {  // 0 removes the key
    Replace(key, value == 0 ? "" : std::to_string(value));
  }

 private:
  std::map<std::string, std::string> local, confirmed;
  std::multimap<std::string, std::string> sent;  // sent changes that aren't announced yet, the oldest first
  std::set<std::string> repeated;                // keys for the next change set
};

class RoomProperty : public PropertyBase {
 public:
  static constexpr int32_t StateNone = 0, StateReady = 1, StateBattle = 2, StateHero = 3;
  static constexpr int32_t MaxPlayer4 = 4, MaxPlayer8 = 8;

  // The properties of a new room. `visibility` is a LumoParty::RoomVisibility.
  static CustomProperty Default();
  static CustomProperty With(int32_t visibility);
  static CustomProperty With(int32_t visibility, int32_t maxPlayers);

  using PropertyBase::PropertyBase;

  std::string UUID() const { return Text("uuid"); }
  std::string Name() const { return Text("name"); }
  int32_t State() const { return Number<int32_t>("state"); }
  int32_t MaxPlayers() const { return Number<int32_t>("max_players", MaxPlayer4); }
  bool LeaderHope() const { return Flag("leader_hope"); }  // members may ask to become the leader
  bool Approval() const { return Flag("approval"); }
  int32_t Visibility() const { return Number<int32_t>("visibility"); }
  uint32_t Power() const { return Number<uint32_t>("power"); }  // `power` and the job level are the minimum for joining
  uint32_t JobLevel() const { return Number<uint32_t>("job_level"); }
  uint32_t StageId() const { return Number<uint32_t>("stage_id"); }
  uint32_t RaidId() const { return Number<uint32_t>("raid_id"); }
  uint64_t GuildId() const { return Number<uint64_t>("guild_id"); }
  bool IsAutoMatch() const { return Number<int32_t>("auto_match") != 0; }
  bool IsAutoMatchCompleted() const { return Number<int32_t>("auto_match") == 2; }
  uint32_t AutoBattleCount() const { return Number<uint32_t>("auto_battle_count"); }
  uint32_t Sequence() const { return Number<uint32_t>("seq"); }  // the number of battles in this room

  // Called by PartyRoom, which the client must use instead.
  void SetUUID(const std::string& value) { Replace("uuid", value); }
  void SetName(const std::string& value) { Replace("name", value); }
  void SetState(int32_t value) { ReplaceNumber("state", value); }
  void SetLeaderHope(bool value) { Replace("leader_hope", value ? "1" : "0"); }
  void SetApproval(bool value) { Replace("approval", value ? "1" : "0"); }
  // Each choice is sent, since it also ends what posts in the chat have opened.
  void SetVisibility(int32_t value) {
    ReplaceNumber("visibility", value);
    Repeat("visibility");
  }
  void SetPower(uint32_t value) { ReplaceNumber("power", value); }
  void SetJobLevel(uint32_t value) { ReplaceNumber("job_level", value); }
  void SetStageId(uint32_t value) { ReplaceNumber("stage_id", value); }
  void SetRaidId(uint32_t value) { ReplaceNumber("raid_id", value); }
  void SetGuildId(uint64_t value) { ReplaceNumber("guild_id", value); }
  void SetAutoMatchCompleted(bool value) { ReplaceNumber("auto_match", value ? 2 : 0); }
  void SetAutoBattleCount(uint32_t value) { ReplaceNumber("auto_battle_count", value); }
  void SetSequence(uint32_t value) { ReplaceNumber("seq", value); }
};

class PlayerProperty : public PropertyBase {
 public:
  using PropertyBase::PropertyBase;
  // Sets the values for a player outside a lobby. Keys are set to "0", not removed, so that the first change set of the
  // next connection contains them.
  void Initialize();

  std::string Nickname() const { return Text("nickname"); }
  uint32_t Power() const { return Number<uint32_t>("power"); }
  uint32_t JobLevel() const { return Number<uint32_t>("job_level"); }
  uint32_t Role() const { return Number<uint32_t>("role"); }
  uint64_t GuildId() const { return Number<uint64_t>("guild_id"); }
  uint32_t StageId() const { return Number<uint32_t>("stage_id"); }
  bool IsInLobby() const { return Flag("in_lobby"); }
  bool IsPlayable() const { return Flag("playable"); }
  bool IsReady() const { return Flag("ready"); }
  bool IsAutoMatch() const { return Flag("is_auto_match"); }
  uint32_t BattleSequence() const { return Number<uint32_t>("b_seq"); }
  bool IsForRaid() const { return Flag("for_raid"); }  // the player leaves the party with the raid's lobby

  void SetNickname(const std::string& value) { Replace("nickname", value); }
  void SetPower(uint32_t value) { ReplaceNumber("power", value); }
  void SetJobLevel(uint32_t value) { ReplaceNumber("job_level", value); }
  void SetRole(uint32_t value) { ReplaceNumber("role", value); }
  void SetGuildId(uint64_t value) { ReplaceNumber("guild_id", value); }
  void SetStageId(uint32_t value) { ReplaceNumber("stage_id", value); }
  void SetIsInLobby(bool value) { ReplaceNumber("in_lobby", int{value}); }
  void SetIsPlayable(bool value) { ReplaceNumber("playable", int{value}); }
  void SetIsReady(bool value) { ReplaceNumber("ready", int{value}); }
  void SetIsAutoMatch(bool value) { ReplaceNumber("is_auto_match", int{value}); }
  void SetBattleSequence(uint32_t value) { ReplaceNumber("b_seq", value); }
  void SetIsForRaid(bool value) { ReplaceNumber("for_raid", int{value}); }
};

}  // namespace social::party
