/*
 * Formats ids from the master data into asset names, with zeros in front to keep the fields at
 * fixed places.
 */
#include "app/asset_names/asset_names.h"

#include "app/asset_names/resource_prefix.h"
#include "engine/text/format.h"

namespace app {

using engine::Format;

// Models that differ only in the last digit share a bundle: 1234567 and 1234568 both give
// "123456".
std::string ToAssetBundleName(int modelId) { return Format("{0:000000}", modelId / 10); }
std::string ToAssetName(int modelId) { return Format("{0:0000000}00", modelId); }

std::string ToVfxShaderName(int id) { return Format("{0}{1:000000}", int(ResourcePrefix::VfxShader), id); }
std::string ToCharacterIcon(int id) { return Format("{0}{1:0000}1", int(ResourcePrefix::IconCharacter), id); }
// Leaves seven digits for the id; a longer one would change the prefix.
int ToMonsterIconId(int id) { return int(ResourcePrefix::IconMonster) * 10'000'000 + id; }

std::string GetAvatarVoiceID(uint32_t memberId, uint32_t voiceId, uint32_t index) {
  return memberId == 0 || index == 0 ? "" : Format("V{0:000}_1{1:0}{2:00}", memberId, voiceId, index);
}

}  // namespace app
