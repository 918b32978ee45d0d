/*
 * Turns the server's reply into map cells and keeps them by map id for the whole process. The data
 * goes from Base64 to a zip archive, whose entries are joined into one string with one byte per
 * cell. A map is stored only after each step has succeeded, so a bad reply throws and leaves an
 * earlier map of that id in place.
 */
#include "features/gvg/war/rules/map/map_reader.h"

#include <zip.h>

#include "engine/errors.h"
#include "engine/text/base64.h"
#include "features/gvg/war/rules/map/grid_map.h"
#include "proto/gvg.pb.h"

namespace gvg {
namespace {

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using ArchiveEntry = std::unique_ptr<zip_file_t, decltype(&zip_fclose)>;

Archive OpenArchive(std::string_view bytes) {
  zip_error_t error;
  zip_error_init(&error);
  // The 0 tells libzip not to take ownership of the buffer. The archive reads from it directly, so
  // the bytes have to outlive the archive.
  auto* const source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error);
  Archive archive(source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr, zip_discard);
  // Copied before zip_error_fini, which may free the text.
  const std::string reason = zip_error_strerror(&error);
  zip_error_fini(&error);
  if (archive) return archive;

  zip_source_free(source);  // closing the archive frees it otherwise
  throw engine::FormatError("The archive can't be opened: " + reason);
}

void AppendEntry(zip_t& archive, zip_uint64_t index, size_t limit, std::string& content) {
  const ArchiveEntry entry(zip_fopen_index(&archive, index, 0), zip_fclose);
  if (!entry) throw engine::FormatError(std::string("The archive is damaged: ") + zip_strerror(&archive));

  char chunk[2048];
  // The result is 0 at the end and negative on failure. A negative value also enters the loop,
  // where it throws.
  while (const auto read = zip_fread(entry.get(), chunk, sizeof chunk)) {
    if (read < 0) throw engine::FormatError(std::string("The archive is damaged: ") + zip_file_strerror(entry.get()));
    content.append(chunk, read);
    // The content is shared by all entries, so the limit applies to their sum. Checking after each
    // chunk stops a huge entry at most 2048 bytes past the limit.
    if (content.size() > limit) throw engine::FormatError("The archive holds more than is allowed.");
  }
}

}  // namespace

std::string ZipFromBytes(std::string_view bytes, size_t limit) {
  const auto archive = OpenArchive(bytes);
  std::string content;
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i) AppendEntry(*archive, i, limit, content);
  return content;
}

void MapReader::Store(const proto::GvgBattleMapData& reply) {
  const auto archive = engine::DecodeBase64(reply.data());
  if (!archive) throw engine::FormatError("The war map isn't Base64.");
  // The limit is the exact size of a map. Longer content fails here, shorter content in the
  // constructor of GridMap below.
  const auto cells = ZipFromBytes(*archive, kCellCount);
  const GridMap map({cells.begin(), cells.end()});
  // A map that is sent again replaces the stored one.
  Maps()[reply.map_id()] = map.Cells();
}

std::optional<std::vector<uint8_t>> MapReader::GetMapData(uint32_t mapId) {
  const auto found = Maps().find(mapId);
  if (found == Maps().end()) return std::nullopt;
  // Returns a copy, so callers can change their cells without touching the stored map.
  return found->second;
}

std::map<uint32_t, std::vector<uint8_t>>& MapReader::Maps() {
  static std::map<uint32_t, std::vector<uint8_t>> maps;
  return maps;
}

}  // namespace gvg
