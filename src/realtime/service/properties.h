// The properties of rooms and players that client and battle server share, and how the client changes its own:
//
//   PlayerProperty::Clear().UnsetBattle().SetBattleState(BattleState::ReadyInLobby).Send();
//
// A missing property reads as 0, and so does one of another type than expected: any player of the room may have set it.

#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "realtime/events/content.h"

namespace realtime {

struct PropertyDefinition {
  static constexpr const char* KeyStageId = "stg";
  static constexpr const char* KeyGvG = "gvg";

  static constexpr const char* KeyBattleState = "bst";
  static constexpr const char* KeyBattleWave = "bwav";
  static constexpr const char* KeyTeam = "team";
  static constexpr const char* KeyCharacterPresetType = "cptp";
  static constexpr const char* KeyCharacterPresetId = "cpid";
};

enum class BattleState : uint8_t { None = 0, ReadyInLobby = 1, Battle = 2 };

class RoomProperty {
 public:
  static RoomProperty Clear() { return {}; }
  RoomProperty& Set(const std::string& key, Value value);
  RoomProperty& SetGvG(bool flag) { return Set(PropertyDefinition::KeyGvG, flag); }
  const Table& Properties() const { return properties; }

  static int32_t StageId();  // of the room that the client is in
  static int32_t GetStageId(const Table& properties);

 private:
  Table properties;
};

class PlayerProperty {
 public:
  static PlayerProperty Clear() { return {}; }
  PlayerProperty& Set(const std::string& key, Value value);
  PlayerProperty& SetBattleState(BattleState state);
  PlayerProperty& SetBattleWave(uint8_t wave) { return Set(PropertyDefinition::KeyBattleWave, wave); }
  PlayerProperty& SetTeam(uint8_t team) { return Set(PropertyDefinition::KeyTeam, team); }
  PlayerProperty& UnsetTeam() { return Set(PropertyDefinition::KeyTeam, {}); }
  PlayerProperty& UnsetBattle();  // all but the team
  const Table& Properties() const { return properties; }
  // Makes them the local player's.
  void Send() const;

  static BattleState GetBattleState(const Table& properties);
  static uint8_t GetBattleWave(const Table& properties);
  static uint8_t GetTeam(const Table& properties);
  static uint8_t GetMyTeam();

 private:
  Table properties;
};

}  // namespace realtime
