// Builds the names of downloadable assets from ids in the master data.

#pragma once

#include <cstdint>
#include <string>

namespace app {

// The bundle with the model of a character or map object, and the model's name in it.
std::string ToAssetBundleName(int modelId);
std::string ToAssetName(int modelId);

std::string ToVfxShaderName(int id);
std::string ToCharacterIcon(int id);
inline std::string ToPassiveSkillIconName(uint32_t id) { return std::to_string(id); }
int ToMonsterIconId(int id);
// Empty for characters without a voice.
std::string GetAvatarVoiceID(uint32_t memberId, uint32_t voiceId, uint32_t index);

}  // namespace app
