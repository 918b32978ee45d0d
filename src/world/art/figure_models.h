// Finds the sample models of avatars and monsters, from which bundles and pictures are made. docs/figures.md says which
// id gives which look.

#pragma once

#include "figures/avatars/avatar_parts.h"
#include "world/art/art_catalogue.h"

namespace pmaster {
class EquipmentCharacter;
}

namespace world {

// The prefab that all avatars share, without any part, and the bones of its mesh.
const Json& AvatarSkeleton();
const Json& AvatarBones();

// Returns the parts of a character that have a model. Their ids have seven digits, of which the third and fourth are
// the kind of part.
std::map<uint32_t, figures::AvatarPartNames> AvatarPartsOf(const pmaster::EquipmentCharacter& character);
SampleModel AvatarPartModel(ArtCatalogue& art, uint32_t modelId);
SampleModel MonsterModel(ArtCatalogue& art, uint32_t modelId);

// Smaller ids aren't models.
constexpr uint32_t kSmallestModelId = 1'000'000;

// Converts the bones' positions from relative to their parent to positions in the mesh. Parents are listed first.
Json RestBones(const Json& bones);

}  // namespace world
