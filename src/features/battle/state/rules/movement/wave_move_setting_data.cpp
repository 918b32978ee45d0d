/*
 * Loads the settings for the way between waves, reads their ranges and picks the camera settings
 * for a phase.
 */
#include "features/battle/state/rules/movement/wave_move_setting_data.h"

#include "engine/random/random.h"
#include "features/battle/state/rules/movement/tuning.h"

namespace battle {

float RandomRange::Draw() const { return engine::SharedRandom().Range(min, max); }

void ReadValue(const engine::Layout& layout, RandomRange& range) {
  layout[size_t{0}].Read(range.min);
  layout[size_t{1}].Read(range.max);
}

const WaveMoveSettingData& WaveMoveSettingData::Get() {
  return Tuning<WaveMoveSettingData>("Battle/WaveMoveSettingData");
}

const WaveMoveSettingData::CameraData& WaveMoveSettingData::GetCameraData(std::optional<AirDashPhase> phase) const {
  // The phase's number is the index, so Jump reads entry 2. The file's entries must follow the
  // order of AirDashPhase, starting with one for None.
  return phase ? airDashCameraData[static_cast<size_t>(*phase)] : *runCameraData;
}

}  // namespace battle
