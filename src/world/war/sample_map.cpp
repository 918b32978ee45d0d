#include "world/war/sample_map.h"

#include <zip.h>

#include <memory>

#include "engine/errors.h"
#include "features/gvg/war/rules/map/grid_map.h"

namespace world {
namespace {

constexpr WarPatch kPatches[] = {
    {150, 150, 110, gvg::eMapObjType::Field},
    // Woods with a lumber mill, hills with a quarry, and dry land with ironworks.
    {100, 150, 18, gvg::eMapObjType::Forest},
    {84, 142, 11, gvg::eMapObjType::Forest},
    {112, 163, 9, gvg::eMapObjType::Forest},
    {150, 95, 16, gvg::eMapObjType::Mountain},
    {164, 84, 11, gvg::eMapObjType::Mountain},
    {134, 88, 9, gvg::eMapObjType::Mountain},
    {190, 108, 14, gvg::eMapObjType::Desert},
    {204, 118, 9, gvg::eMapObjType::Desert},
    {120, 70, 12, gvg::eMapObjType::Forest},
    {70, 120, 9, gvg::eMapObjType::Forest},
    {80, 170, 4, gvg::eMapObjType::Block},
    {172, 84, 5, gvg::eMapObjType::Block},
};

}  // namespace

std::span<const WarPatch> SampleWarPatches() { return kPatches; }

std::vector<uint8_t> SampleWarMap() {
  std::vector<uint8_t> cells(gvg::kCellCount, static_cast<uint8_t>(gvg::eMapObjType::Block));
  for (const auto& patch : kPatches) {
    for (int cell = 0; cell < gvg::kCellCount; ++cell) {
      const int dx = cell % gvg::kFieldSize - patch.x, dy = cell / gvg::kFieldSize - patch.y;
      if (dx * dx + dy * dy > patch.radius * patch.radius) continue;
      cells[cell] = cells[gvg::kCellCount - 1 - cell] = static_cast<uint8_t>(patch.ground);
    }
  }
  return cells;
}

std::string Zip(const std::vector<std::string>& entries) {
  const std::unique_ptr<zip_source_t, decltype(&zip_source_free)> buffer(
      zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
  zip_source_keep(buffer.get());  // closing the archive releases one reference
  auto* const archive = zip_open_from_source(buffer.get(), ZIP_TRUNCATE, nullptr);
  for (size_t i = 0; i < entries.size(); ++i) {
    zip_file_add(archive, std::to_string(i).c_str(),
                 zip_source_buffer(archive, entries[i].data(), entries[i].size(), 0), 0);
  }
  zip_stat_t written;
  if (zip_close(archive) != 0 || zip_source_stat(buffer.get(), &written) != 0 || zip_source_open(buffer.get()) != 0) {
    throw engine::Error("The archive can't be written.");
  }
  std::string bytes(written.size, '\0');
  zip_source_read(buffer.get(), bytes.data(), bytes.size());
  zip_source_close(buffer.get());
  return bytes;
}

}  // namespace world
