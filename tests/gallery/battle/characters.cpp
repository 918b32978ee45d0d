/*
 * Builds a battle scene from its real parts, without a server, and takes pictures of two allies
 * and two wolves fighting. The stage and camera are loaded first, then the supplier, creator and
 * presenters are wired around one BattleFieldData, and the flow creates the characters through
 * them. After that the test plays the part of the battle logic: it taps, moves and wounds
 * characters directly. Time is stopped for the pictures of the blows and the flashes, and runs on
 * for the deaths.
 */
#include "engine/camera/camera.h"
#include "engine/scene/scene_world.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/characters/creation/character_create_flow.h"
#include "features/battle/characters/creation/special_monster_presenter.h"
#include "features/battle/characters/presentation/character_presenter.h"
#include "features/battle/characters/presentation/character_status_binder.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/stage/battle_stage.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/drops/drop_item_presenter.h"
#include "features/battle/stage/hits/boss_hate_target_presenter.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "features/battle/stage/screen/screen_flash_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "gallery/gallery.h"
#include "support/pointer.h"
#include "support/real_time.h"

namespace battle {
namespace {

// The single character starts with 900 of 900 HP, which the wounds later in the test are measured
// against. Only isAllyMember decides between a human avatar and a beast monster.
DeckPtr DeckOfOne(int16_t id, std::string name, DeckTypes types) {
  CharacterDefinition definition{.id = id, .characterName = std::move(name), .level = 12, .jobId = 1};
  definition.types.source = types.isAllyMember ? CharacterSource::Avatar : CharacterSource::Monster;
  definition.types.race = types.isAllyMember ? proto::Race::Human : proto::Race::Beast;
  return std::make_shared<BattleDeckData>(
      id, 0, std::vector{std::make_shared<BattleCharacterData>(definition, 900, 900)}, types);
}

// Lowers the server's HP and the displayed HP by the same amount before the character reacts, so
// the two values stay in step. There is no lower limit here; callers keep the sum of damage within
// the 900 HP.
void Wound(BattleCharacterController& character, int damage) {
  character.Data().hp.SetCurrent(character.Data().hp.ServerValue() - damage);
  character.Data().hp.DisplaySubtract(damage);
  character.OnDamageHp(0, damage, false, 0, true);
}

TEST_F(Gallery, BattleCharactersTradeBlows) {
  // Steps the loop in real time until the task is done and hands back its result, which lets
  // asynchronous loading and movement read as plain sequential calls.
  const auto finish = [this](const auto& task) {
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return task.IsDone(); }));
    return task.Get();
  };
  auto& hud = Show<BattleUIView>(R"({ "@at": "Fill" })");
  // Done before the battle stage is loaded, so this loop cannot switch off a root which that load
  // brings in.
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (root->Name() == "stage") root->SetActive(false);
  }
  auto& lens = engine::SceneObject::Make("camera");
  lens.Add<engine::Camera>().depth = -1;
  auto& brain = lens.Add<engine::CameraBrain>();
  const BattleStage stage = finish(BattleStage::Load(3000011));
  // The guard has to live until the last picture, because destroying it ends what Initalize set up
  // on the camera.
  const rx::Guard look = stage.effectView->Initalize(lens);
  figures::Effect::Instance().LoadRequestBattleCommon();
  stage.mapView->UpdateBattleAreaTransform(0);
  stage.mapView->SetEnemyPosition(0, WaveEnemyPositionDataTranslator::Translate(21, 0));

  BattleFieldData field(TeamData::Create(), {}, std::vector<WaveData>(2), 1, 0);
  CharacterSupplier supplier(field, 1);
  StageEffectInteractor stageEffect(field, supplier, *hud.Object().GetInChildren<ScreenFlashView>(), *stage.mapView);
  CharacterArrangement arrangement(*stage.mapView);
  SpecialMonsterPresenter specialMonsters(supplier);
  const BattleCharacterCreator creator(stageEffect, {}, &brain);
  CharacterCreateFlow flow(creator, arrangement, supplier, field, specialMonsters);
  DropItemPresenter drops;
  BattleVariationUI variation;
  BossHateTargetPresenter bossHate(supplier);
  const CharacterStatusBinder binder(hud, supplier, bossHate, BattleVariationOption::Default(), false);
  // The callback refers to binder, so binder must be declared before presenter: locals are
  // destroyed in reverse order, and the presenter goes first.
  const CharacterPresenter presenter(supplier, field, *stage.camera, drops, variation, BattleVariationOption::Default(),
                                     {.bindStatusViews = [&](const ControllerPtr& one) { binder.Bind(one); }});

  // Both monsters share the look of monster 15, while allies get avatar 10000 plus their id, that
  // is 10001 for Mira and 10002 for Tam.
  const auto composers = [](size_t, const BattleCharacterData& data) {
    using figures::CharacterComposerFactory;
    return data.IsMonster() ? CharacterComposerFactory::CreateFromMonsterId(15)
                            : CharacterComposerFactory::Create(figures::CharacterType::Avatar, 10000u + data.id);
  };
  // Each creation is finished before the next begins. The order allies 1 and 2, then enemies 1001
  // and 1002, is the one in which the controllers are picked out by index further down.
  finish(flow.CreateAllyAsync(DeckOfOne(1, "Mira", {.isAllyMember = true, .isPlayer = true}), composers));
  finish(flow.CreateAllyAsync(DeckOfOne(2, "Tam", {.isAllyMember = true}), composers));
  for (const int16_t id : {1001, 1002}) finish(flow.CreateEnemyAsync(DeckOfOne(id, "Fen wolf", {}), composers, false));
  arrangement.SetContactPosition(0);
  for (const ControllerPtr& character : supplier.CharacterControllers()) {
    character->ShowModel(ModelHideType::Create);
    character->SaveInitialOrientation();
    character->StartWave();
  }
  stage.camera->UpdateStageMasterData(field.CurrentWave());
  // The camera takes its targets from the supplier, so this has to wait until both teams have been
  // created and placed.
  stage.camera->InitializeTargetAlly(supplier.GetControllersOf(field.AllyTeam()));
  stage.camera->InitializeTargetEnemy(supplier.GetControllersOf(field.EnemyTeam()));
  stage.camera->ResetCamera();
  hud.SkipMenuObjectsAnimation(true, true);

  const auto all = supplier.CharacterControllers();
  auto &mira = *all[0], &tam = *all[1], &prey = *all[2], &biter = *all[3];
  // A tap is only reported by the character. This subscription turns it into a targeting, which in
  // turn drives ObserveTargetSelected and sets isSelected.
  const rx::Guard taps(prey.CharacterTappedAsObservable().Subscribe([&](auto) { prey.OnTargetedFromUser(); }));
  bool isSelected = false;
  const rx::Guard selection(prey.ObserveTargetSelected().Subscribe([&](bool value) { isSelected = value; }));
  player.Wait(0.5);
  // The position is read after the wait and projected at once, so the tap lands where the wolf is
  // now drawn.
  const glm::vec3 spine = prey.GetLocation(figures::LocationType::EffectSpineCenter).Transform().Position();
  const glm::vec2 onScreen = CameraManager::ConvertPositionWorldToScreen(spine);
  // A drag that starts and ends on the same point is a tap.
  support::Drag(onScreen, onScreen);
  EXPECT_TRUE(isSelected);

  mira.OnDash();
  // The dash is started but not awaited yet, so it runs while the loop is stepped for the other
  // wolf's move. Both take 0.2 seconds and overlap.
  const auto dash = mira.DashAttackToTarget(mira.ContactArea().GetMeleePositon(prey.ContactArea()), {}, 0.2f);
  finish(biter.MoveToTarget(biter.ContactArea().GetMeleePositon(tam.ContactArea()), 0.2f));
  finish(dash);
  // The drop is reserved while the wolf is alive, ahead of the blow that brings its HP to 0.
  prey.ReserveDropReawrd({1, 3});
  Wound(prey, 400);
  Wound(tam, 250);
  player.Wait(0.25);
  // With time stopped, the three pictures show the same moment and differ only in the flash.
  loop.SetTimeScale(0);
  Look("blows");
  auto& flash = *hud.Object().GetInChildren<ScreenFlashView>();
  flash.FlashEnable(engine::kWhite, figures::FadeMode::Default);
  Look("flash");
  flash.FlashEnable({0, 0.4f, 0.5f}, figures::FadeMode::Burn);
  Look("burn");
  flash.FlashDisable();

  loop.SetTimeScale(1);
  // These blows use up the rest: 900 - 400 - 500 = 0 for the wolf and 900 - 250 - 650 = 0 for Tam.
  Wound(prey, 500);
  Wound(tam, 650);
  player.Wait(2.5);
  Look("fallen");
}

}  // namespace
}  // namespace battle
