/*
 * Builds sets of property changes and reads single values back from property tables. The setters
 * only fill a local table and return the object for chaining; nothing reaches the client until
 * Send passes the table on. The readers share Read, which replaces missing or mistyped values with
 * the default of the type.
 */
#include "realtime/service/properties.h"

#include "engine/errors.h"
#include "realtime/service/realtime_client.h"

namespace realtime {
namespace {

// The stored type must match exactly: a wave stored as int32_t 3 reads as 0 through Read<uint8_t>.
// Setters and getters of a key must therefore agree on the type.
template <class T>
T Read(const Table& properties, const char* key) {
  const auto found = properties.find(key);
  const T* const value = found == properties.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : T();
}

}  // namespace

RoomProperty& RoomProperty::Set(const std::string& key, Value value) {
  properties[key] = std::move(value);
  return *this;
}

int32_t RoomProperty::StageId() {
  const auto* room = RealtimeClient::Current().CurrentRoom();
  if (!room) throw engine::InvalidOperation("There is no stage id outside a room.");
  return GetStageId(room->properties);
}

int32_t RoomProperty::GetStageId(const Table& properties) {
  return Read<int32_t>(properties, PropertyDefinition::KeyStageId);
}

PlayerProperty& PlayerProperty::Set(const std::string& key, Value value) {
  properties[key] = std::move(value);
  return *this;
}

PlayerProperty& PlayerProperty::SetBattleState(BattleState state) {
  return Set(PropertyDefinition::KeyBattleState, static_cast<uint8_t>(state));
}

PlayerProperty& PlayerProperty::UnsetBattle() {
  for (const auto* key : {PropertyDefinition::KeyCharacterPresetType, PropertyDefinition::KeyCharacterPresetId,
                          PropertyDefinition::KeyBattleState, PropertyDefinition::KeyBattleWave}) {
    // The key stays in the table with a null value, which removes the property when the changes
    // are applied. Leaving the key out would keep the old value.
    Set(key, {});
  }
  return *this;
}

void PlayerProperty::Send() const { RealtimeClient::Current().SetLocalProperties(properties); }

BattleState PlayerProperty::GetBattleState(const Table& properties) {
  // A missing state becomes None, but other bytes aren't checked: 7 yields a BattleState without a
  // name.
  return static_cast<BattleState>(Read<uint8_t>(properties, PropertyDefinition::KeyBattleState));
}
uint8_t PlayerProperty::GetBattleWave(const Table& properties) {
  return Read<uint8_t>(properties, PropertyDefinition::KeyBattleWave);
}
uint8_t PlayerProperty::GetTeam(const Table& properties) {
  return Read<uint8_t>(properties, PropertyDefinition::KeyTeam);
}
uint8_t PlayerProperty::GetMyTeam() { return GetTeam(RealtimeClient::Current().LocalPlayer().properties); }

}  // namespace realtime
