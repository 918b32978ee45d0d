// The presets in data/resources/Battle.

#include "engine/errors.h"
#include "figures/data/preset.h"
#include "figures/presets/battle_camera_data.h"
#include "figures/presets/battle_settings.h"
#include "figures/presets/cast_effect_presets.h"
#include "figures/presets/foot_effect_presets.h"
#include "figures/presets/move_target_presets.h"

namespace figures {

// The function-local static loads the file on the first call; later calls return the same object,
// so changes to the file need a restart.
const BattleSettings& BattleSettings::Settings() {
  static const auto settings = LoadPreset<BattleSettings>("Battle/BattleSettings");
  return settings;
}

const SequenceCameraDatas* BattleCameraData::GetSequenceCameraModeDataList(CameraMoveStatus status) const {
  if (status == CameraMoveStatus::None) return nullptr;
  if (status == CameraMoveStatus::SlideX) return &sequenceSlideXCameraDataList;
  if (status == CameraMoveStatus::SlideZ) return &sequenceSlideZCameraDataList;
  // None and the slides are handled above because they don't map to an index: None would wrap
  // round to the largest size_t. Normal3 has the value 3 and reads list 2. Normal values past the
  // end of the list throw.
  const size_t index = static_cast<size_t>(status) - 1;
  if (index >= sequenceCameraDatasList.size())
    throw engine::ArgumentOutOfRange("The camera data has no sequence for " + engine::EnumName(status) + ".", "status");
  return &sequenceCameraDatasList[index];
}

const CastEffectTriggerData* CastEffectPresets::GetTriggerData(CastEffectType type) {
  static const auto triggers = LoadPreset<std::vector<CastEffectTriggerData>>("Battle/CastEffectPresets");
  return FindEntry(triggers, &CastEffectTriggerData::type, type);
}

const FootEffectData* FootEffectPresets::FindByGround(std::string_view material) {
  static const auto steps = LoadPreset<std::vector<FootEffectData>>("Battle/FootEffectPresets");
  // The first entry whose material is a prefix of the given name wins, so a longer prefix must
  // stand before a shorter one: "Stone" ahead of "StoneWet" would hide it.
  const auto found = std::ranges::find_if(steps, [&](const auto& step) { return material.starts_with(step.material); });
  return found == steps.end() ? nullptr : &*found;
}

const CharacterTypeMoveTarget* CharacterTypeMoveTargetPresets::GetData(DamageTargetPositionType type) {
  static const auto bodies = LoadPreset<std::vector<CharacterTypeMoveTarget>>("Battle/CharacterTypeMoveTargetPresets");
  return FindEntry(bodies, &CharacterTypeMoveTarget::type, type);
}

}  // namespace figures
