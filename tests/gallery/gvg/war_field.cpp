#include "engine/camera/camera.h"
#include "engine/scene/scene_world.h"
#include "engine/simulation/pointer.h"
#include "features/gvg/field/field_object_root.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "figures/effects/effect.h"
#include "gallery/gallery.h"
#include "scene/navigation/transition.h"
#include "world/war/war_host.h"

namespace {

void EnterWar(Gallery& gallery) {
  // This guild has bid for the battle field.
  gallery.world.Player().Merge("proto.StoredData { guild_info { guild_id: 4 guild_member_role: 1 } }");
  gallery.Open();
  scene::Transition::Jump("gvg_field", std::make_shared<gvg::GvGFieldSceneArgs>(1));
  gallery.player.WaitUntil([] { return gvg::WarSgl::Instance().GetPlayer() != nullptr; });
}

const gallery::WayToScene field("gvg_field", EnterWar);

}  // namespace

TEST_F(Gallery, WarEffects) {
  constexpr int kColumns = 6;
  constexpr float kBuilding = 1.5f;  // the scale of most buildings
  EnterWar(*this);
  player.WaitUntil([] { return gvg::WarSgl::Instance().myState == gvg::eWarState::War; });
  const glm::vec3 middle = gvg::MapUtil::PosToVector3(gvg::WarSgl::Instance().GetPlayer()->nowPos);
  const auto show = [&](const char* name, int trigger, int place, float scale) {
    auto& effect = *figures::Effect::Instance().Play(name, {.trigger = trigger});
    const auto column = static_cast<float>(place % kColumns), row = static_cast<float>(place / kColumns);
    effect.Object().Transform().SetPosition(middle + glm::vec3(column * 44 - 110, 0, 60 - row * 40));
    effect.Object().Transform().SetLocalScale(glm::vec3(scale));
    effect.playSpeed = 0.3f;  // the picture is taken a second later
  };
  const auto isOfBuilding = [](int trigger) { return trigger <= 8 || trigger == 13; };
  for (int trigger = 1; trigger <= 24; ++trigger)
    show(gvg::kGvGEffect01Id, trigger, trigger - 1, isOfBuilding(trigger) ? kBuilding : 1);
  Look("1");
  figures::Effect::Instance().StopAll();
  for (int trigger = 1; trigger <= 5; ++trigger) show(gvg::kGvGEffect02Id, trigger, trigger, 1);
  show(gvg::kGvGDashEffectId, 1, 7, 1);
  Look("2");
}

// Hills with trees, made by the builder of field models.
TEST_F(Gallery, WarFieldModel) {
  constexpr int kCorners = 301;
  Open();
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (root->Name() == "stage") root->SetActive(false);
  }
  auto& field = engine::Build<gvg::FieldObjectRoot>();
  const auto heightAt = [](float x, float z) { return 8 * std::cos((x - 150) / 20) * std::cos((z - 150) / 20); };
  for (int i = 0; i < kCorners * kCorners; ++i) {
    const auto x = static_cast<float>(i % kCorners), z = static_cast<float>(i / kCorners), height = heightAt(x, z);
    field.modelData.vertices.emplace_back(x, height, z);
    constexpr engine::Color kValley{0.3f, 0.5f, 0.3f}, kPeak{0.75f, 0.75f, 0.45f};
    field.modelData.colors.push_back(engine::Lerp(kValley, kPeak, height / 16 + 0.5f).ToBytes());
  }
  field.GenerateFieldModel();

  const auto tree = std::shared_ptr<engine::SceneObject>(std::shared_ptr<void>(), &engine::SceneObject::Make("tree"));
  auto& look = tree->Add<engine::MeshRenderer>();
  look.mesh = std::make_shared<engine::Mesh>(engine::MakeMesh({{.shape = engine::PrimitiveShape::Cylinder,
                                                                .size = {1, 3, 1},
                                                                .position = {0, 1.5f, 0},
                                                                .color = {0.4f, 0.26f, 0.16f}},
                                                               {.shape = engine::PrimitiveShape::Cone,
                                                                .size = {5, 9, 5},
                                                                .position = {0, 7, 0},
                                                                .color = {0.15f, 0.4f, 0.25f}}}));
  look.SetMaterials({std::make_shared<engine::Material>("tree", "Lit")});
  field.propData.prefabs = {{gvg::PropType::Tree, {tree}}};
  for (int i = 0; i < 60; ++i) {
    const auto x = static_cast<float>(i * 47 % 300), z = static_cast<float>(i * 29 % 150);
    tree->Transform().SetPosition({x, heightAt(x, z), z});
    field.propData.propDataList.emplace_back(tree->Transform(), gvg::PropType::Tree, 0);
  }
  field.GeneratePropObjects();

  auto& camera = engine::SceneObject::Make("camera").Add<engine::Camera>();
  camera.depth = 100;
  camera.background = {0.6f, 0.75f, 0.9f};
  camera.Object().Transform().SetPosition({150, 130, -90});
  camera.Object().Transform().LookAt({150, 0, 110});
  Look();
}

TEST_F(Gallery, WarField) {
  EnterWar(*this);
  player.Touch("userInput");  // waits until no dialog covers the field
  Look("countDown");
  const auto walk = [this](gvg::Pos target, int seconds) {
    gvg::WebuSocketManager::Instance().Send(gvg::to_server::FieldTap{target});
    for (int frame = 0; frame < seconds * 60; ++frame) loop.Step(1.0 / 60);
  };
  player.WaitUntil([] { return gvg::WarSgl::Instance().myState == gvg::eWarState::War; });
  gvg::WebuSocketManager::Instance().Send(gvg::to_server::Dash{true});
  walk({940, 1300}, 1);
  Look("dash");
  walk({1040, 985}, 3);
  Look("fortress");
  walk({1000, 1350}, 6);
  engine::simulation::PressAt({1230, 800});
  Look("mill");

  auto& own = gvg::WarSgl::Instance();
  // Sets the materials again and again, because the server sends the real amounts every few seconds.
  rx::SerialDisposable riches;
  riches = engine::FrameLoop::Current().Every(engine::Phase::Update, [&own] {
    const_cast<gvg::Team&>(own.GetTeam()).holdingMaterials = {100, 100, 100, 5, 5, 5};
  });
  Press("buildButtons.0/button");
  Look("building");
  riches.Clear();
  Press("cancel");
  for (const auto message : {gvg::WarSgl::Message::LackMaterial, gvg::WarSgl::Message::ShrineZero})
    own.EnqueueMessage(message);
  Look("messages");
  Press("mapButton");
  Look("map");
  Press("closeButton");
  Press("miniMapButton");
  Look("translucentMap");
  Press("closeButton");
  walk({1110, 1095}, 8);
  Look("behind");
  world.Wars().Defeat(own.playerNo);
  player.WaitUntil([&] { return own.GetPlayer()->deathPenaltySec > 0; });
  Look("defeat");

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
