// The white pictures of ailments and of raised or lowered parameters; none for those that are not shown. Their glyphs
// are listed in data/resources/Icon.

#pragma once

#include "engine/graphics/sprite.h"

namespace proto {
enum StatusAilment_Enum : int;
enum TargetParam_Enum : int;
}  // namespace proto

namespace common {

engine::SpritePtr AilmentIcon(proto::StatusAilment_Enum ailment);
engine::SpritePtr BuffDebuffIcon(proto::TargetParam_Enum param);

}  // namespace common
