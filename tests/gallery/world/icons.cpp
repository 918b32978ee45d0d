// The pictures that the local world draws.

#include "app/asset_names/resource_prefix.h"
#include "engine/ui/image.h"
#include "gallery/gallery.h"
#include "master/text_tables.h"
#include "pmaster/all.pb.h"
#include "ui/carousel/carousel_dialog_view.h"
#include "world/art/icon_art.h"
#include "world/art/portrait_art.h"

namespace {

// The reference list gets its images from the part "pictures" of the layout's grid.
struct PictureSheet : engine::Component {
  engine::RefList<engine::RawImage> pictures{this, "pictures"};
};

// Shows one texture of each bundle in a grid. The key of the map is also the name of the texture
// in its bundle: under 360000001 the entry "360000001.texture" is read.
void ShowBundles(Gallery& gallery, const std::map<uint32_t, std::string>& bundles, int columns, int height) {
  auto& sheet =
      gallery.Show<PictureSheet>(R"({ "@at": "Fill", "@padding": "small", "@columns": )" + std::to_string(columns) +
                                 R"(, "@grid": [ { "@part": "pictures", "@count": )" + std::to_string(bundles.size()) +
                                 R"(, "@height": )" + std::to_string(height) + " } ] }");
  // The grid has as many pictures as the map has entries, so the index stays in range. The map is
  // sorted, so the pictures stand in the order of their ids.
  size_t index = 0;
  for (const auto& [id, bundle] : bundles) {
    engine::TexturePtr texture;
    engine::Layout::Parse(bundle)[std::to_string(id) + ".texture"].Read(texture);
    sheet.pictures[index++]->SetTexture(texture);
  }
  gallery.Look();
}

// Items, weapons and monsters are made up here to cover many kinds with few rows. The skills come
// from the local world's own tables.
TEST_F(Gallery, WorldIcons) {
  pmaster::All tables;
  for (uint32_t type = 1; type <= 42; ++type) {
    auto& item = *tables.add_item();
    item.set_resource_id(710000000 + type);
    item.set_type(type);
    // Runs through the rarities 1 to 7: type 6 gets 7, and type 7 starts again at 1.
    item.set_rarity(1 + type % 7);
  }
  for (uint32_t type = 1; type <= 12; ++type) {
    auto& weapon = *tables.add_equipment();
    weapon.set_equipment_category(1);
    weapon.set_id(type);
    weapon.set_equipment_group_id(100 + type);
    weapon.set_icon_m(740000000 + type);
    // The remainders by 7 and 5 repeat together only after 35 steps, so the twelve models differ.
    // Type 12 gives 1300000 + 50 + 2 = 1300052.
    tables.add_monster()->set_model_id(1300000 + 10 * (type % 7) + type % 5);
  }
  const auto sample = master::ReadTextTables("data/world/master");
  // This refers into the sample, which must therefore live until the rows are copied. The cast
  // throws if the tables are of another type.
  const auto& skills = dynamic_cast<const pmaster::All&>(*sample);
  *tables.mutable_active_skill() = skills.active_skill();
  *tables.mutable_skill_module() = skills.skill_module();
  // Takes the groups 101 to 112, the same numbers that the weapons above have as equipment groups.
  for (const auto& group : skills.active_skill_group())
    if (group.id() > 100 && group.id() <= 112) *tables.add_active_skill_group() = group;
  ShowBundles(*this, world::IconBundles(tables), 15, 116);
}

TEST_F(Gallery, WorldPortraits) {
  const auto tables = master::ReadTextTables("data/world/master");
  auto bundles = world::PortraitBundles(dynamic_cast<const pmaster::All&>(*tables), "data/world/art");
  // A piece of equipment has two pictures, each under two ids.
  std::erase_if(bundles, [](const auto& bundle) {
    using enum app::ResourcePrefix;
    // Keeps a bundle if its id has one of these four prefixes. Equipment has none of them and
    // drops out.
    return std::ranges::none_of(std::array{IconCharacterM, IconCharacterXL, IconMonster, Adventure2DTexture},
                                [&](auto prefix) { return app::IsResourceType(bundle.first, prefix); });
  });
  ShowBundles(*this, bundles, 18, 96);
}

TEST_F(Gallery, WorldBanners) {
  std::map<uint32_t, std::string> bundles;
  // An id without a picture ends the test here, since value() throws when there is nothing to
  // return.
  for (const uint32_t id : {360000001u, 380000001u, 801000001u, 820000002u, 825000001u, 890100001u, 890100002u,
                            890400003u, 890600004u, 891300001u, 891400001u, 891400005u})
    bundles[id] = world::PictureBundle(id).value();
  ShowBundles(*this, bundles, 3, 240);
}

TEST_F(Gallery, CarouselDialog) {
  auto& dialog = Show<ui::CarouselDialogView>();
  // The dialog keeps the subscription that Setup returns, so it outlasts this statement.
  dialog.Subscriptions() << dialog.Setup({{"891010001"}, {"891010002"}});
  Look();
}

}  // namespace
