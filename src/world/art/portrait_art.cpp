/*
 * Describes portraits as JSON text by resource id: the model's parts, the view, the turn and an
 * SVG backdrop. PortraitBook collects them from the equipment rows and then the monster rows, and
 * Take hands over the finished map, so it has to come last. Both kinds of model are reduced to the
 * same list of parts, and Add writes every entry.
 */
#include "world/art/portrait_art.h"

#include "app/asset_names/asset_names.h"
#include "app/asset_names/resource_prefix.h"
#include "engine/ui/theme.h"
#include "engine/values/color_text.h"
#include "pmaster/all.pb.h"
#include "proto/enum_item.pb.h"
#include "world/art/figure_models.h"
#include "world/art/icon_svg.h"

namespace world {
namespace {

constexpr int kTurn = 18;  // degrees
constexpr int kPortraitSide = 512;

// A square around a place on the vertical axis, in metres.
struct PortraitView {
  // The face view spans heights from 0.93 to 1.99, the half figure from 0.41 to 2.03.
  double height, width;
};
constexpr PortraitView kFaceView{1.46, 1.06}, kHalfFigureView{1.22, 1.62};

// Keeps only the primitives and drops their bone references, as no skeleton goes into the picture.
Json ModelPart(Json mesh) {
  for (Json& primitive : mesh["primitives"]) primitive.erase("bone");
  return {{"primitives", std::move(mesh["primitives"])}};
}

std::string BackdropSvg(const pmaster::Equipment& row) {
  using Group = proto::EquipmentGroupCategory;
  // A missing or unreadable background colour falls back to the theme's accent.
  const engine::Color color = engine::ParseColor(row.bg_rgb()).value_or(engine::ThemeColor("accent"));
  const Backdrop backdrop = row.equipment_category() == Group::Weapon  ? Backdrop::Rays
                            : row.equipment_category() == Group::Armor ? Backdrop::Crest
                                                                       : Backdrop::Sparkles;
  return IconSvg({"", color, backdrop});
}

class PortraitBook {
 public:
  PortraitBook(const pmaster::All& tables, const std::filesystem::path& folder) : art(folder) {
    // Stores pointers into the tables, which must therefore outlive the book.
    for (const auto& row : tables.equipment_character()) characters[row.id()] = &row;
  }

  // Draws the character who belongs to a piece of equipment, or a costume by itself. Rings and charms get no portrait.
  void AddEquipment(const pmaster::Equipment& row) {
    const auto character = characters.find(row.equipment_character_id());
    if (character == characters.end()) return;
    Json picture{{"model", ModelOf(*character->second)}, {"turn", kTurn}, {"backdrop", {{"svg", BackdropSvg(row)}}}};
    // A character without a face model is a costume by itself. Its picture gets no middle or
    // width, and all four icons show the same view.
    const bool hasFace = character->second->face_model_id() != 0;
    if (hasFace) Aim(picture, kFaceView);
    Add({row.icon_m(), row.icon_l()}, picture);
    // Add took a copy, so aiming again changes only the two larger icons.
    if (hasFace) Aim(picture, kHalfFigureView);
    Add({row.icon_ll(), row.icon_xl()}, picture);
  }

  void AddMonster(uint32_t modelId) {
    const auto icon = static_cast<uint32_t>(app::ToMonsterIconId(static_cast<int>(modelId)));
    // Monsters can share a model, so an icon that already exists is not drawn again. This also
    // leaves an equipment icon with the same id in place.
    if (modelId < kSmallestModelId || bundles.contains(icon)) return;
    // Puts the banner prefix before the last five digits of the model id: an id ending in 34567
    // gives the prefix followed by 34567.
    const uint32_t anima = uint32_t(app::ResourcePrefix::BannerAnima) * 100'000 + modelId % 100'000;
    const SampleModel model = MonsterModel(art, modelId);
    // The view comes from the model's own "portrait" data; only the model and the backdrop's SVG
    // are set here.
    Json picture = model.data["portrait"];
    picture["model"] = ModelOf(model);
    picture["backdrop"]["svg"] = IconSvg({"", engine::ThemeColor("control"), Backdrop::Disc});
    Add({icon, anima}, picture);
  }

  // Moves the map out, so call it once, after all rows are added.
  std::map<uint32_t, std::string> Take() { return std::move(bundles); }

 private:
  static void Aim(Json& picture, const PortraitView& view) {
    picture["middle"] = {0, view.height, 0};
    picture["width"] = view.width;
  }

  // `picture` is a copy because the size and name are set in it. An id that is added again
  // replaces the earlier picture.
  void Add(std::initializer_list<uint32_t> ids, Json picture) {
    picture["size"] = {kPortraitSide, kPortraitSide};
    for (const uint32_t id : ids) {
      picture["name"] = std::to_string(id);
      bundles[id] = Json{{std::to_string(id) + ".texture", picture}}.dump();
    }
  }

  Json ModelOf(const pmaster::EquipmentCharacter& row) {
    // The skin colour is used twice: as the paint "skin" of each part, and in place of ff00ff in
    // the SVG of the face. It is written without a # for both.
    const std::string skin = row.default_skin_rgb().empty() ? "f0cdb0" : row.default_skin_rgb();
    Json parts = Json::array();
    for (const auto& [id, names] : AvatarPartsOf(row)) {
      SampleModel model = AvatarPartModel(art, id);
      model.paints["skin"] = skin;
      for (const figures::MeshInfo& mesh : names.meshes) {
        // The avatar may name meshes that the sample model doesn't have; these are skipped.
        if (!model.data["meshes"].contains(mesh.name)) continue;
        Json& part = parts.emplace_back(ModelPart(
            MakeMeshAsset(model.data["meshes"][mesh.name], AvatarBones(), model.paints, Painting::VertexColors)));
        // Of all parts only the face has a picture. The others have plain colours.
        if (model.data.contains("picture")) part["texture"]["svg"] = ReplaceAll(art.Texture(model), "ff00ff", skin);
      }
    }
    return parts;
  }

  // A monster brings its own bones instead of the avatar's. Its single mesh is wrapped in an array
  // to match the other overload.
  static Json ModelOf(const SampleModel& monster) {
    const Json bones = RestBones(monster.data["bones"]);
    return Json::array(
        {ModelPart(MakeMeshAsset(monster.data["primitives"], bones, monster.paints, Painting::VertexColors))});
  }

  ArtCatalogue art;
  std::map<uint32_t, const pmaster::EquipmentCharacter*> characters;
  std::map<uint32_t, std::string> bundles;
};

}  // namespace

// Equipment goes first because AddMonster skips icons that exist, whereas AddEquipment would
// overwrite them.
std::map<uint32_t, std::string> PortraitBundles(const pmaster::All& tables, const std::filesystem::path& artFolder) {
  PortraitBook book(tables, artFolder);
  for (const auto& row : tables.equipment()) book.AddEquipment(row);
  for (const auto& row : tables.monster()) book.AddMonster(row.model_id());
  return book.Take();
}

}  // namespace world
