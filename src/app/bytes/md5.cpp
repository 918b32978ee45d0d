#include "app/bytes/md5.h"

#include <openssl/evp.h>

#include "engine/errors.h"

namespace app {
namespace {

void Check(int result) {
  if (result != 1) throw engine::Error("The MD5 of a file can't be made.");
}

}  // namespace

Md5::Md5() : context(EVP_MD_CTX_new(), [](void* c) { EVP_MD_CTX_free(static_cast<EVP_MD_CTX*>(c)); }) {
  Check(EVP_DigestInit_ex(static_cast<EVP_MD_CTX*>(context.get()), EVP_md5(), nullptr));
}

Md5& Md5::Add(std::string_view piece) {
  Check(EVP_DigestUpdate(static_cast<EVP_MD_CTX*>(context.get()), piece.data(), piece.size()));
  return *this;
}

std::string Md5::Digest() {
  unsigned char digest[16];
  Check(EVP_DigestFinal_ex(static_cast<EVP_MD_CTX*>(context.get()), digest, nullptr));
  std::string text;
  for (const unsigned char byte : digest) {
    constexpr std::string_view digits = "0123456789abcdef";
    text += digits[byte >> 4];
    text += digits[byte & 15];
  }
  return text;
}

}  // namespace app
