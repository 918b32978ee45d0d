// Whom encrypted connections believe. The system's certificate authorities, unless a file of others is named.

#pragma once

#include <filesystem>

namespace engine {

// A PEM file of authorities to trust instead of the system's, for servers with certificates of their own; empty goes
// back to the system's. Holds for connections opened from now on.
void TrustAuthorities(std::filesystem::path file);
std::filesystem::path TrustedAuthorities();

}  // namespace engine
