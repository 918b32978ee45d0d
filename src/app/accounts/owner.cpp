/*
 * Creates the installation's identifier, keeps it in the preferences and derives a digest from it.
 * GetDigest goes through GetGuid, so asking for the digest may also create and save the
 * identifier.
 */
#include "app/accounts/owner.h"

#include <openssl/evp.h>

#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace app {

engine::Guid Owner::GetGuid() {
  constexpr auto kKey = "installation";
  auto& preferences = engine::AppPreferences();
  if (const auto kept = engine::Guid::Parse(preferences.GetString(kKey))) return *kept;
  if (preferences.Has(kKey)) engine::LogError("The installation's identifier can't be read; it gets a new one.");

  const auto guid = engine::Guid::New();
  preferences.SetString(kKey, guid.ToString());
  try {
    preferences.Save();
  } catch (...) {
    // Otherwise the next call would find the unsaved identifier in the preferences and return it
    // as if it were kept.
    preferences.Delete(kKey);
    throw;
  }
  return guid;
}

std::string Owner::GetDigest() {
  std::string guid;
  try {
    guid = GetGuid().ToString();
  } catch (const engine::WriteError& problem) {
    engine::LogWarning(problem.what());
    return {};
  }
  uint8_t digest[EVP_MAX_MD_SIZE];
  EVP_Digest(guid.data(), guid.size(), digest, nullptr, EVP_sha256(), nullptr);
  std::string text;
  // Half of SHA-256's 32 bytes, written as 32 hexadecimal digits.
  for (int i = 0; i < 16; ++i) text += engine::ToString(int(digest[i]), "X2");
  return text;
}

}  // namespace app
