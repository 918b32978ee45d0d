// Assets that are built into the client: "Boot/BuildInformation" is the file data/resources/Boot/BuildInformation.json,
// whatever its extension.

#pragma once

#include "engine/io/asset.h"

namespace engine {

// None if there is none.
AssetPointer LoadResource(std::string_view path);
// Only with that extension (".json"): the quick way, above all to learn that there is none.
AssetPointer LoadResource(std::string_view path, std::string_view extension);
// From the newest open bundle that has it; none if there is none.
AssetPointer LoadFromOpenBundles(std::string_view name);
// All in a folder and below, ordered by path.
std::vector<AssetPointer> LoadAllResources(std::string_view folder);

}  // namespace engine
