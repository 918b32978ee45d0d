#include "world/art/war_art.h"

#include "engine/io/asset_bundle.h"
#include "engine/text/format.h"
#include "features/gvg/war/rules/constants.h"
#include "pmaster/all.pb.h"
#include "world/art/war_ground.h"

namespace world {
namespace {

constexpr const char* kPlainTexture = R"(<svg viewBox="0 0 1 1"><rect width="1" height="1" fill="#ffffff"/></svg>)";

// Scales a model of war.json, whose unit is a cell of the field.
Json WarPrefab(const std::vector<Json>& meshes) {
  constexpr int kScale = gvg::kCellSize;
  const Json model{{"@scale", {kScale, kScale, kScale}}, {"@children", meshes}};
  return {{"@children", Json::array({model})}};
}

std::string BuildingBundle(const std::string& name, const Json& building, const Json& file) {
  const Json variants = building.contains("variants") ? building["variants"] : Json::array({building["pieces"]});
  std::map<std::string, std::string> contents;
  for (size_t i = 0; i < variants.size(); ++i) {
    const auto pieces = ReadPieces(variants[i], file["props"], file["paints"]);
    contents[engine::Format("{0}{1}00.prefab", name, i)] = WarPrefab(MeshesOf(pieces)).dump();
    contents[engine::Format("{0}{1}10.svg", name, i)] = kPlainTexture;
  }
  const auto picture = ReadPieces(building.value("picture", variants[0]), file["props"], file["paints"]);
  contents[name + "020.svg"] = engine::Format("<svg viewBox='0 0 128 128'>{0}</svg>", FlatPicture(picture));

  std::vector<engine::Asset> assets;
  for (const auto& [path, content] : contents) assets.push_back({path, "", content, ""});
  return engine::PackAssetBundle(name, assets);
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

  const WarGround ground(art, tables);
  Json prefab = WarPrefab(ground.Meshes());
  prefab["@components"] = file["light"]["components"];
  for (const Json& light : file["light"]["children"]) prefab["@children"].push_back(light);
  const std::string model = prefab.dump(), picture = ground.MapSvg();
  for (const auto& field : tables.gvg_battle_field_contents()) {
    const auto add = [&](std::string_view format, const std::string& extension, const std::string& content) {
      const auto name = engine::Format(format, field.map_id() % 100'000);
      bundles[std::stoul(name)] = engine::PackAssetBundle(name, {{name + extension, "", content, ""}});
    };
    add("6300{0:D5}", ".prefab", model);
    add("6301{0:D5}", ".svg", picture);
  }
  return bundles;
}

}  // namespace world
