/*
 * Makes a prefab bundle for each model in the "rooms" file and, if the tables link an item to it,
 * a bundle with the item's icon. MakeRoomBundles completes a model from the one it resembles and
 * reads its pieces once; RoomPrefab and RoomIconSvg both work from that list, so the icon shows
 * the shapes of the model. Prefabs and icons share one map, keyed by resource id.
 */
#include "world/art/room_art.h"

#include "engine/io/asset_bundle.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"
#include "pmaster/all.pb.h"
#include "world/art/piece_art.h"

namespace world {
namespace {

// Every pattern has the same poses.
Json SeatsComponent(const Json& model) {
  // The two lists run in parallel: the pose at an index belongs to the position at that index, so
  // each seat adds one entry to both.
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

// An invisible box that characters walk around. It is higher than the rays that look for the ground, so that nobody
// steps onto it and shadows stay on the floor.
Json Obstacle(const Json& box) {
  // `box` is [width, depth, x, z]. For [2, 1, 0.5, -1] the box measures 2 by 40 by 1 around (0.5,
  // 1.5, -1), and reaches from y -18.5 to 21.5.
  const Json size{box[0], 40, box[1]};
  return {{"@name", "obstacle"},
          {"@layer", "Ground"},
          {"@position", {box[2], 1.5, box[3]}},
          {"@components", {{{"@type", "BoxCollider"}, {"size", size}}, {{"@type", "NavObstacle"}, {"size", size}}}}};
}

Json RoomPrefab(const Json& model, const std::vector<ArtPiece>& pieces) {
  // Starts from copies of the model's own components and children, so the meshes, obstacles and
  // seats are added behind them and the model stays unchanged.
  Json prefab{{"@components", model.value("components", Json::array())},
              {"@children", model.value("children", Json::array())}};
  for (Json& mesh : MeshesOf(pieces)) {
    if (model.value("isOpenToSun", false)) mesh["castsShadows"] = false;
    prefab["@children"].push_back(std::move(mesh));
  }
  for (const Json& box : model.value("solid", Json::array())) prefab["@children"].push_back(Obstacle(box));
  if (model.contains("seats")) prefab["@components"].push_back(SeatsComponent(model));
  return prefab;
}

// Draws a model's icon. "icon" may limit it to a part, by its middle and width.
std::string RoomIconSvg(const Json& model, const std::vector<ArtPiece>& pieces) {
  // Without "icon" the whole model is drawn and sets the scale.
  const auto detail = model.contains("icon") ? std::optional(Triple(model["icon"])) : std::nullopt;
  return engine::Format(
      "<svg viewBox='0 0 128 128'><rect x='3' y='3' width='122' height='122' rx='17' fill='#4a3f5c'/>"
      "<circle cx='64' cy='64' r='54' fill='#6b5a78'/>{0}</svg>",
      FlatPicture(pieces, model.value("flat", false), detail));
}

// Links two tables: a furniture or item row names its model and an item, and that item's resource
// id is the icon. `itemIcons` has to be filled before the other loops look things up in it.
std::map<uint32_t, uint32_t> IconIdsByModel(const pmaster::All& tables) {
  std::map<uint32_t, uint32_t> itemIcons, icons;
  for (const auto& item : tables.item()) itemIcons[item.id()] = item.resource_id();
  for (const auto& row : tables.roriz_furniture()) icons[row.resource_id()] = itemIcons[row.item_id()];
  for (const auto& row : tables.roriz_item()) icons[row.resource_id()] = itemIcons[row.item_id()];
  // Lights have no model, so their pictures are listed by the icon's id.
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
    // "like" is followed for one step only, so the model it names must be complete in itself. The
    // update replaces whole top-level entries: own "pieces" or "paints" displace the inherited
    // ones instead of being merged with them.
    Json model = own.contains("like") ? file["models"].at(own["like"].get<std::string>()) : Json::object();
    model.update(own);
    // Here the paints are merged by name: the model's replace shared ones of the same name, and
    // the rest stay available.
    Json paints = file["paints"];
    paints.update(model.value("paints", Json::object()));
    const auto pieces = ReadPieces(model["pieces"], file["props"], paints);

    // Model names must be numbers, as std::stoul throws on a name that doesn't start with one.
    const auto id = static_cast<uint32_t>(std::stoul(name));
    bundles[id] = engine::PackAssetBundle(name, {{name + ".prefab", "", RoomPrefab(model, pieces).dump(), ""}});
    // Has to follow the prefab. A light is listed under its icon's id, so both entries have the
    // same key and the picture replaces the prefab.
    if (const auto icon = iconIds.find(id); icon != iconIds.end())
      bundles[icon->second] =
          Json{{std::to_string(icon->second) + ".texture", {{"svg", RoomIconSvg(model, pieces)}}}}.dump();
  }
  return bundles;
}

}  // namespace world
