// The sample figures before they become bundles or pictures: docs/figures.md says which id gives which look.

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

// The parts of a character that have a model, by their seven-digit ids, whose third and fourth tell the kind.
std::map<uint32_t, figures::AvatarPartNames> AvatarPartsOf(const pmaster::EquipmentCharacter& character);
SampleModel AvatarPartModel(ArtCatalogue& art, uint32_t modelId);
SampleModel MonsterModel(ArtCatalogue& art, uint32_t modelId);

// Smaller numbers aren't those of models.
constexpr uint32_t kSmallestModelId = 1'000'000;

// From positions in the parent to positions in the mesh. Parents come before their children.
Json RestBones(const Json& bones);

}  // namespace world
