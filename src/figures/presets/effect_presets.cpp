// The presets in data/resources/Effect.

#include "figures/data/preset.h"
#include "figures/presets/hit_effect_presets.h"
#include "figures/presets/target_effect_presets.h"
#include "figures/presets/weapon_level_effect_presets.h"

namespace figures {
namespace {

struct AilmentEffectMapping {
  proto::StatusAilment::Enum ailment = proto::StatusAilment::None;
  std::string ailmentEffect;

  DATA_FIELDS(ailment, ailmentEffect)
};

struct CharacterSizeEffectData {
  CharacterSize size = CharacterSize::Empty;
  float scale = 1;

  DATA_FIELDS(size, scale)
};

}  // namespace

const HitOperationEffectPresets& HitOperationEffectPresets::Instance() {
  static const auto presets = LoadPreset<HitOperationEffectPresets>("Effect/HitOperationEffectPresets");
  return presets;
}

const BuffDebuffEffectPresets& BuffDebuffEffectPresets::Instance() {
  static const auto presets = LoadPreset<BuffDebuffEffectPresets>("Effect/BuffDebuffEffectPresets");
  return presets;
}

const CharacterEffectPresetData& BuffDebuffEffectPresets::FindBuff(proto::TargetParam::Enum parameter) const {
  const auto* entry = FindEntry(buffDatas, &BuffEffectData::type, parameter);
  return entry ? entry->data : defaultBuffData;
}

const CharacterEffectPresetData& BuffDebuffEffectPresets::FindDebuff(proto::TargetParam::Enum parameter) const {
  const auto* entry = FindEntry(debuffDatas, &BuffEffectData::type, parameter);
  return entry ? entry->data : defaultDebuffData;
}

const MaterialEffectSetting* AilmentEffectMappings::FindMaterialEffect(proto::StatusAilment::Enum ailment) {
  static const auto mappings = LoadPreset<std::vector<AilmentEffectMapping>>("Effect/AilmentEffectMappings");
  const auto* mapping = FindEntry(mappings, &AilmentEffectMapping::ailment, ailment);
  return mapping ? MaterialEffectSettings::Find(mapping->ailmentEffect) : nullptr;
}

const MaterialEffectSetting* MaterialEffectSettings::Find(std::string_view name) {
  static const auto settings = LoadPreset<std::vector<MaterialEffectSetting>>("Effect/MaterialEffectSettings");
  return FindEntry(settings, &MaterialEffectSetting::name, name);
}

float CharacterSizeEffectPresets::GetScaleCharacterSize(CharacterSize size) {
  static const auto sizes = LoadPreset<std::vector<CharacterSizeEffectData>>("Effect/CharacterSizeEffectPresets");
  const auto* entry = FindEntry(sizes, &CharacterSizeEffectData::size, size);
  return entry ? entry->scale : 1;
}

std::span<const OperationType> IgnoreSkillTargetPresets::GetIgnoreOparetinTypeList(int preset) {
  static const auto lists = LoadPreset<std::vector<std::vector<OperationType>>>("Effect/IgnoreSkillTargetPresets");
  if (preset < 0 || preset >= std::ssize(lists)) return {};
  return lists[static_cast<size_t>(preset)];
}

const WeaponLevelEffectPresets& WeaponLevelEffectPresets::Instance() {
  static const auto presets = LoadPreset<WeaponLevelEffectPresets>("Effect/WeaponLevelEffectPresets");
  return presets;
}

uint32_t WeaponLevelEffectPresets::ConversionLevel(uint32_t enhancement) {
  const auto& thresholds = Instance().levelConversionList;
  if (thresholds.empty()) return 0;
  const auto level = std::lower_bound(thresholds.begin(), thresholds.end() - 1, enhancement);
  return static_cast<uint32_t>(level - thresholds.begin());
}

}  // namespace figures
