/*
 * Reads and writes asset bundles, and keeps a list of the open ones for all threads. A
 * hand-written bundle or a single asset file is first packed, so Read() has to understand only one
 * format. The assets are views into one block of bytes, which they own together: it is freed when
 * the last pointer to any of them is gone, whether or not the bundle is still open. Only the list
 * is guarded by the mutex, not the assets of a bundle.
 */
#include "engine/io/asset_bundle.h"

#include <openssl/evp.h>

#include <algorithm>
#include <deque>
#include <mutex>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/ignore_case.h"
#include "engine/io/json.h"
#include "engine/log.h"

namespace engine {
namespace {

// The file format: this mark, a digest of everything behind it, the length of the table of contents in 8 digits, the
// table (JSON), and the assets' bytes in the order of the table.
constexpr std::string_view kMark = "assets 1";
constexpr std::size_t kDigestSize = 32;
constexpr std::size_t kLengthDigits = 8;

// The assets' contents point into `bytes`, and bundles point to elements of `assets`, so neither
// may change once the bundle is open.
struct Contents {
  std::string bytes;
  std::vector<Asset> assets;
};

struct OpenBundles {
  std::mutex guard;
  std::vector<AssetBundlePointer> all;
};
OpenBundles& Registry() {
  // Never destroyed, as workers may close bundles while the process ends.
  static auto& bundles = *new OpenBundles();
  return bundles;
}

// SHA-256 fills the 32 bytes exactly.
std::string Digest(std::string_view bytes) {
  std::string digest(kDigestSize, '\0');
  EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_sha256(),
             nullptr);
  return digest;
}

// Removes and returns the first `size` bytes of `rest`; throws if there are fewer.
std::string_view Take(std::string_view& rest, std::size_t size) {
  if (size > rest.size()) throw Error("It is cut off.");
  const auto front = rest.substr(0, size);
  rest.remove_prefix(size);
  return front;
}

std::string Read(Contents& contents) {
  std::string_view rest = contents.bytes;
  if (Take(rest, kMark.size()) != kMark) throw Error("It is no asset bundle.");
  // Take() has already removed the digest from `rest`, so the comparison covers the length, the
  // table and the contents. It comes before any of them is parsed.
  if (const auto digest = Take(rest, kDigestSize); digest != Digest(rest)) throw Error("It is damaged.");
  const auto length = std::stoul(std::string(Take(rest, kLengthDigits)));
  const auto table = ParseForeignJson(Take(rest, length));
  // The table has no offsets: each Take() continues where the last one ended, so the entries must
  // be in the order of the contents. A negative size becomes a huge unsigned one, which Take()
  // rejects.
  for (const auto& entry : table.at("assets"))
    contents.assets.push_back(
        {entry.at("path"), entry.at("type"), Take(rest, size_t(entry.at("size").get<int64_t>())), entry.at("name")});
  return table.at("name");
}

// Converts a hand-written bundle to the packed format.
std::string Pack(const nlohmann::json& written) {
  std::vector<Asset> assets;
  // A deque, as its elements stay in place when it grows. In a vector, short strings would move
  // and leave the views in `assets` dangling.
  std::deque<std::string> contents;
  const auto add = [&](const std::string& path, const nlohmann::json& content) {
    // Text is stored without its quotes, so "Hello" takes 5 bytes; other values are stored as
    // JSON.
    contents.push_back(content.is_string() ? content.get<std::string>() : content.dump());
    assets.push_back({path, "", contents.back(), content.is_object() ? content.value("name", "") : ""});
  };
  for (const auto& [path, content] : written.items()) {
    if (content.is_array()) {
      for (const auto& part : content) add(path, part);
    } else {
      add(path, content);
    }
  }
  return PackAssetBundle("", assets);
}

bool AreSame(std::string_view a, std::string_view b) { return std::ranges::equal(a, b, {}, LowerAscii, LowerAscii); }

bool AnswersTo(const Asset& asset, std::string_view name) {
  const std::string_view path = asset.path;
  if (AreSame(path, name)) return true;
  if (name.find('/') != name.npos) return false;  // skips the slower comparison in most cases
  const auto file = path.substr(path.rfind('/') + 1);
  // "ui/common/frame.png" answers to "frame.png" and "frame". Without a slash or a dot, the whole
  // text is compared, as rfind() then returns npos.
  return AreSame(file, name) || AreSame(file.substr(0, file.rfind('.')), name);
}

}  // namespace

AssetBundlePointer AssetBundle::Open(const std::filesystem::path& file) {
  try {
    auto bytes = ReadFile(file);
    if (bytes && (file.extension() == ".txt" || file.extension() == ".svg"))  // a single asset file counts as a bundle
      return Open(PackAssetBundle(file.stem().string(), {{file.filename().string(), "", *bytes, ""}}));
    return bytes ? Open(std::move(*bytes)) : nullptr;
  } catch (const Error& error) {
    LogWarning(error.what());
    return nullptr;
  }
}

AssetBundlePointer AssetBundle::Open(std::string bytes) {
  const auto contents = std::make_shared<Contents>();
  const auto bundle = std::make_shared<AssetBundle>();
  try {
    // The bytes must be in their final place before Read() creates views into them.
    contents->bytes = bytes.starts_with('{') ? Pack(ParseForeignJson(bytes)) : std::move(bytes);
    bundle->name = Read(*contents);
  } catch (const std::exception& error) {
    LogWarning("An asset bundle cannot be opened. " + std::string(error.what()));
    return nullptr;
  }
  // Each pointer refers to one asset but shares ownership of all contents, so a single loaded
  // asset keeps the bytes of the whole bundle in memory.
  for (const auto& asset : contents->assets) bundle->assets.emplace_back(contents, &asset);
  const std::lock_guard lock(Registry().guard);
  return Registry().all.emplace_back(bundle);
}

std::vector<AssetBundlePointer> AssetBundle::AllOpen() {
  // The caller gets a copy, and can go through it while other threads open or close bundles.
  const std::lock_guard lock(Registry().guard);
  return Registry().all;
}

std::vector<std::string> AssetBundle::AssetPaths() const {
  std::vector<std::string> paths;
  for (const auto& asset : assets)
    if (paths.empty() || paths.back() != asset->path) paths.push_back(asset->path);
  return paths;
}

AssetPointer AssetBundle::Load(std::string_view name, std::string_view type) const {
  const auto found = std::ranges::find_if(
      assets, [&](const auto& asset) { return (type.empty() || asset->type == type) && AnswersTo(*asset, name); });
  return found == assets.end() ? nullptr : *found;
}

std::vector<AssetPointer> AssetBundle::LoadWithParts(std::string_view name) const {
  std::vector<AssetPointer> parts;
  if (const auto main = Load(name))
    std::ranges::copy_if(assets, std::back_inserter(parts),
                         [&](const auto& asset) { return asset->path == main->path; });
  return parts;
}

void AssetBundle::Unload() {
  assets.clear();
  const std::lock_guard lock(Registry().guard);
  // This may drop the last reference to the bundle, so no member may be used afterwards.
  std::erase_if(Registry().all, [this](const auto& bundle) { return bundle.get() == this; });
}

std::string PackAssetBundle(std::string_view name, const std::vector<Asset>& assets) {
  nlohmann::json table = {{"name", name}, {"assets", nlohmann::json::array()}};
  std::string contents;
  for (const auto& asset : assets) {
    const std::filesystem::path path = asset.path;
    const auto extension = path.extension().string();
    table["assets"].push_back({{"path", asset.path},
                               {"type", !asset.type.empty() || extension.empty() ? asset.type : extension.substr(1)},
                               {"name", asset.name.empty() ? path.stem().string() : asset.name},
                               {"size", asset.content.size()}});
    // Must follow the order of the table, as Read() finds contents by adding up sizes.
    contents += asset.content;
  }
  const auto text = table.dump();
  auto length = std::to_string(text.size());
  // Zeros fill it up to the fixed width that Read() takes: 345 becomes "00000345".
  length.insert(0, kLengthDigits - length.size(), '0');
  const auto body = length + text + contents;
  return std::string(kMark) + Digest(body) + body;
}

}  // namespace engine
