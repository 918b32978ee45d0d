#include "master/cache_file.h"

#include <openssl/evp.h>

#include "app/bytes/encryption.h"
#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/text/format.h"
#include "schema/record.h"

namespace pmaster {
class All;
}

namespace master {
namespace {

// "VER" is followed by the format's version as a 32-bit little-endian number.
constexpr std::string_view header("VER\1\0\0\0", 7);

// A digest follows the tables in a field that no record type has, so that other readers skip it. Decryption alone
// doesn't detect all damage.
constexpr std::string_view digestField("\xC2\x3E\x20");
constexpr size_t digestSize = 32;

std::string DigestField(std::string_view tables) {
  unsigned char digest[digestSize];
  if (EVP_Digest(tables.data(), tables.size(), digest, nullptr, EVP_sha256(), nullptr) != 1)
    throw engine::Error("The digest of the master data can't be made.");
  return std::string(digestField).append(reinterpret_cast<const char*>(digest), digestSize);
}

}  // namespace

std::shared_ptr<const google::protobuf::Message> CacheFile::Read() const {
  const std::string content = engine::ReadFile(path).value_or("");
  if (content.size() < header.size())
    throw engine::FormatError(
        engine::Format("MasterCacheRead headerData: Req:{0} ReadSize:{1}", header.size(), content.size()));
  if (!content.starts_with(header)) throw engine::FormatError("MasterCacheRead Old Version");

  const auto body = app::Decrypt(std::string_view(content).substr(header.size()), cipher.iv, cipher.key);
  const size_t size = body.size() - std::min(body.size(), digestField.size() + digestSize);
  const auto tables = std::string_view(body).substr(0, size);
  if (body.substr(size) != DigestField(tables)) throw engine::FormatError("MasterCacheRead data: damaged");
  return schema::Decode(schema::TypeOf<pmaster::All>(), tables);
}

void CacheFile::Write(const google::protobuf::Message& tables) const {
  const auto encoded = schema::Encode(tables);
  engine::ReplaceFile(path, std::string(header) + app::Encrypt(encoded + DigestField(encoded), cipher.iv, cipher.key));
}

}  // namespace master
