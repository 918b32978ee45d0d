#include "world/art/stage_art.h"

#include <set>

#include "engine/io/asset_bundle.h"
#include "engine/random/random.h"
#include "engine/scene/transform.h"
#include "engine/values/color_text.h"
#include "pmaster/all.pb.h"
#include "world/art/art_catalogue.h"

namespace world {
namespace {

glm::vec3 VectorOf(const Json& numbers) {
  return {numbers[0].get<float>(), numbers[1].get<float>(), numbers[2].get<float>()};
}
Json JsonOf(const glm::vec3& vector) { return {vector.x, vector.y, vector.z}; }

// One stage: a straight row of battle areas along z, with its scenery scattered around them.
class StagePrefab {
 public:
  StagePrefab(const Json& file, const Json& scenery, int areaCount)
      : file(file), scenery(scenery), areaCount(areaCount), spacing(file["areaSpacing"].get<float>()) {}

  Json Make() {
    // The cameras also look beyond the first and the last area.
    for (int stretch = -1; stretch <= areaCount; ++stretch) {
      for (const Json& group : scenery["scatter"]) Scatter(group, spacing * static_cast<float>(stretch));
    }
    Json children = Json::array({Sun()});
    for (auto& [surface, primitives] : primitivesBySurface) {
      Json& model = children.emplace_back(file["surfaces"].at(surface));
      model.update({{"@name", surface}, {"@type", "MeshRenderer"}, {"mesh", {{"primitives", std::move(primitives)}}}});
    }
    return {{"@components", {Map(), Effects(), Lighting(), Picture(), {{"@type", "BattleCamera"}}}},
            {"@children", std::move(children)}};
  }

 private:
  float Draw(const Json& range) { return random.Range(range[0].get<float>(), range[1].get<float>()); }

  Json ColorOf(const Json& paint, float shade = 1) const {
    const auto color = engine::ParseColor(scenery["paints"].at(paint.get<std::string>()).get<std::string>()).value();
    return {color.r * shade, color.g * shade, color.b * shade};
  }

  // Scatters a prop at random places around `middle`. Without a count it is placed unchanged, at each `z` of the group.
  void Scatter(const Json& group, float middle) {
    const Json& prop = file["props"].at(group["prop"].get<std::string>());
    if (!group.contains("count")) {
      for (const float z : group.value("z", std::vector{0.f})) Place(prop, {0, 0, middle + z}, 0, 1, 1);
      return;
    }
    const int count = group["count"];
    for (int i = 0; i < count; ++i) {
      const float along = (static_cast<float>(i) + random.Range(0.1f, 0.9f)) / static_cast<float>(count) - 0.5f;
      // Flat props overlap, so each gets a height of its own.
      const glm::vec3 at{Draw(group["x"]), random.Range(0.f, 0.008f), middle + along * spacing};
      const float turn = random.Range(0.f, 360.f), scale = Draw(group["scale"]);
      Place(prop, at, turn, scale, random.Range(0.94f, 1.06f));
    }
  }

  void Place(const Json& prop, const glm::vec3& at, float turn, float scale, float shade) {
    const glm::quat rotation = engine::RotationFromAngles({0, turn, 0});
    for (Json primitive : prop) {
      primitive["position"] = JsonOf(at + rotation * VectorOf(primitive["position"]) * scale);
      primitive["size"] = JsonOf(VectorOf(primitive["size"]) * scale);
      primitive["angles"] = JsonOf(VectorOf(primitive.value("angles", Json{0, 0, 0})) + glm::vec3(0, turn, 0));
      primitive["color"] = ColorOf(primitive["paint"], shade);
      const std::string surface = primitive.value("surface", "scenery");
      primitive.erase("paint");
      primitive.erase("surface");
      primitivesBySurface[surface].push_back(std::move(primitive));
    }
  }

  Json AreaPosition(int area) const { return {0, 0, spacing * static_cast<float>(area)}; }

  Json Map() const {
    Json areas = Json::array();
    for (int area = 0; area < areaCount; ++area) {
      areas.push_back(file["area"]);
      areas.back()["@position"] = AreaPosition(area);
    }
    Json ways = Json::array();
    for (int area = 0; area < areaCount; ++area) ways.push_back(WayAround(area));
    return {{"@type", "BattleStageMapView"}, {"battleAreaList", areas}, {"waveMoveViewList", ways}};
  }

  // The way to the next wave where it is fought in the same area: the party runs out ahead and comes in again from
  // behind.
  Json WayAround(int area) const {
    constexpr float kRun = 11;
    const auto placesAt = [this](float depth) {
      Json places = file["area"]["ally8PositionPatterns"][0];
      for (Json& place : places) place[2] = place[2].get<float>() + depth;
      return places;
    };
    return {{"beforePosition", area + 1},
            {"position", area + 1},
            {"@position", AreaPosition(area)},
            {"startPositions", placesAt(-kRun)},
            {"endPositions", placesAt(kRun)}};
  }

  // The scenery's ambient effect, which follows the camera.
  Json Effects() const {
    const Json effect{
        {"@name", "stageAmbience"}, {"@active", false}, {"lifeLengths", {-1}}, {"emitters", scenery["ambience"]}};
    const Json setting{{"effectId", "stageAmbience"}, {"position", {0, 0, 13}}};
    return {{"@type", "BattleStageEffectView"},
            {"objectList", Json::array({effect})},
            {"settingList", Json::array({setting})}};
  }

  Json Lighting() const {
    const Json sky{
        {"_SkyColor", ColorOf("sky")}, {"_HorizonColor", ColorOf("haze")}, {"_GroundColor", ColorOf("haze")}};
    return {{"@type", "GameLightSettings"},
            {"lightSettings",
             {{"skybox", {{"name", "sky"}, {"values", sky}}},
              {"ambientMode", "Flat"},
              {"ambientLightColor", ColorOf("ambient")},
              {"fogMode", "Linear"},
              {"fogColor", ColorOf("haze")},
              {"fogStartDistance", scenery["fog"][0]},
              {"fogEndDistance", scenery["fog"][1]}}}};
  }

  Json Picture() const {
    Json setting = scenery.value("picture", Json::object());
    setting["@type"] = "StagePostProcessSetting";
    return setting;
  }

  Json Sun() const {
    return {{"@name", "sun"}, {"@type", "Light"}, {"@angles", scenery["sunAngles"]}, {"color", ColorOf("sun")}};
  }

  const Json &file, &scenery;
  const int areaCount;
  const float spacing;
  engine::Random random{1};  // the same stage each time
  std::map<std::string, Json> primitivesBySurface;
};

// Returns a scenery. It takes everything that it doesn't define, single paints too, from the one that its "like" names.
Json SceneryOf(const Json& sceneries, size_t index) {
  const Json& own = sceneries[index];
  if (!own.contains("like")) return own;
  Json scenery = sceneries[own["like"].get<size_t>()];
  scenery.update(own, /*merge_objects=*/true);
  return scenery;
}

}  // namespace

std::map<uint32_t, std::string> MakeStageBundles(const pmaster::All& tables, const std::filesystem::path& folder) {
  std::set<uint32_t> mapIds;
  for (const auto& stage : tables.stage()) mapIds.insert(stage.map_id());
  for (const auto& war : tables.gvg_battle_map()) mapIds.insert(war.battle_map_id());
  mapIds.erase(0);
  uint32_t lastArea = 0;
  for (const auto& war : tables.gvg_battle_map()) lastArea = std::max(lastArea, war.position_no());
  for (const auto& sequence : tables.stage_sequence()) lastArea = std::max(lastArea, sequence.position_no());

  ArtCatalogue art(folder);
  const Json& file = art.File("stages");
  std::map<uint32_t, std::string> bundles;
  for (const uint32_t id : mapIds) {
    const Json scenery = SceneryOf(file["sceneries"], (id / 10 % 100 - 1) % file["sceneries"].size());
    const Json prefab = StagePrefab(file, scenery, static_cast<int>(lastArea) + 1).Make();
    const std::string name = std::to_string(id);
    bundles[id] = engine::PackAssetBundle(name, {{name + ".prefab", "", prefab.dump(), ""}});
  }
  return bundles;
}

}  // namespace world
