/*
 * Sets up characters in rows and pictures them: avatars, monsters, skins, motions and effects.
 * Each test makes a Meadow, which opens the client and adds its own camera, and then calls Stand
 * for each character. Stand steps the frame loop until the model has loaded, so time passes with
 * each call, which matters to whatever is already moving. The master tables supply the avatars and
 * monsters.
 */
#include <set>

#include "app/stored_data/stored_context.h"
#include "engine/camera/camera.h"
#include "engine/scene/scene_world.h"
#include "figures/avatars/avatar_equipment.h"
#include "figures/composers/character_composer.h"
#include "figures/data/motion.h"
#include "figures/effects/effect.h"
#include "figures/models/character_model_utility.h"
#include "gallery/gallery.h"
#include "master/master_repository.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "support/real_time.h"

namespace figures {
namespace {

using engine::SceneObject;

// Rows of characters on a meadow, seen from the front.
struct Meadow {
  // The camera's height and distance grow with the width, so that wider rows still fit: 11 puts it
  // at height 6.6 and 22 in front. The root called "stage" is hidden to keep it out of the
  // picture.
  Meadow(Gallery& gallery, float width) : loop(gallery.loop) {
    gallery.Open();
    for (const auto& root : engine::SceneWorld::Current().roots) {
      if (root->Name() == "stage") root->SetActive(false);
    }
    auto& camera = SceneObject::Make("camera").Add<engine::Camera>();
    camera.fieldOfView = 20;
    camera.depth = 100;
    camera.background = {0.56f, 0.68f, 0.6f};
    camera.Object().Transform().SetPosition({0, width * 0.6f, -width * 2});
    camera.Object().Transform().LookAt({0, 1, 0});
  }

  // Loads the composer's model, places it and shows the motion at the given time. The z is
  // negated, so a larger one stands nearer to the camera: 3.5 becomes -3.5, on the camera's side.
  // A model that fails to load in time marks the test as failed, but doesn't end it here.
  SceneObject& Stand(const ICharacterComposer& composer, float x, float z, const std::string& motion, double time = 0) {
    const ModelLoaderPtr loader = composer.LoadModel();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return loader->IsLoaded(); }));
    SceneObject& model = loader->Create();
    CharacterModelUtility::Setup(model, {0, -25, 0}, DamageTargetPositionType::Human, true);
    CharacterModelUtility::AddFacialAnimation(model);
    model.Transform().SetPosition({x, 0, -z});
    LoadMotion("Motions/" + motion)->Show(model, time);
    return model;
  }

  // Makes one avatar composer for each piece of equipment of category 1, in the table's order.
  // Each call builds the list anew.
  static std::vector<ComposerPtr> Fronts() {
    std::vector<ComposerPtr> avatars;
    for (const pmaster::Equipment* equipment : master::MasterRepository::Get<pmaster::Equipment>()) {
      if (equipment->equipment_category() == 1)
        avatars.push_back(CharacterComposerFactory::Create(CharacterType::Avatar, equipment->id()));
    }
    return avatars;
  }

  engine::FrameLoop& loop;
};

TEST_F(Gallery, FigureAvatars) {
  Meadow meadow(*this, 11);
  const auto avatars = Meadow::Fronts();
  // Takes at most 14 avatars, seven to a row and the first seven in front. In each row x runs from
  // -4.35 to 4.35, which centres it.
  for (size_t i = 0; i < std::min<size_t>(avatars.size(), 14); ++i)
    meadow.Stand(*avatars[i], float(i % 7) * 1.45f - 4.35f, i < 7 ? 3.5f : -3.5f, "Humanoid/idle");
  Look();
}

TEST_F(Gallery, FigureMonsters) {
  Meadow meadow(*this, 15);
  // The small ones stand in front.
  std::multimap<uint32_t, const pmaster::Monster*> bySize;
  // Several monsters can share a model. The first insertion of an id succeeds, so each model
  // appears once, with the first monster that uses it.
  std::set<uint32_t> models;
  for (const pmaster::Monster* monster : master::MasterRepository::Get<pmaster::Monster>()) {
    if (monster->character_type() == 3 && models.insert(monster->model_id()).second)
      bySize.emplace(monster->size(), monster);
  }
  int place = 0;
  for (const auto& [size, monster] : bySize) {
    // The front row holds places 0 to 10 and each row behind it six. Place 10 stands at x 6.8, and
    // place 17 opens row 2 at x -7.5. Each row lies 10 further back than the one before.
    const int row = place < 11 ? 0 : 1 + (place - 11) / 6;
    const float x = row == 0 ? float(place) * 1.36f - 6.8f : float((place - 11) % 6) * 3 - 7.5f;
    SceneObject& model =
        meadow.Stand(*CharacterComposerFactory::Create(*monster), x, 6 - float(row) * 10, "Beast/idle");
    // A model with a part called armR is given the humanoid idle motion after the beast one from
    // Stand.
    if (model.FindRecursively("armR")) LoadMotion("Motions/Humanoid/idle")->Show(model, 0);
    model.Transform().SetLocalScale(glm::vec3(monster->model_scale()));
    ++place;
  }
  Look();
}

// The sample player without skins, with each kind of skin, and with all of them.
TEST_F(Gallery, FigureSkins) {
  Meadow meadow(*this, 8);
  meadow.Stand(AvatarComposer(AvatarEquipment::CreateFromStoredData(app::StoredContext::Instance())), -3.25f, 0,
               "Humanoid/idle");
  float x = -3.25f;
  // The first four values set one bit each, and 27 is their sum, 1 + 2 + 8 + 16. The ids in the
  // outfit stay the same, so the figures differ by this value alone.
  for (const uint32_t shown : {1, 2, 8, 16, 27}) {
    x += 1.3f;
    const MasterOutfit outfit{10001, 80001, 81001, 0, 82001, 83001, shown};
    meadow.Stand(AvatarComposer(AvatarEquipment::CreateFromMasterEquipment(outfit)), x, 0, "Humanoid/idle");
  }
  Look();
}

TEST_F(Gallery, FigureMotions) {
  Meadow meadow(*this, 14);
  // Pairs a motion with the time at which it is shown. Slash appears twice, at 0.2 and 0.35, to
  // show two phases of it.
  const std::pair<const char*, double> poses[] = {{"run", 0},     {"slash", 0.2}, {"slash", 0.35}, {"thrust", 0.35},
                                                  {"shoot", 0.2}, {"spell", 0.3}, {"cast", 0},     {"raise", 0.4},
                                                  {"hit", 0.1},   {"sick", 0},    {"lie", 0},      {"win", 1}};
  const ComposerPtr avatar = Meadow::Fronts().at(0);
  // Two rows of six, with x from -5.25 to 5.25. The figures are turned by 115 degrees after Stand,
  // so that the movements are seen from the side.
  for (size_t i = 0; i < std::size(poses); ++i) {
    meadow
        .Stand(*avatar, float(i % 6) * 2.1f - 5.25f, i < 6 ? 4 : -4, std::string("Humanoid/") + poses[i].first,
               poses[i].second)
        .Transform()
        .SetAngles({0, 115, 0});
  }
  Look();
}

TEST_F(Gallery, FigureEffects) {
  Meadow meadow(*this, 14);
  // Requested before the models are loaded, so that the effects can arrive while Stand steps the
  // loop.
  Effect::Instance().LoadRequestBattleCommon();
  const std::tuple<const char*, int, float> shown[] = {{"400000001", 2, 1}, {"400000001", 3, 1}, {"400000001", 4, 0},
                                                       {"400000001", 5, 1}, {"400000001", 6, 1}, {"400000003", 2, 0},
                                                       {"400000002", 1, 0}, {"400000002", 3, 0}, {"400000002", 4, 0},
                                                       {"400000002", 6, 1}, {"400000002", 8, 0}, {"400000005", 4, 1}};
  std::vector<SceneObject*> models;
  for (size_t i = 0; i < std::size(shown); ++i)
    models.push_back(
        &meadow.Stand(*Meadow::Fronts().at(0), float(i % 6) * 2.2f - 5.5f, i < 6 ? 4 : -4, "Humanoid/idle"));
  // The effects start in a loop of their own, after the last model stands. Started between the
  // calls of Stand, the earlier ones would be further on than the later ones when the picture is
  // taken.
  for (size_t i = 0; i < std::size(shown); ++i) {
    const auto& [name, trigger, height] = shown[i];
    engine::VfxInstance& effect = *Effect::Instance().Play(name, {.trigger = trigger});
    effect.Object().Transform().SetPosition(models[i]->Transform().Position() + glm::vec3(0, height, 0));
    // At these speeds a raised effect has played about 0.12 seconds by then and one on the ground
    // about 0.35.
    effect.playSpeed = height > 0 ? 0.12f : 0.35f;  // the picture is taken a second later
  }
  Look();
}

}  // namespace
}  // namespace figures
