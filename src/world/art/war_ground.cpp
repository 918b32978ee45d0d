#include "world/art/war_ground.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/scene/transform.h"
#include "engine/text/format.h"
#include "features/gvg/war/rules/constants.h"
#include "pmaster/all.pb.h"
#include "world/war/sample_map.h"

namespace world {
namespace {

constexpr int kSide = gvg::kFieldSize;

// Returns the middle of a cell, relative to the middle of the field.
glm::vec2 FromMiddle(float x, float y) { return glm::vec2(x, y) + 0.5f - kSide / 2.f; }
glm::vec3 OnGround(glm::vec2 place, float height = 0) { return {place.x, height, place.y}; }

std::string LaneSvg(const WarLine& line, float width, const std::string& paint) {
  std::string points;
  for (const float side : {1.f, -1.f}) {
    char command = 'M';
    for (const glm::vec2 point : line) {
      points += engine::Format("{0}{1:0.#} {2:0.#}", std::string(1, command), kSide / 2.f + side * point.x,
                               kSide / 2.f - side * point.y);
      command = 'L';
    }
  }
  return engine::Format("<path d='{0}' fill='none' stroke='#{1}' stroke-width='{2}' stroke-linecap='round'/>", points,
                        paint, width);
}

}  // namespace

WarGround::WarGround(ArtCatalogue& art, const pmaster::All& tables)
    : file(art.File("war")),
      ground(file["ground"]),
      stageProps(art.File("stages")["props"]),
      map(SampleWarMap()),
      isFree(gvg::kCellCount, true) {
  for (const auto& row : tables.gvg_init_building_info())
    KeepFree(FromMiddle(static_cast<float>(row.pos_x()), static_cast<float>(row.pos_y())), ground["clearing"]);
  AddRegions();
  for (const Json& landmark : ground["landmarks"])
    AddLandmark(landmark[0], FromMiddle(landmark[1][0], landmark[1][1]), landmark[2]);
  for (const auto& [middle, turn] : SampleWarBridges()) AddLandmark("bridge", FromMiddle(middle.x, middle.y), -turn);
  const auto& rivers = SampleWarRivers();
  for (const WarLine& course : rivers.courses) AddLane(ground["river"], course, rivers.width);
  for (const Json& road : ground["roads"]) {
    WarLine corners;
    for (const Json& corner : road["points"]) corners.emplace_back(corner[0], corner[1]);
    AddLane(road, WithRoundCorners(corners), road["width"]);
  }
  Scatter();
}

void WarGround::KeepFree(glm::vec2 middle, float radius) {
  for (const glm::vec2 centre : {middle, -middle}) {
    const glm::ivec2 from(centre - radius + kSide / 2.f), to(centre + radius + kSide / 2.f);
    for (int y = std::max(from.y, 0); y <= std::min(to.y, kSide - 1); ++y) {
      for (int x = std::max(from.x, 0); x <= std::min(to.x, kSide - 1); ++x) isFree[y * kSide + x] = false;
    }
  }
}

bool WarGround::IsFree(glm::vec2 place) const {
  const glm::ivec2 cell(place + kSide / 2.f);
  const bool isOnMap = cell.x >= 0 && cell.y >= 0 && cell.x < kSide && cell.y < kSide;
  return isOnMap && isFree[cell.y * kSide + cell.x];
}

void WarGround::Add(ArtPiece piece) {
  pieces.push_back(piece);
  piece.position *= glm::vec3(-1, 1, -1);
  piece.angles.y += 180;
  pieces.push_back(piece);
}

void WarGround::AddDisc(const glm::vec3& middle, float radius, const std::string& paint) {
  Add({.shape = "Cylinder", .paint = paint, .size = {2 * radius, 0, 2 * radius}, .position = middle, .taper = 1});
}

void WarGround::Place(const std::string& prop, const Pieces& parts, const Placing& placing) {
  const auto& [at, turn, scale, shade] = placing;
  const glm::quat rotation = engine::RotationFromAngles({0, turn, 0});
  for (ArtPiece piece : parts) {
    piece.position = at + rotation * piece.position * scale;
    piece.size *= scale;
    piece.angles.y += turn;
    piece.shade = shade;
    Add(piece);
  }
  if (!ground["marks"].contains(prop)) return;
  const float length = ground["marks"][prop]["length"];
  for (const float side : {1.f, -1.f})
    marks[prop] += engine::Format("M{0:0.#} {1:0.#}h{2:0.#}", kSide / 2.f + side * at.x - length / 2,
                                  kSide / 2.f - side * at.z, length);
}

void WarGround::AddLandmark(const std::string& prop, glm::vec2 place, float turn) {
  Place(prop, PropPieces(prop, Json::object()), {OnGround(place), turn});
  KeepFree(place, 3);
}

// Adds the regions of the ground, each above those before it and with uneven edges.
void WarGround::AddRegions() {
  float height = -0.155f;
  AddDisc({0, height, 0}, kSide * 0.75f, Paint("beyond"));
  for (const WarPatch& patch : SampleWarPatches()) {
    const std::string paint = Paint(ground["regions"][std::to_string(static_cast<int>(patch.ground))]["paint"]);
    const auto radius = static_cast<float>(patch.radius);
    const glm::vec3 middle =
        OnGround(FromMiddle(static_cast<float>(patch.x), static_cast<float>(patch.y)), height += 0.006f);
    AddDisc(middle, radius, paint);
    for (int i = 0; i < patch.radius; ++i) {
      const float turn = random.Range(0.f, 6.28f);
      AddDisc(middle + radius * glm::vec3(std::cos(turn), 0, std::sin(turn)),
              random.Range(0.1f, 0.3f) * std::min(radius, 24.f), paint);
    }
  }
}

// Adds a road or a river, with plants on alternating sides.
void WarGround::AddLane(const Json& lane, WarLine line, float width) {
  const float bank = width + 1.4f, height = lane["height"];
  for (glm::vec2& point : line) point = FromMiddle(point.x, point.y);
  for (size_t i = 1; i < line.size(); ++i) {
    const glm::vec2 way = line[i] - line[i - 1], middle = (line[i] + line[i - 1]) / 2.f;
    const float turn = glm::degrees(std::atan2(-way.y, way.x)), length = glm::length(way) + 0.12f * width;
    const auto strip = [&](const Json& paint, float breadth, float depth) {
      Add({.shape = "Quad",
           .paint = Paint(paint),
           .size = {length, breadth, 1},
           .position = OnGround(middle, height - depth),
           .angles = {90, turn, 0},
           .taper = 1});
    };
    strip(lane["bank"], bank, 0.004f);
    strip(lane["paint"], width, 0);
    for (const Json& row : lane["growth"]) {
      const glm::vec2 aside = glm::normalize(glm::vec2(-way.y, way.x)) * (i % 2 == 0 ? 1.f : -1.f);
      const glm::vec2 place = middle + aside * row[2].get<float>() * width / 2.f;
      if (random.Next(row[1].get<int>()) > 0 || !IsFree(place)) continue;
      Place(row[0], PropPieces(row[0], Json::object()),
            {OnGround(place), random.Range(0.f, 360.f), random.Range(0.8f, 1.3f)});
    }
  }
  for (const glm::vec2 point : line) KeepFree(point, width / 2 + 0.5f);
  laneMarks += LaneSvg(line, width, Paint(lane["paint"]));
}

// Scatters props over one half of the field. Their twins cover the other half.
void WarGround::Scatter() {
  const float edge = ground["edge"];
  for (const auto& [type, region] : ground["regions"].items()) {
    for (const Json& row : region["scatter"]) {
      const std::string prop = row[0];
      const Pieces parts = PropPieces(prop, region);
      const float chance = 1 / row[1].get<float>();
      for (int cell = 0; cell < gvg::kCellCount / 2; ++cell) {
        if (map[cell] != std::stoi(type) || !isFree[cell] || random.Range(0.f, 1.f) > chance) continue;
        const glm::ivec2 at(cell % kSide, cell / kSide);
        const glm::vec2 place =
            FromMiddle(static_cast<float>(at.x), static_cast<float>(at.y)) + random.Range(-0.5f, 0.5f);
        if (glm::length(place) > edge) continue;
        // Flat props overlap, so each has a height of its own.
        Place(prop, parts,
              {OnGround(place, random.Range(0.f, 0.008f)), random.Range(0.f, 360.f),
               random.Range(row[2].get<float>(), row[3].get<float>()), random.Range(0.92f, 1.08f)});
      }
    }
  }
}

// Returns the pieces of a prop of the field, or else of the battle stages.
WarGround::Pieces WarGround::PropPieces(const std::string& name, const Json& region) const {
  if (file["props"].contains(name)) return ReadPieces(file["props"][name], file["props"], file["paints"]);
  Json paints = ground["paints"];
  paints.update(region.value("paints", Json::object()));
  return ReadStageProp(stageProps.at(name), paints);
}

std::vector<Json> WarGround::Meshes() const {
  constexpr float kStretch = 30;
  std::map<std::tuple<int, int, bool>, Pieces> stretches;
  for (const ArtPiece& piece : pieces) {
    const glm::ivec2 stretch = glm::floor(glm::vec2(piece.position.x, piece.position.z) / kStretch);
    const bool isStanding = piece.size.y > 0 && piece.shape != "Quad";
    stretches[{stretch.x, stretch.y, isStanding}].push_back(piece);
  }
  std::vector<Json> meshes;
  for (auto& [stretch, parts] : stretches) {
    // The upper layers are drawn first, so that the GPU skips what they hide.
    std::ranges::stable_sort(parts, std::greater(), [](const ArtPiece& piece) { return piece.position.y; });
    for (Json& mesh : MeshesOf(parts)) {
      mesh["castsShadows"] = std::get<bool>(stretch);  // otherwise the layers of the ground would shade each other
      meshes.push_back(std::move(mesh));
    }
  }
  return meshes;
}

std::string WarGround::MapSvg() const {
  std::string shapes = engine::Format("<rect width='{0}' height='{0}' fill='#{1}'/>", kSide, Paint("beyond"));
  for (const WarPatch& patch : SampleWarPatches()) {
    const Json& region = ground["regions"][std::to_string(static_cast<int>(patch.ground))];
    for (const bool isTwin : {false, true})
      shapes += engine::Format("<circle cx='{0}' cy='{1}' r='{2}' fill='#{3}'/>", isTwin ? kSide - patch.x : patch.x,
                               isTwin ? patch.y : kSide - patch.y, patch.radius, Paint(region["paint"]));
  }
  shapes += laneMarks;
  for (const auto& [prop, path] : marks) {
    const Json& mark = ground["marks"][prop];
    shapes += engine::Format("<path d='{0}' stroke='#{1}' stroke-width='{2}' stroke-linecap='round'/>", path,
                             Paint(mark["paint"]), mark["width"].get<float>());
  }
  return engine::Format("<svg viewBox='0 0 {0} {0}' width='{0}' height='{0}'>{1}</svg>", kSide, shapes);
}

}  // namespace world
