/*
 * Finds the sprite for an ailment or parameter by using its protobuf enum name as the key in a
 * layout of glyph names.
 */
#include "features/common/icons/condition_icons.h"

#include "engine/scene/layout.h"
#include "engine/ui/theme.h"
#include "PROTOENUM"

namespace common {
namespace {

engine::SpritePtr ListedGlyph(const engine::Layout& names, const std::string& key) {
  const engine::Layout name = names[key];
  // A key that isn't listed gives null, which callers must expect.
  return name ? engine::Glyph(name.Text()) : nullptr;
}

}  // namespace

engine::SpritePtr AilmentIcon(proto::StatusAilment_Enum ailment) {
  // Loaded on the first call and kept for later ones.
  static const auto names = engine::Layout::Load("Icon/AilmentIconNames");
  return ListedGlyph(names, proto::StatusAilment::Enum_Name(ailment));
}

engine::SpritePtr BuffDebuffIcon(proto::TargetParam_Enum param) {
  static const auto names = engine::Layout::Load("Icon/BuffDebuffIconNames");
  return ListedGlyph(names, proto::TargetParam::Enum_Name(param));
}

}  // namespace common
