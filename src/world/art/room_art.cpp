#include "world/art/room_art.h"

#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/io/asset_bundle.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"
#include "pmaster/all.pb.h"
#include "world/art/piece_art.h"

namespace world {
namespace {

// Every pattern has the same poses.
Json SeatsComponent(const Json& model) {
  Json positions = Json::array(), charas = Json::array();
  for (const Json& seat : model["seats"]) {
    positions.push_back({{"@position", seat["at"]}, {"@angles", {0, seat.value("turn", 180), 0}}});
    charas.push_back({{"charaAnime", "Motions/Humanoid/" + seat["pose"].get<std::string>()}});
    if (seat.contains("effect")) charas.back()["effect"] = seat["effect"];
  }
  return {{"@type", "SummonItemReferencer"},
          {"charaPos", positions},
          {"shadowSize", model.value("shadow", Json{0, 0})},
          {"directions", {{{"no", 0}, {"charas", charas}}, {{"no", 1}, {"charas", charas}}}}};
}

// Taller than the probes for the ground, so that it is a wall and no step, and shadows stay on the floor.
Json Obstacle(const Json& box) {
  const Json size{box[0], 40, box[1]};
  return {{"@name", "obstacle"},
          {"@layer", "Ground"},
          {"@position", {box[2], 1.5, box[3]}},
          {"@components", {{{"@type", "BoxCollider"}, {"size", size}}, {{"@type", "NavObstacle"}, {"size", size}}}}};
}

Json RoomPrefab(const Json& model, const std::vector<ArtPiece>& pieces) {
  Json prefab{{"@components", model.value("components", Json::array())},
              {"@children", model.value("children", Json::array())}};
  for (Json& mesh : MeshesOf(pieces)) prefab["@children"].push_back(std::move(mesh));
  for (const Json& box : model.value("solid", Json::array())) prefab["@children"].push_back(Obstacle(box));
  if (model.contains("seats")) prefab["@components"].push_back(SeatsComponent(model));
  return prefab;
}

// A flat view: from the front, or for floors and rugs from above. "icon" may give the middle and width of a detail.
std::string RoomIconSvg(const Json& model, std::vector<ArtPiece> pieces) {
  const bool isFromAbove = model.value("flat", false);
  const auto flat = [isFromAbove](const glm::vec3& v) { return glm::vec2(v.x, isFromAbove ? v.z : v.y); };
  std::ranges::stable_sort(pieces, {}, [isFromAbove](const ArtPiece& piece) {
    return isFromAbove ? piece.position.y + piece.size.y / 2 : piece.size.z / 2 - piece.position.z;
  });
  glm::vec2 least(1000), most(-1000);
  std::string shapes;
  for (const ArtPiece& piece : pieces) {
    const bool facesFront = piece.angles.x == 90;
    const glm::vec2 at = flat(piece.position),
                    half = (facesFront ? glm::vec2(piece.size.x, piece.size.z) : flat(piece.size)) / 2.f;
    least = glm::min(least, at - half);
    most = glm::max(most, at + half);
    const bool isRound = piece.shape == "Sphere" || (piece.shape != "Box" && (isFromAbove || facesFront));
    const float top = half.x * (piece.shape == "Cone" ? 0 : piece.taper);
    shapes += engine::Format("<g transform='translate({0:0.###} {1:0.###}) rotate({2:0.###})' fill='#{3}'>", at.x, at.y,
                             piece.angles.z, piece.paint);
    shapes += isRound
                  ? engine::Format("<ellipse rx='{0:0.###}' ry='{1:0.###}'/></g>", half.x, half.y)
                  : engine::Format("<path d='M-{0:0.###} -{1:0.###}H{0:0.###}L{2:0.###} {1:0.###}H-{2:0.###}z'/></g>",
                                   half.x, half.y, top);
  }
  const glm::vec2 extent = most - least;
  const glm::vec3 view = model.contains("icon") ? Triple(model["icon"])
                                                : glm::vec3((least + most) / 2.f, std::max(extent.x, extent.y) * 1.25f);
  return engine::Format(
      "<svg viewBox='0 0 128 128'><rect width='128' height='128' fill='#4a3f5c'/><circle cx='64' cy='64' r='54' "
      "fill='#6b5a78'/>"
      "<g transform='translate(64 64) scale({0:0.###} -{0:0.###}) translate({1:0.###} {2:0.###})'>{3}</g></svg>",
      128 / view.z, -view.x, -view.y, shapes);
}

std::map<uint32_t, uint32_t> IconIdsByModel(const pmaster::All& tables) {
  std::map<uint32_t, uint32_t> itemIcons, icons;
  for (const auto& item : tables.item()) itemIcons[item.id()] = item.resource_id();
  for (const auto& row : tables.roriz_furniture()) icons[row.resource_id()] = itemIcons[row.item_id()];
  for (const auto& row : tables.roriz_item()) icons[row.resource_id()] = itemIcons[row.item_id()];
  // A light has no model, so its picture is listed under the icon's own id.
  for (const auto& row : tables.roriz_ap_item()) icons[itemIcons[row.item_id()]] = itemIcons[row.item_id()];
  return icons;
}

}  // namespace

std::map<uint32_t, std::string> MakeRoomBundles(const pmaster::All& tables, const std::filesystem::path& folder) {
  ArtCatalogue art(folder);
  const Json& file = art.File("rooms");
  const auto iconIds = IconIdsByModel(tables);
  std::map<uint32_t, std::string> bundles;
  for (const auto& [name, own] : file["models"].items()) {
    Json model = own.contains("like") ? file["models"].at(own["like"].get<std::string>()) : Json::object();
    model.update(own);
    Json paints = file["paints"];
    paints.update(model.value("paints", Json::object()));
    const auto pieces = ReadPieces(model["pieces"], file["props"], paints);

    const auto id = static_cast<uint32_t>(std::stoul(name));
    bundles[id] = engine::PackAssetBundle(name, {{name + ".prefab", "", RoomPrefab(model, pieces).dump(), ""}});
    if (const auto icon = iconIds.find(id); icon != iconIds.end())
      bundles[icon->second] =
          Json{{std::to_string(icon->second) + ".texture", {{"svg", RoomIconSvg(model, pieces)}}}}.dump();
  }
  return bundles;
}

}  // namespace world
