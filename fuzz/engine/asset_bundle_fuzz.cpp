// Feeds packed and hand-written asset bundles to their reader.

#include <openssl/evp.h>

#include "engine/io/asset_bundle.h"
#include "support/fuzzer.h"

// Opens packed or JSON bundles and loads each path that an opened one lists. For packed input Feed
// first renews the digest, so that changed contents still match it and get past a comparison.
std::vector<std::string> fuzz::Seeds() {
  engine::Asset notes;
  notes.path = "ui/notes.txt";
  notes.content = "Hello";
  return {engine::PackAssetBundle("bundle", {notes, notes}),
          R"({ "ui/frame.texture": { "size": [8, 4] }, "icons.sprite": [{ "name": "coin" }], "notes.txt": "Hello" })"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  std::string bytes(input);
  constexpr size_t kMark = 8, kDigest = 32;  // a packed bundle starts with them
  // With more than 40 bytes the digest lies within the string and the rest isn't empty.
  if (bytes.starts_with("assets 1") && bytes.size() > kMark + kDigest) {
    const std::string_view rest = std::string_view(bytes).substr(kMark + kDigest);
    // Hashes the bytes from 40 on and writes the result over the bytes 8 to 39, so source and
    // target don't overlap.
    EVP_Digest(rest.data(), rest.size(), reinterpret_cast<unsigned char*>(&bytes[kMark]), nullptr, EVP_sha256(),
               nullptr);
  }
  const auto bundle = engine::AssetBundle::Open(std::move(bytes));
  if (!bundle) return;
  for (const auto& path : bundle->AssetPaths()) bundle->LoadWithParts(path);
  bundle->Unload();
}
