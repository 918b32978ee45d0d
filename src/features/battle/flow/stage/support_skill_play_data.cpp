#include "features/battle/flow/stage/support_skill_play_data.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "figures/data/preset.h"

namespace battle {

const SupportSkillPlayData& SupportSkillPlayData::Settings() {
  static const auto settings = figures::LoadPreset<SupportSkillPlayData>("Battle/SupportSkillPlayData");
  return settings;
}

int SupportSkillPlayData::GetStateToIndex(SupportSkillState state) const {
  const auto* entry = figures::FindEntry(supportSkillStateConvertDataList, &SupportSkillStateConvert::state, state);
  return entry ? entry->index : -1;
}

const SupportSkillSequenceData* SupportSkillPlayData::GetSequenceData(int index) const {
  if (index >= 0 && index < std::ssize(sequenceDataList)) return &sequenceDataList[static_cast<size_t>(index)];
  engine::LogInfo(engine::Format("SupportSkillSequence GetSequenceData Nothing Data {0} ", index));
  return nullptr;
}

}  // namespace battle
