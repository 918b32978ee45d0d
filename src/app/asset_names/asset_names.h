// The names of downloadable assets, put together from the numbers of the game's tables.

#pragma once

#include <cstdint>
#include <string>

namespace app {

// The bundle of a character's or map object's model, and the model in it.
std::string ToAssetBundleName(int modelId);
std::string ToAssetName(int modelId);

std::string ToVfxShaderName(int id);
std::string ToCharacterIcon(int id);
inline std::string ToPassiveSkillIconName(uint32_t id) { return std::to_string(id); }
int ToMonsterIconId(int id);
// Empty for characters without a voice.
std::string GetAvatarVoiceID(uint32_t memberId, uint32_t voiceId, uint32_t index);

}  // namespace app
