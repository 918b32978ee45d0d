// Loads assets that are built into the client. "Boot/BuildInformation" is the file
// data/resources/Boot/BuildInformation.json; any extension matches.

#pragma once

#include "engine/io/asset.h"

namespace engine {

// Null if there is no such resource.
AssetPointer LoadResource(std::string_view path);
// Looks for that extension only (".json"). This is faster, above all if the file is missing.
AssetPointer LoadResource(std::string_view path, std::string_view extension);
// Returns the asset from the newest open bundle that has it; null if none does.
AssetPointer LoadFromOpenBundles(std::string_view name);
// Returns all resources in a folder and its subfolders, sorted by path.
std::vector<AssetPointer> LoadAllResources(std::string_view folder);

}  // namespace engine
