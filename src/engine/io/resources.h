// Assets that are built into the client: "Boot/BuildInformation" is the file data/resources/Boot/BuildInformation.json,
// whatever its extension.

#pragma once

#include "engine/io/asset.h"

namespace engine {

// None if there is none.
AssetPointer LoadResource(std::string_view path);
// All in a folder and below, ordered by path.
std::vector<AssetPointer> LoadAllResources(std::string_view folder);

}  // namespace engine
