// Selects the certificate authorities for encrypted connections: the system's, or those in a file.

#pragma once

#include <filesystem>

namespace engine {

// Uses the authorities in a PEM file instead of the system's, for servers with their own certificates. An empty path
// restores the system's. Applies to new connections.
void TrustAuthorities(std::filesystem::path file);
std::filesystem::path TrustedAuthorities();

}  // namespace engine
