// The first tutorial runs before any download, so its bundles ship with the client.

#pragma once

#include <string>

namespace assets {

// Tells whether a bundle must currently be read from the client's package.
bool IsTutorialInBuild(const std::string& dataPath);

}  // namespace assets
