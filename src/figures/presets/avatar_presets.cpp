/*
 * Loads skin colours, facial animation patterns and expression offsets from presets, each on its
 * first use, and keeps them in static variables for the rest of the run. The offset getters choose
 * the avatar or NPC list by face type and share one bounds check.
 */
#include "figures/presets/avatar_presets.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "figures/data/preset.h"

namespace figures {
namespace {

glm::vec2 OffsetAt(const std::vector<glm::vec2>& offsets, int number) {
  if (number >= 0 && number < std::ssize(offsets)) return offsets[static_cast<size_t>(number)];
  engine::LogError(engine::Format("GetOffset over range {0}/{1}", number, offsets.size()));
  return glm::vec2(0);
}

}  // namespace

engine::Color AvatarSkinColorPresets::Get(uint32_t colorId) {
  static const auto colors = LoadPreset<std::vector<engine::Color>>("Avatar/AvatarSkinColorPresets");
  // Signed 64-bit arithmetic makes id 0 give -1, which the check rejects, instead of wrapping to a
  // huge unsigned value. Id 1 reads entry 0.
  const int64_t index = int64_t{colorId} - 1;
  if (index < 0 || index >= std::ssize(colors))
    throw engine::ArgumentOutOfRange(engine::Format("Invalid color:{0}. {1}/{2}.", colorId, index, colors.size()),
                                     "colorId");
  return colors[static_cast<size_t>(index)];
}

const AvatarFacialAnimationPatterns& AvatarFacialAnimationPatterns::Instance() {
  static const auto patterns = LoadPreset<AvatarFacialAnimationPatterns>("Avatar/AvatarFacialAnimationPatterns");
  return patterns;
}

const FacialOffsetPresets& FacialOffsetPresets::Instance() {
  static const auto presets = LoadPreset<FacialOffsetPresets>("Avatar/FacialOffsetPresets");
  return presets;
}

glm::vec2 FacialOffsetPresets::GetEyeOffset(FaceType type, int number) const {
  // Any type other than Avatar uses the NPC list.
  return OffsetAt(type == FaceType::Avatar ? avatarEyeOffset : npcEyeOffset, number);
}

glm::vec2 FacialOffsetPresets::GetMouthOffset(FaceType type, int number) const {
  return OffsetAt(type == FaceType::Avatar ? avatarMouthOffset : npcMouthOffset, number);
}

}  // namespace figures
