#include "world/transfer_keys.h"

#include <openssl/evp.h>

#include <chrono>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/values/guid.h"

namespace world {
namespace {

std::string KeyOf(const std::string& code, const std::string& password) {
  constexpr int kRounds = 100'000;
  constexpr size_t kBytes = 32;
  const auto* const salt = reinterpret_cast<const unsigned char*>(code.data());
  unsigned char key[kBytes];
  if (PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), salt, static_cast<int>(code.size()),
                        kRounds, EVP_sha256(), kBytes, key) != 1)
    throw engine::Error("The key of a transfer code can't be made.");
  std::string text;
  for (const int byte : key) text += engine::ToString(byte, "X2");
  return text;
}

TransferKeys::Entry EntryOf(std::string code, const std::string& password) {
  constexpr size_t kCodeLength = 8;
  if (code.empty()) code = engine::Guid::New().ToString().substr(0, kCodeLength);
  auto key = KeyOf(code, password);
  return {std::move(code), std::move(key)};
}

}  // namespace

bool TransferKeys::Prepare(const std::string& code, const std::string& password) {
  if (!prepared) prepared = {code, password, std::async(std::launch::async, EntryOf, code, password).share()};
  return prepared->code == code && prepared->password == password &&
         prepared->entry.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

TransferKeys::Entry TransferKeys::Derive(const std::string& code, const std::string& password) const {
  const bool isPrepared = prepared && prepared->code == code && prepared->password == password;
  return isPrepared ? prepared->entry.get() : EntryOf(code, password);
}

}  // namespace world
