/*
 * Turns maps of property indices and values into changes on a BattleCharacterData. The index
 * tables from the master data first tell what kind of property an index stands for, and that kind
 * decides which gauge, status collection or plain field receives the value. Apply takes a map
 * entry by entry, while Sync runs the same Apply between the BeginSync and Sync calls of the
 * status collections, so the order of those calls matters. Accumulated buffs and debuffs follow
 * the same pattern with their own index table and 16-bit entries.
 */
#include "features/battle/state/rules/server/property_resolver.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/text/format.h"
#include "master/battle_property_indices.h"
#include "realtime/events/data_packers.h"

namespace battle {
namespace {

using engine::Format;
using realtime::CharacterAccumProperty;
using realtime::CharacterProperty;

// The index is cast to the map's own key type, so one template serves both the byte maps and the
// short maps. A missing entry gives 0, which a caller can't tell from a stored 0 except by the
// log.
template <class Map, class Indices, class Property>
int32_t ReadDefault(const Map& map, const Indices& indices, Property property) {
  const auto found = map.find(static_cast<typename Map::key_type>(indices.ResolveDefaultIndex(property)));
  if (found != map.end()) return found->second;
  engine::LogError(Format("Does not contains {0}.", engine::EnumName(property)));
  return 0;
}

void ApplyDefault(BattleCharacterData& data, CharacterProperty property, int32_t value) {
  using enum CharacterProperty;
  // Id and Index only say which character the map belongs to and are read by ResolveId and
  // ResolveIndex, so they change nothing here. There is no default case: a property without a case
  // is ignored silently.
  switch (property) {
    case Id:
    case Index:
      return;
    case CurrentHp:
      return data.hp.SetCurrent(value);
    case MaxHp:
      return data.hp.SetMax(value);
    case CurrentMp:
    case MaxMp:  // the client doesn't show MP
      return engine::LogInfo(Format("Resolve {0}. id:{1}, Index:{2}, value:{3}.", engine::EnumName(property), data.id,
                                    data.deckIndex, value));
    case Form:
      data.form = value;
      return;
    case SwitchBlock:
      // Only 1 turns the flag on; any other value, for example 0 or 2, turns it off.
      return data.isSwitchBlock.Set(value == 1);
    case ComboCount:
      data.comboData.comboCount = value;
      return;
    case ComboLevel:
      data.comboData.comboLevel = value;
      return;
    case Inactivity:
      return data.ailment.SetInactivity(value == 1);
    case HateTarget:
      return data.hateTarget.Set(static_cast<int16_t>(value));
    case CurrentBp:
      return data.breakPoint.SetCurrent(value);
  }
}

void ApplyPossession(BattleCharacterData& data, int slot, int32_t value) {
  // Only the low byte of the value selects the type, so 257 would be read as 1. None empties the
  // slot instead of reserving it.
  const auto type = static_cast<PossessionType>(static_cast<uint8_t>(value));
  if (type == PossessionType::None) return data.possession.Remove(slot);
  data.possession.Reserve(slot, type);
}

// One 16-bit code holds both the parameter and a number. Both parts go into the key, so the order
// of the two must match the members of AccumBuffKey.
AccumBuffKey UnpackAccumKey(int16_t code) {
  using Packer = realtime::AccumBuffDebuffPacker;
  return {static_cast<DependencyParam>(Packer::UnPackValue(code)), Packer::UnPackNumber(code)};
}

void ApplyAccum(BattleCharacterData& data, int16_t index, int16_t count) {
  using enum realtime::CharacterAccumPropertyType;
  const auto& indices = master::BattleAccumPropertyIndices();
  // Default entries, such as the id and the index, carry no buff and are skipped. The other two
  // kinds unpack their key in the same way but look up the code with different functions, so they
  // must not be swapped.
  switch (indices.ResolveType(index)) {
    case Default:
      return;
    case AccumBuff:
      return data.accumBuff.Update(UnpackAccumKey(indices.ResolveAccumBuffType(index)), count);
    case AccumDebuff:
      return data.accumDebuff.Update(UnpackAccumKey(indices.ResolveAccumDebuffType(index)), count);
  }
}

}  // namespace

int16_t PropertyResolver::ResolveId(const realtime::ByteChanges& map) const {
  return static_cast<int16_t>(ReadDefault(map, master::BattlePropertyIndices(), CharacterProperty::Id));
}

uint8_t PropertyResolver::ResolveIndex(const realtime::ByteChanges& map) const {
  return static_cast<uint8_t>(ReadDefault(map, master::BattlePropertyIndices(), CharacterProperty::Index));
}

void PropertyResolver::Apply(BattleCharacterData& data, const realtime::ByteChanges& changes) const {
  // Each entry runs in its own contained call, so an exception from one entry doesn't keep the
  // later ones from being applied.
  for (const auto& entry : changes) engine::RunContained([&] { ResolveAndApply(data, entry.first, entry.second); });
}

void PropertyResolver::Sync(BattleCharacterData& data, const realtime::ByteChanges& state) const {
  // The switch block has no BeginSync, so it is cleared by hand. If the state has no entry for it,
  // it stays off; otherwise Apply sets it again.
  data.isSwitchBlock = false;
  // These calls must come before Apply, and the matching Sync calls after it. Only then can a
  // collection tell the statuses that this state renewed from the old ones that have to go.
  data.buff.BeginSync();
  data.debuff.BeginSync();
  data.ailment.BeginSync();
  data.possession.BeginSync();
  Apply(data, state);
  // The displayed gauges are updated after Apply, because before it they would take over the
  // values from the previous state.
  data.hp.DisplaySync();
  data.buff.Sync();
  data.debuff.Sync();
  data.ailment.Sync();
  data.possession.Sync();
  data.breakPoint.DisplaySync();
}

void PropertyResolver::ResolveAndApply(BattleCharacterData& data, uint8_t index, int32_t value) const {
  using Type = realtime::CharacterPropertyType;
  const auto& indices = master::BattlePropertyIndices();
  // The index is resolved twice: first to its kind, then with the function for that kind. For a
  // possession the second result is the slot, and the value holds the type.
  switch (indices.ResolveType(index)) {
    case Type::Default:
      return ApplyDefault(data, indices.ResolveDefaultType(index), value);
    case Type::Buff:
      return data.buff.Update(static_cast<DependencyParam>(indices.ResolveBuffType(index)), value);
    case Type::Debuff:
      return data.debuff.Update(static_cast<DependencyParam>(indices.ResolveDebuffType(index)), value);
    case Type::Ailment:
      return ApplyAilment(data, static_cast<Ailment>(indices.ResolveAilmentType(index)), value);
    case Type::Possession:
      return ApplyPossession(data, indices.ResolvePossessionType(index), value);
  }
}

void PropertyResolver::ApplyAilment(BattleCharacterData& data, Ailment ailment, int32_t remainingCount) const {
  // The search compares the ailment member of each entry. An ailment without data is logged and
  // dropped, even when the value asks for its removal.
  const auto found = std::ranges::find(ailmentDatas, ailment, &AilmentData::ailment);
  if (found == ailmentDatas.end()) {
    return engine::LogError(Format("AilmentData is not find. ailment:{0}.", engine::EnumName(ailment)));
  }
  // The count decides between the two actions: 0 or a negative count removes the ailment, and 1 or
  // more reserves it with that count.
  if (remainingCount < 1) return data.ailment.Remove(**found);
  data.ailment.Reserve(*found, remainingCount);
}

int16_t AccumPropertyResolver::ResolveId(const realtime::ShortChanges& map) const {
  return static_cast<int16_t>(ReadDefault(map, master::BattleAccumPropertyIndices(), CharacterAccumProperty::Id));
}

uint8_t AccumPropertyResolver::ResolveIndex(const realtime::ShortChanges& map) const {
  return static_cast<uint8_t>(ReadDefault(map, master::BattleAccumPropertyIndices(), CharacterAccumProperty::Index));
}

void AccumPropertyResolver::Apply(BattleCharacterData& data, const realtime::ShortChanges& changes) const {
  for (const auto& entry : changes) engine::RunContained([&] { ApplyAccum(data, entry.first, entry.second); });
}

void AccumPropertyResolver::Sync(BattleCharacterData& data, const realtime::ShortChanges& state) const {
  // The same bracket as in PropertyResolver::Sync, but there are no gauges to refresh, only the
  // two accumulated collections.
  data.accumBuff.BeginSync();
  data.accumDebuff.BeginSync();
  Apply(data, state);
  data.accumBuff.Sync();
  data.accumDebuff.Sync();
}

}  // namespace battle
