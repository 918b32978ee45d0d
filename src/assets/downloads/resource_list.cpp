/*
 * Converts resource lists between a protobuf record, a map in memory and two files on the device.
 * ResourceListFile puts a plain header before the encrypted record, and its Read compares that
 * header with what it decoded. The list of downloaded files is a bare record without header or
 * cipher. Both readers go through ReadResources, so an entry with a malformed hash doesn't get
 * into their maps.
 */
#include "assets/downloads/resource_list.h"

#include <algorithm>

#include "app/bytes/encryption.h"
#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "pcommon/common.pb.h"
#include "schema/record.h"

namespace assets {
namespace {

using engine::Format;

// The prefix, the format's version and the number of entries, each with four bytes, little-endian.
constexpr std::string_view prefix("RCAC\1\0\0\0", 8);
constexpr size_t headerSize = prefix.size() + 4;

// Accepts exactly 32 lowercase hex digits. This keeps slashes and dots out of names that are later
// appended to the root directory.
bool IsHash(std::string_view text) {
  return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

std::string Encode(const ResourceList& list) {
  pcommon::Resources record;
  for (const auto& [id, info] : list) {
    auto& entry = (*record.mutable_resource())[id];
    entry.set_hash(info.hash);
    entry.set_size(info.size);
  }
  return schema::Encode(record);
}

// Takes the lowest byte first: 300 is 0x12C and becomes 2C 01 00 00.
std::string CountField(size_t count) {
  std::string bytes;
  for (int i = 0; i < 4; ++i) bytes += static_cast<char>(count >> (8 * i));
  return bytes;
}

}  // namespace

ResourceList ReadResources(const pcommon::Resources& record) {
  ResourceList list;
  for (const auto& [id, info] : record.resource()) {
    if (IsHash(info.hash()))
      list[id] = {info.hash(), info.size()};
    else
      engine::LogError(Format("The resource {0} is left out: its hash is no MD5. ({1})", id, info.hash()));
  }
  return list;
}

ResourceList ResourceListFile::Read() const {
  const std::string content = engine::ReadFile(path).value_or("");
  // A missing file was read as an empty string, so it fails here too, with a ReadSize of 0.
  if (content.size() < headerSize)
    throw engine::FormatError(Format("ResourceListCache headerData: Req:{0} ReadSize:{1}", headerSize, content.size()));
  if (!content.starts_with(prefix)) throw engine::FormatError("ResourceListCache Old Version");
  const auto record = schema::Decode<pcommon::Resources>(
      app::Decrypt(std::string_view(content).substr(headerSize), cipher.iv, cipher.key));
  ResourceList list = ReadResources(*record);
  // Write stored the number of entries it encoded. If 500 were saved and ReadResources accepts
  // only 499, the file is rejected.
  if (content.substr(prefix.size(), 4) != CountField(list.size()))
    throw engine::FormatError(Format("CacheResourceList NotEnough DataNum! SaveListNum:{0}", list.size()));
  return list;
}

void ResourceListFile::Write(const ResourceList& list) const {
  engine::ReplaceFile(
      path, std::string(prefix) + CountField(list.size()) + app::Encrypt(Encode(list), cipher.iv, cipher.key));
}

// The handler covers the whole function: a list that can't be decoded counts as nothing
// downloaded, and Storage can find the files again by their sizes.
ResourceList ReadDownloadedList(const std::filesystem::path& file) try {
  const auto content = engine::ReadFile(file);
  if (!content) return {};
  if (content->empty()) engine::LogError("Storage: Could not read settings file " + file.string());
  return ReadResources(*schema::Decode<pcommon::Resources>(*content));
} catch (const std::exception& problem) {
  engine::LogWarning(Format("The list of downloaded files can't be read: {0}", problem.what()));
  return {};
}

void WriteDownloadedList(const std::filesystem::path& file, const ResourceList& list) {
  if (list.empty()) {
    std::filesystem::remove(file);  // an empty file would be reported as damaged
    return;
  }
  engine::ReplaceFile(file, Encode(list));
}

}  // namespace assets
