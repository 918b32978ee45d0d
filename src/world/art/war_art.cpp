#include "world/art/war_art.h"

#include <glm/geometric.hpp>

#include "engine/io/asset_bundle.h"
#include "engine/random/random.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"
#include "features/gvg/war/rules/constants.h"
#include "pmaster/all.pb.h"
#include "world/art/icon_svg.h"
#include "world/art/piece_art.h"
#include "world/war/sample_map.h"

namespace world {
namespace {

constexpr const char* kPlainTexture = R"(<svg viewBox="0 0 1 1"><rect width="1" height="1" fill="#ffffff"/></svg>)";

// The file's unit is a cell.
Json WarPrefab(const std::vector<ArtPiece>& pieces) {
  constexpr int kScale = gvg::kCellSize;
  const Json model{{"@scale", {kScale, kScale, kScale}}, {"@children", MeshesOf(pieces)}};
  return {{"@children", Json::array({model})}};
}

std::string BuildingBundle(const std::string& name, const Json& building, const Json& file) {
  const Json variants = building.contains("variants") ? building["variants"] : Json::array({building["pieces"]});
  std::map<std::string, std::string> contents;
  for (size_t i = 0; i < variants.size(); ++i) {
    const auto pieces = ReadPieces(variants[i], file["props"], file["paints"]);
    contents[engine::Format("{0}{1}00.prefab", name, i)] = WarPrefab(pieces).dump();
    contents[engine::Format("{0}{1}10.svg", name, i)] = kPlainTexture;
  }
  const IconLook icon{building["glyph"].get_ref<const std::string&>().c_str(), engine::kWhite, Backdrop::Stone};
  contents[name + "020.svg"] = IconSvg(icon);

  std::vector<engine::Asset> assets;
  for (const auto& [path, content] : contents) assets.push_back({path, "", content, ""});
  return engine::PackAssetBundle(name, assets);
}

// Its origin is the middle of the field.
class WarGround {
 public:
  // Nothing is scattered over the buildings.
  WarGround(const Json& file, const pmaster::All& tables) : file(file) {
    for (const auto& row : tables.gvg_init_building_info()) buildings.push_back(InField(row.pos_x(), row.pos_y()));
    constexpr float kMiddle = gvg::kFieldSize / 2.f;
    Add({.shape = "Cylinder",
         .paint = Paint("beyond"),
         .size = {kMiddle * 3, 0.1f, kMiddle * 3},
         .position = {0, -0.4f, 0}});
    for (const WarPatch& patch : SampleWarPatches()) AddPatch(patch);
    for (int i = 0; i < 150; ++i) ScatterBeyond();
  }
  const std::vector<ArtPiece>& Pieces() const { return pieces; }

 private:
  std::string Paint(const std::string& name) const { return file["paints"].at(name); }

  // With its twin on the other half of the field.
  void Add(ArtPiece piece) {
    if (piece.taper == 0) piece.taper = 1;
    pieces.push_back(piece);
    piece.position *= glm::vec3(-1, 1, -1);
    piece.angles.y += 180;
    pieces.push_back(piece);
  }

  void AddPatch(const WarPatch& patch) {
    const Json& ground = file["grounds"].at(std::to_string(static_cast<int>(patch.ground)));
    const glm::vec3 middle = InField(patch.x, patch.y);
    const auto radius = static_cast<float>(patch.radius);
    height += 0.02f;
    Add({.shape = "Cylinder",
         .paint = Paint(ground["paint"]),
         .size = {2 * radius, 0.1f, 2 * radius},
         .position = middle + glm::vec3(0, height - 0.3f, 0)});
    // Uneven edges.
    for (int i = 0; i < 2 * patch.radius; ++i) {
      const float size = random.Range(0.1f, 0.3f) * std::min(radius, 24.f);
      Add({.shape = "Cylinder",
           .paint = Paint(ground["paint"]),
           .size = {2 * size, 0.1f, 2 * size},
           .position = middle + Around(radius) + glm::vec3(0, height - 0.3f, 0)});
    }
    const int count = static_cast<int>(3.14f * radius * radius) / ground["cells"].get<int>();
    for (int i = 0; i < count; ++i) Place(ground["prop"], middle + Around(std::sqrt(random.Range(0.f, 0.9f)) * radius));
  }

  void ScatterBeyond() { Place(random.Range(0.f, 1.f) < 0.7f ? "fir" : "boulder", Around(random.Range(108.f, 122.f))); }

  static glm::vec3 InField(uint32_t x, uint32_t y) {
    constexpr float kMiddle = gvg::kFieldSize / 2.f;
    return {static_cast<float>(x) - kMiddle, 0, static_cast<float>(y) - kMiddle};
  }
  glm::vec3 Around(float distance) {
    const float turn = random.Range(0.f, 6.28f);
    return {std::cos(turn) * distance, 0, std::sin(turn) * distance};
  }

  void Place(const std::string& prop, const glm::vec3& at) {
    constexpr float kClearing = 7;
    const float size = random.Range(0.45f, 0.85f);
    for (const glm::vec3& building : buildings) {
      if (glm::distance(building, at) < kClearing) return;
    }
    for (ArtPiece piece : ReadPieces(file["props"].at(prop), file["props"], file["paints"])) {
      piece.size *= size;
      piece.position = at + piece.position * size;
      Add(piece);
    }
  }

  const Json& file;
  std::vector<glm::vec3> buildings;
  std::vector<ArtPiece> pieces;
  engine::Random random{1};  // the same field each time
  float height = 0;
};

std::string FullMapSvg(const Json& file) {
  constexpr int kSize = gvg::kFieldSize;
  const auto paint = [&](const Json& name) { return file["paints"].at(name.get<std::string>()).get<std::string>(); };
  std::string shapes = engine::Format("<rect width='{0}' height='{0}' fill='#{1}'/>", kSize, paint("beyond"));
  for (const WarPatch& patch : SampleWarPatches()) {
    const Json& ground = file["grounds"].at(std::to_string(static_cast<int>(patch.ground)));
    for (const bool isTwin : {false, true}) {
      const int x = isTwin ? kSize - patch.x : patch.x, y = isTwin ? patch.y : kSize - patch.y;
      shapes +=
          engine::Format("<circle cx='{0}' cy='{1}' r='{2}' fill='#{3}'/>", x, y, patch.radius, paint(ground["paint"]));
    }
  }
  return engine::Format("<svg viewBox='0 0 {0} {0}' width='{0}' height='{0}'>{1}</svg>", kSize, shapes);
}

}  // namespace

std::map<uint32_t, std::string> MakeWarBundles(const pmaster::All& tables, const std::filesystem::path& folder) {
  ArtCatalogue art(folder);
  const Json& file = art.File("war");
  std::map<uint32_t, std::string> bundles;
  for (const auto& [category, building] : file["buildings"].items()) {
    const auto name = engine::Format("633{0:D3}", std::stoi(category));
    bundles[std::stoul(name)] = BuildingBundle(name, building, file);
  }
  for (const auto& field : tables.gvg_battle_field_contents()) {
    const uint32_t number = field.map_id() % 100'000;
    const auto model = engine::Format("6300{0:D5}", number), picture = engine::Format("6301{0:D5}", number);
    Json prefab = WarPrefab(WarGround(file, tables).Pieces());
    prefab["@components"] = file["light"]["components"];
    for (const Json& light : file["light"]["children"]) prefab["@children"].push_back(light);
    bundles[std::stoul(model)] = engine::PackAssetBundle(model, {{model + ".prefab", "", prefab.dump(), ""}});
    bundles[std::stoul(picture)] = engine::PackAssetBundle(picture, {{picture + ".svg", "", FullMapSvg(file), ""}});
  }
  return bundles;
}

}  // namespace world
