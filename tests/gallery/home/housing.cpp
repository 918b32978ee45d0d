#include "engine/rx/sources.h"
#include "engine/scene/scene_world.h"
#include "features/home/housing/roriz_scene.h"
#include "gallery/gallery.h"
#include "net/api/battle_api.h"
#include "proto/field.pb.h"
namespace {

using home::RorizMenu;

engine::Task<> StartRoom(home::RorizScene* scene) {
  const auto reply = co_await net::FieldApi::RequestFiledPlayerDetailsAsync({.isRoriz = true});
  co_await scene->StartSceneAsync(rx::Return<home::RorizScene::Response>(reply), false);
}

home::RorizScene& OpenRoom(Gallery& gallery) {
  auto& scene = gallery.Show<home::RorizScene>();
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (root->Name() == "stage") root->SetActive(false);
  }
  const auto start = StartRoom(&scene);
  gallery.player.WaitUntil([&] { return start.IsDone(); });
  start.Get();
  scene.View().SetRoomMode(true);
  return scene;
}

TEST_F(Gallery, Housing) {
  [[maybe_unused]] auto& scene = OpenRoom(*this);
  Look("room");
  Press("receiveThanks");
  player.Settle();
  Look("thanks");
  Press("buttonOk");
  Press("interiorButton");
  Look("decorate");
  Press("place0/button");
  Look("walls");
  Press("closeButton");
  Press("leavePlacement");
  Press("summonItemButton");
  Look("furnish");
  Press("place207/button");
  Press("Cell0/button");
  Look("place");
}

TEST_F(Gallery, HousingBook) {
  [[maybe_unused]] auto& scene = OpenRoom(*this);
  scene.View().Open(RorizMenu::CharaBook);
  Look("list");
  Press("Cell0/button");
  Look("guest");
}

TEST_F(Gallery, HousingShop) {
  [[maybe_unused]] auto& scene = OpenRoom(*this);
  Press("shopButton");
  Look("lights");
}

}  // namespace
