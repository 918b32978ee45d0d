/*
 * Keeps the path of the authorities file behind a mutex, as the transfer thread reads it for each
 * new exchange.
 */
#include "engine/net/trust.h"

#include <mutex>

namespace engine {
namespace {

std::mutex guard;
std::filesystem::path authorities;

}  // namespace

void TrustAuthorities(std::filesystem::path file) {
  const std::lock_guard lock(guard);
  authorities = std::move(file);
}

std::filesystem::path TrustedAuthorities() {
  const std::lock_guard lock(guard);
  return authorities;
}

}  // namespace engine
