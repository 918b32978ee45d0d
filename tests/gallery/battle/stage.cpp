/*
 * Poses characters on loaded battle stages without letting them fight, captures them, and then
 * captures the battle's panels on their own. PosedStage loads the map and sets up camera, graphics
 * and effects in its constructor. Characters are then stood on the map's markers, and Frame
 * follows because it hands them to the camera. Both sides are kept in lists whose current sizes
 * choose the marker and id of each newcomer.
 */
#include "app/settings/game_graphics.h"
#include "engine/camera/camera.h"
#include "engine/scene/scene_world.h"
#include "features/battle/stage/battle_stage.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/clock/battle_time_views.h"
#include "features/battle/stage/drops/drop_item_presenter.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "features/battle/stage/standing_character.h"
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"
#include "features/battle/stage/variations/battle_hero_ui_view.h"
#include "features/battle/stage/variations/battle_treasure_ui_view.h"
#include "features/battle/state/rules/battle_character_data.h"
#include "features/battle/state/rules/stage/wave_data.h"
#include "figures/composers/character_composer.h"
#include "figures/data/motion.h"
#include "figures/effects/effect.h"
#include "figures/models/character_model_utility.h"
#include "gallery/gallery.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "support/real_time.h"

namespace battle {
namespace {

// A stage with characters that don't fight.
struct PosedStage {
  static constexpr int kArea = 1;

  PosedStage(Gallery& gallery, uint32_t mapId) : loop(gallery.loop) {
    gallery.Open();
    for (const auto& root : engine::SceneWorld::Current().roots) {
      // Runs before the battle stage is loaded, so only a root that already had this name is
      // hidden.
      if (root->Name() == "stage") root->SetActive(false);
    }
    auto& lens = engine::SceneObject::Make("camera");
    lens.Add<engine::Camera>().depth = -1;
    lens.Add<engine::CameraBrain>();
    const auto loading = BattleStage::Load(mapId);
    // Drives the frame loop until the load is done, because the stage may only be taken from it
    // after that.
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return loading.IsDone(); }));
    stage = loading.Get();
    lens.Add<app::GameGraphics>().Configure(*stage.background, false);
    figures::Effect::Instance().LoadRequestBattleCommon();
    effects = stage.effectView->Initalize(lens);
    stage.effectView->Play();
    stage.mapView->UpdateBattleAreaTransform(kArea);
  }

  // Walks the equipment table in its order and stands an avatar for each row of category 1 until
  // the side has `size` members. The size is a total and not a number to add: with two allies
  // present, AddParty(3) adds one. If the table has too few matching rows, the party stays
  // smaller.
  void AddParty(size_t size) {
    for (const pmaster::Equipment* equipment : master::MasterRepository::Get<pmaster::Equipment>()) {
      if (equipment->equipment_category() == 1 && allies.size() < size)
        Stand(true, *figures::CharacterComposerFactory::Create(figures::CharacterType::Avatar, equipment->id()), 1);
    }
  }

  // Sets the enemy layout first, because Stand asks the map for a marker as each monster arrives.
  // The order of the ids decides the places: on an empty side, {2, 7, 15} puts monster 2 at index
  // 0, 7 at index 1 and 15 at index 2. An id may repeat, since each entry is stood separately.
  void AddMonsters(const std::vector<uint32_t>& ids, int layout) {
    stage.mapView->SetEnemyPosition(kArea, WaveEnemyPositionDataTranslator::Translate(layout, 0));
    for (const uint32_t id : ids) {
      const auto monster = master::Find<pmaster::Monster>(id);
      Stand(false, *figures::CharacterComposerFactory::Create(*monster), monster->model_scale());
    }
  }

  // The side's size before the newcomer joins gives both its marker index and its id. The first
  // ally gets marker 0 and id 1, the first enemy marker 0 and id 1001, the third enemy marker 2
  // and id 1003. The offset keeps the ids of the two sides apart while there are at most 1000
  // allies.
  void Stand(bool isAlly, const figures::ICharacterComposer& composer, float scale) {
    auto& side = isAlly ? allies : enemies;
    const auto loader = composer.LoadModel();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return loader->IsLoaded(); }));
    engine::SceneObject& model = loader->Create();
    const StageMarker marker = stage.mapView->GetModelMarker(kArea, isAlly, static_cast<int>(side.size()));
    figures::CharacterModelUtility::Setup(model, marker.Angles(), DamageTargetPositionType::Human, true);
    figures::CharacterModelUtility::AddFacialAnimation(model);
    model.Transform().SetPosition(marker.position);
    model.Transform().SetRotation(marker.rotation);
    model.Transform().SetLocalScale(glm::vec3(scale));
    // The motion depends on the model and not on its side: a monster with a part named "armR"
    // idles like a humanoid, while a model without one gets the beast motion.
    figures::LoadMotion(model.FindRecursively("armR") ? "Motions/Humanoid/idle" : "Motions/Beast/idle")->Show(model, 0);
    side.push_back(std::make_shared<StandingCharacter>(static_cast<int16_t>(side.size() + (isAlly ? 1 : 1001)), model));
  }

  // Call this once the characters stand, and again when more have joined, as BattleStageRiver
  // does. The reset comes last, when the camera type and both target lists are in place.
  void Frame(figures::CameraType type) {
    stage.camera->UpdateStageMasterData({.positionNo = kArea, .cameraType = type});
    stage.camera->InitializeTargetAlly(allies);
    stage.camera->InitializeTargetEnemy(enemies);
    stage.camera->ResetCamera();
  }

  // Borrowed from the gallery, which must outlive the posed stage.
  engine::FrameLoop& loop;
  BattleStage stage;
  // Holds what the effect view returned, so that the guard lives as long as the posed stage and
  // not just for the constructor.
  rx::Guard effects;
  CameraTargets allies, enemies;
};

TEST_F(Gallery, BattleStageRiver) {
  PosedStage posed(*this, 3000011);
  posed.AddParty(3);
  posed.Frame(figures::CameraType::Dynamic1);
  // The entry camera is shown with the party alone and reset before the monsters join and the view
  // is framed anew.
  posed.stage.camera->SetBattleEntryCamera(PosedStage::kArea);
  Look("entry");

  posed.stage.camera->ResetBattleEntryCamera(PosedStage::kArea);
  posed.AddMonsters({2, 7, 15}, 31);
  posed.Frame(figures::CameraType::Dynamic1);
  DropItemPresenter drops;
  drops.Request(posed.enemies[0]->CharacterTransform().Transform(), {BoxColor::Bronze, BoxColor::Gold});
  // Gives the drops a head start of 1.1 seconds, so they are well under way when the labels begin.
  player.Wait(1.1);
  auto& labels = Show<DamageLabelListView>();
  // Starts a label 0.8 above the model's position: a model standing at height 2 gets its label at
  // 2.8.
  const auto hit = [&](const CameraTargetPtr& character, DamageLabel label) {
    engine::SceneObject& model = character->CharacterTransform();
    labels.Play(label, model.Transform().Position() + glm::vec3(0, 0.8f, 0), model, CharacterSize::M);
  };
  using enum DamageLabel::Type;
  hit(posed.enemies[1], {.isCritical = true, .value = 12480, .isEmphasize = true});
  hit(posed.enemies[2], {.type = DamageHpWeak, .value = 936});
  hit(posed.allies[0], {.value = 214, .isEmphasize = true});
  hit(posed.allies[1], {.type = HealHp, .value = 1500});
  hit(posed.allies[2], {.type = Miss});
  player.Wait(0.25);
  // Stops the scene's time a quarter of a second into the labels, so that drops and labels don't
  // run on while the picture is taken.
  loop.SetTimeScale(0);
  Look("hits");
}

TEST_F(Gallery, BattleStageRuins) {
  PosedStage posed(*this, 3000021);
  posed.AddParty(5);
  posed.AddMonsters({14}, 13);
  posed.Frame(figures::CameraType::Boss);
  Look();
}

TEST_F(Gallery, BattleStageMarsh) {
  PosedStage posed(*this, 3000031);
  posed.AddParty(1);
  posed.AddMonsters({4, 5, 16, 3}, 41);
  posed.Frame(figures::CameraType::Static);
  Look();
}

// Uses the same party, monster, layout and camera for whichever map is given, so the pictures
// differ by the place alone.
void LookAtPlace(Gallery& gallery, uint32_t mapId) {
  PosedStage posed(gallery, mapId);
  posed.AddParty(3);
  posed.AddMonsters({14}, 13);
  posed.Frame(figures::CameraType::Boss);
  gallery.Look();
}

TEST_F(Gallery, BattleStageCave) { LookAtPlace(*this, 3000041); }
TEST_F(Gallery, BattleStageEvening) { LookAtPlace(*this, 3000051); }
TEST_F(Gallery, BattleStageHall) { LookAtPlace(*this, 3000061); }
TEST_F(Gallery, BattleStagePass) { LookAtPlace(*this, 3000071); }
TEST_F(Gallery, BattleStageTowerByDay) { LookAtPlace(*this, 3000081); }
TEST_F(Gallery, BattleStageTowerAtSunset) { LookAtPlace(*this, 3000091); }
TEST_F(Gallery, BattleStageTowerByNight) { LookAtPlace(*this, 3000101); }
TEST_F(Gallery, BattleStageArchive) { LookAtPlace(*this, 3000111); }
TEST_F(Gallery, BattleStageMarshWithoutLight) { LookAtPlace(*this, 3000121); }
TEST_F(Gallery, BattleStageCaveWithoutLight) { LookAtPlace(*this, 3000131); }
TEST_F(Gallery, BattleStageCaveWithARiver) { LookAtPlace(*this, 3000141); }

TEST_F(Gallery, BattleStagePanels) {
  auto& clock = Show<BattleBasicTimeLimitView>(R"({ "@active": true, "@at": "UpperLeft", "@margin": "large" })");
  clock.SetLimitTime(180);
  auto& hero = Show<BattleHeroUIView>(R"({ "@active": true, "@at": "MiddleLeft", "@margin": "large" })");
  hero.SetCount(0);
  hero.SetChargeCount(2, 2);
  hero.SetPrice(50, false);
  hero.SetCanCharge(false);

  auto& treasure = Show<BattleTreasureUIView>(R"({ "@at": "MiddleCenter" })");
  // The five values fall from 1 to 0, and the ratio of 0.5 given below lies between the third,
  // 0.6, and the fourth, 0.4.
  treasure.Setup({1, 0.8f, 0.6f, 0.4f, 0});
  treasure.SetTotals(128400, 9200);
  treasure.UpdateRank(0.5f);

  auto& escort = Show<BattleFieldGimickStatusView>(R"({ "@active": true, "@at": "MiddleRight", "@margin": "large" })");
  escort.Setup({{.characterName = "Surveyor"}, 8200, 12000}, 3);
  escort.SetStatusMessage("Guarded");
  // The rounds are put in different states for one picture: round 0 has succeeded, and round 1,
  // the current one, is at 0.4 of its cast.
  escort.Round(0).SkillSuccess();
  escort.Round(1).SetCastRatio(0.4f);
  escort.SetCurrentRound(1);
  Look();
}

}  // namespace
}  // namespace battle
