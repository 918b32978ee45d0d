// The first tutorial runs before anything was downloaded: what it shows ships with the client.

#pragma once

#include <string>

namespace assets {

// Whether the bundle is to be taken from the package now.
bool IsTutorialInBuild(const std::string& dataPath);

}  // namespace assets
