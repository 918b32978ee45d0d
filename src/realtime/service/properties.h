// The properties of rooms and players, shared with the battle server. To change the client's own:
//
//   PlayerProperty::Clear().UnsetBattle().SetBattleState(BattleState::ReadyInLobby).Send();
//
// A missing property reads as 0. So does one of an unexpected type, as any player in the room may have set it.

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

  static int32_t StageId();  // of the client's current room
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
  PlayerProperty& UnsetBattle();  // clears all except for the team
  const Table& Properties() const { return properties; }
  // Applies the changes to the local player's properties.
  void Send() const;

  static BattleState GetBattleState(const Table& properties);
  static uint8_t GetBattleWave(const Table& properties);
  static uint8_t GetTeam(const Table& properties);
  static uint8_t GetMyTeam();

 private:
  Table properties;
};

}  // namespace realtime
