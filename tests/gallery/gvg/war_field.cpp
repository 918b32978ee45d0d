#include "engine/simulation/pointer.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "gallery/gallery.h"
#include "scene/navigation/transition.h"
#include "world/war/war_host.h"

namespace {

void EnterWar(Gallery& gallery) {
  gallery.Open();
  scene::Transition::Jump("gvg_field", std::make_shared<gvg::GvGFieldSceneArgs>(1));
  gallery.player.WaitUntil([] { return gvg::WarSgl::Instance().GetPlayer() != nullptr; });
}

const gallery::WayToScene field("gvg_field", EnterWar);

}  // namespace

TEST_F(Gallery, WarField) {
  EnterWar(*this);
  const auto walk = [this](gvg::Pos target, int seconds) {
    gvg::WebuSocketManager::Instance().Send(gvg::to_server::FieldTap{target});
    for (int frame = 0; frame < seconds * 60; ++frame) loop.Step(1.0 / 60);
  };
  player.WaitUntil([] { return gvg::WarSgl::Instance().myState == gvg::eWarState::War; });
  walk({1040, 985}, 3);
  Look("fortress");
  walk({1000, 1350}, 6);
  engine::simulation::PressAt({1230, 800});
  Look("mill");

  auto& own = gvg::WarSgl::Instance();
  own.GetTeam().holdingMaterials = {100, 100, 100, 5, 5, 5};
  Press("buildButtons.0/button");
  Look("building");
  Press("cancel");
  Press("mapButton");
  Look("map");
  Press("closeButton");

  for (int frame = 0; frame < 600; ++frame) loop.Step(1.0 / 60);
  world.Wars().End(gvg::eWarEndReason::TimeUp, own.GetPlayer()->team);
  player.WaitUntil([&] { return own.resultInfo.has_value(); });
  for (int frame = 0; frame < 30; ++frame) loop.Step(1.0 / 60);
  Look("timeUp");
  for (int frame = 0; frame < 300; ++frame) loop.Step(1.0 / 60);
  Look("result");
  Press("timelineButton");
  Look("timeline");
}
