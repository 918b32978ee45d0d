#include "world/war/sample_map.h"

#include <zip.h>

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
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

// One over the river, and one to the island in its middle.
constexpr WarBridge kBridges[] = {{{163, 108}, 0}, {{138.5f, 138.5f}, 45}};
constexpr float kBridgeLength = 8, kBridgeWidth = 3.6f;

using Cells = std::vector<uint8_t>;

void FillDisc(Cells& cells, glm::vec2 middle, float radius, gvg::eMapObjType ground) {
  const glm::ivec2 from = glm::max(glm::ivec2(middle - radius), 0);
  const glm::ivec2 to = glm::min(glm::ivec2(middle + radius), gvg::kFieldSize - 1);
  for (int y = from.y; y <= to.y; ++y) {
    for (int x = from.x; x <= to.x; ++x) {
      if (glm::distance(glm::vec2(x, y), middle) > radius) continue;
      const int cell = gvg::CellId(x, y);
      cells[cell] = cells[gvg::kCellCount - 1 - cell] = static_cast<uint8_t>(ground);
    }
  }
}

void FillStrip(Cells& cells, glm::vec2 from, glm::vec2 to, float width, gvg::eMapObjType ground) {
  const int discs = 1 + static_cast<int>(2 * glm::distance(from, to));
  for (int i = 0; i <= discs; ++i)
    FillDisc(cells, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(discs)), width / 2, ground);
}

}  // namespace

WarLine WithRoundCorners(WarLine line) {
  for (int round = 0; round < 3; ++round) {
    WarLine rounded{line.front()};
    for (size_t i = 1; i < line.size(); ++i) {
      rounded.push_back(glm::mix(line[i - 1], line[i], 0.25f));
      rounded.push_back(glm::mix(line[i - 1], line[i], 0.75f));
    }
    rounded.push_back(line.back());
    line = std::move(rounded);
  }
  return line;
}

std::span<const WarPatch> SampleWarPatches() { return kPatches; }
std::span<const WarBridge> SampleWarBridges() { return kBridges; }

// The first begins outside the map, where nobody sees its end.
const WarRivers& SampleWarRivers() {
  static const WarRivers rivers{
      .width = 5,
      .courses = {
          WithRoundCorners(
              {{-6, 274}, {52, 232}, {76, 214}, {100, 206}, {128, 204}, {137, 194}, {134, 176}, {139, 161}}),
          WithRoundCorners({{139, 161}, {134, 155}, {133, 145}, {139, 139}, {145, 133}, {155, 134}, {161, 139}})}};
  return rivers;
}

std::vector<uint8_t> SampleWarMap() {
  Cells cells(gvg::kCellCount, static_cast<uint8_t>(gvg::eMapObjType::Block));
  for (const auto& [x, y, radius, ground] : kPatches)
    FillDisc(cells, glm::vec2(x, y), static_cast<float>(radius), ground);
  const auto& [width, courses] = SampleWarRivers();
  for (const WarLine& course : courses) {
    for (size_t i = 1; i < course.size(); ++i)
      FillStrip(cells, course[i - 1], course[i], width, gvg::eMapObjType::Block);
  }
  for (const auto& [middle, turn] : kBridges) {
    const glm::vec2 way(glm::cos(glm::radians(turn)), glm::sin(glm::radians(turn)));
    const glm::vec2 end = way * (kBridgeLength - kBridgeWidth) / 2.f;
    FillStrip(cells, middle - end, middle + end, kBridgeWidth, gvg::eMapObjType::Field);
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
