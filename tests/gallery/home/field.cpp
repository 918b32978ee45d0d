#include "app/settings/graphics_settings.h"
#include "engine/scene/scene_world.h"
#include "features/home/field/guild_square.h"
#include "gallery/gallery.h"
namespace {

TEST_F(Gallery, GuildSquare) {
  auto& square = Show<home::FieldGuildScene>();
  app::GraphicsSettings::ChangeTier(3);
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (root->Name() == "stage") root->SetActive(false);  // the backdrop would hide the 3D scene
  }
  const auto filling = home::FillGuildSquare(&square);
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Piet") == 1; });
  Look();
}

}  // namespace
