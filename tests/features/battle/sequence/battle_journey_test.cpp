/*
 * Plays whole battles in the client against a simulated server, from entering to the result scene
 * or back to the field. The usual path is to prepare settings, player data and the server's
 * orders, open the battle with support::OpenBattle, wait for a wave, and then steer with calls
 * such as WinWave, ForceWin, ForceLoss, HangUp or Script. Many tests freeze the server's battle to
 * choose the moment of each change themselves. Battle() shows what the client displays, while
 * Stored() and LastFight() give the server's view, and the two must agree in the end. The last
 * suite floods a battle with random events.
 */
#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "app/save_data/save_data.h"
#include "engine/camera/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/log.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "features/battle/commands/possession/possession_view.h"
#include "features/battle/entry/room/battle_room.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/hud/notices/intrude_message_view.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "features/economy/offers/rules/special_shop_context.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/all.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/events/data_packers.h"
#include "support/battle_entry.h"
#include "support/expected_error.h"
#include "support/heard_sounds.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"

namespace battle {
namespace {

using realtime::EvCode;
using realtime::RaiseEvent;

struct BattleJourney : support::JourneyTest {
  // The battles are entered from this scene, and it is also where a player lands who gives up or
  // is thrown out.
  BattleJourney() { Open("field_normal"); }

  // Valid only while a battle is running. References taken from it belong to that battle and must
  // not be used for the next one.
  static BattleComposition& Battle() { return engine::Checked(support::RunningBattle())->Parts(); }
  void WaitForWave(int wave) { support::WaitForWave(*this, wave); }
  static void PlayAutomatically() {
    // The player's side then fights without input and at high speed, which keeps the unfrozen
    // tests short.
    RaiseEvent::SendSelf(EvCode::AutoModeInput, static_cast<uint8_t>(AutoMode::FullAutoSwitchOn));
    RaiseEvent::SendAll(EvCode::SpeedInput, static_cast<uint8_t>(HighSpeed::High));
  }

  // Waits until the screen has shown all events of the server.
  void ExpectShownHpToBeTheReferees() {
    // The client shows events later than the server decides them. Comparing HP earlier would find
    // hits that are still waiting to be shown.
    WaitUntil([] { return Battle().field.Status() == BattleStatus::Exit && Battle().Enemies().empty(); });
    EXPECT_EQ(support::RunningBattle()->ReserveOperationCount(), 0);
    // The id of the deck finds the same ally on both sides.
    for (const auto& ally : Battle().Allies())
      EXPECT_EQ(ally->Data().hp.Current(), world.Battles().LastFight()->Find(ally->GetId())->Front().hp);
  }
};

TEST_F(BattleJourney, ThreeWavesWithABossAreWon) {
  const uint64_t exp = Stored().job().list().at(1).exp();
  support::OpenBattle(*this);
  WaitForWave(1);
  PlayAutomatically();
  WaitForWave(2);
  WaitForWave(3);
  EXPECT_TRUE(Battle().Enemies().front()->Data().IsBoss());
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
  EXPECT_GT(Stored().job().list().at(1).exp(), exp);
  // One victory must be reported exactly once.
  EXPECT_EQ(Requests("/battle/clear"), 1);
}

TEST_F(BattleJourney, BossEntranceHasACloseUpAndAName) {
  support::OpenBattle(*this);
  // The boss comes in the third wave, so the first two are won by order.
  for (const int wave : {1, 2}) {
    WaitForWave(wave);
    world.Battles().WinWave();
  }
  const auto& name = Battle().uiView.appearBossNameView->Object();
  // The name marks the entrance, before the third wave has started. The state, the close-up and
  // the camera distance have to be checked at this moment, as they are gone once the wave runs.
  WaitUntil([&name] { return name.IsActive(); });
  const auto boss = Battle().Enemies().front();
  EXPECT_TRUE(boss->IsState(CharacterState::Appear));
  EXPECT_TRUE(boss->IsPlayingSkillCutin());
  constexpr float kCloseUp = 8;
  EXPECT_LT(glm::distance(engine::Camera::Main()->Object().Transform().Position(), boss->GetBasePosition()), kCloseUp);
  WaitForWave(3);
  EXPECT_FALSE(name.IsActive());
  EXPECT_FALSE(boss->IsPlayingSkillCutin());
}

TEST_F(BattleJourney, DeadMonstersDissolveSlowly) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, 111012);
  for (const int wave : {1, 2}) {  // the second one has a boss
    WaitForWave(wave);
    const auto monster = Battle().Enemies().front();
    // Fetched while the monster is alive, because the list of enemies changes with its death.
    const auto material =
        monster->ActiveCharacter().Model().GetInChildren<engine::SkinnedMeshRenderer>()->Materials()[0];
    const auto dissolution = [&material] { return material->Get<float>("_DissolutionLevel"); };
    world.Battles().WinWave();
    // Stops at the first value above 0. If the monster vanished at once, that value would already
    // be 1 and miss the limit of 0.5.
    WaitUntil([&] { return dissolution() > 0; });
    EXPECT_LT(dissolution(), 0.5f) << wave;
  }
}

TEST_F(BattleJourney, DefeatByBossShowsAdvice) {
  // The result has to stay open for the advice to be read.
  app::SaveData::Instance().SetData(app::SaveDataKey::ConfigurationsBattleResultAuto, false);
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, 111012);
  WaitForWave(1);
  world.Battles().WinWave();
  WaitForWave(2);
  // Has to listen before the loss, or the cue could be missed.
  const support::HeardSounds heard;
  world.Battles().ForceLoss();
  WaitForText("stop its long cast");
  WaitUntil([&] { return std::ranges::count(heard.cues, "bgm_battle_result") > 0; });  // while one reads it
}

// The parameter is the player's setting for the skill camera, so the test runs once with it off
// and once with it on.
struct SkillCloseUps : BattleJourney, testing::WithParamInterface<bool> {};

TEST_P(SkillCloseUps, FollowTheSetting) {
  app::SaveData::Instance().SetData(app::SaveDataKey::ConfigurationsBattleSkillCutinCamera, GetParam());
  // The deck decides which skills the hero has, and the index 2 below relies on it. It must be
  // stored before the battle is entered.
  world.Player().Merge(R"(proto.StoredData {
    job_deck { list { key: 1 value { id: 1 idx: 1 job_id: 1 line1_main_front: 516 line1_main_rear: 502 } } } })");
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  const auto hero = Battle().supplier.PlayerController();
  const auto& hailstorm = hero->Data().skills.at(2);
  // Keeps a close-up that was seen at any time, since it is over again when the hero is checked.
  // The flag is declared before the subscription that writes to it and so outlives it.
  bool isFilmed = false;
  const rx::Guard films(hero->ObservePlayingSkillCutIn().Subscribe([&](bool playing) { isFilmed |= playing; }));
  RaiseEvent::SendSelf(EvCode::SkillInput, realtime::SkillDataPacker::Pack(0, hailstorm.id));
  // The hero is also in the default state before the skill starts. Without this wait, the next one
  // would be satisfied at once.
  WaitUntil([&] { return hero->IsState(hailstorm.stateName); });
  WaitUntil([&] { return hero->IsDefaultState(); });
  EXPECT_EQ(isFilmed, GetParam());
  EXPECT_FALSE(hero->IsPlayingSkillCutin());
}

INSTANTIATE_TEST_SUITE_P(BattleJourney, SkillCloseUps, testing::Bool());

// The player's target makes the attacker turn in each frame, which must not move it.
TEST_F(BattleJourney, MeleeAttackerStaysAtItsTargetUntilReturnPhase) {
  support::OpenBattle(*this);
  WaitForWave(1);
  PlayAutomatically();
  const auto fighter = Battle().supplier.PlayerController();
  // Counts the frames in which the attacker has a target and stands idle between its attacks.
  int restsAway = 0;
  // Ends after ten such frames, after 600 frames (ten seconds), or as soon as the battle leaves
  // its normal state.
  for (int frame = 0; frame < 600 && restsAway < 10 && Battle().field.Status() == BattleStatus::Battle; ++frame) {
    // Set again in each frame, because the first enemy may have died in the meantime.
    if (!Battle().Enemies().empty()) fighter->Deck()->target.enemyId = Battle().Enemies().front()->GetId();
    player.Wait(1.0 / 60);
    // Without a target or in the middle of an action, the position proves nothing.
    if (fighter->targetController.expired() || !fighter->IsDefaultState()) continue;
    ++restsAway;
    // Half a unit from its place at the start of the wave is enough to show that it hasn't gone
    // back.
    ASSERT_GT(glm::distance(fighter->GetBasePosition(), fighter->waveInitializePosition), 0.5f);
  }
  // If the loop had met no such frame, it would have checked nothing.
  EXPECT_GT(restsAway, 0);
}

TEST_F(BattleJourney, FallenPlayerContinuesAndWins) {
  const auto orbs = Stored().currency().red_orb();
  world.Battles().isFrozen = true;
  // Ordered before the battle opens, so the player falls without any help from the test.
  world.Battles().ForceLoss();
  support::OpenBattle(*this);
  // The offer is accepted in two steps: the first button chooses to pay, the second confirms.
  // Together they must cost 100 orbs.
  player.Touch("currencyButton");
  EXPECT_TRUE(Battle().supplier.PlayerController()->Deck()->IsAllDead());
  player.Touch("positiveButton");
  WaitUntil([] { return Battle().supplier.PlayerController()->IsDefaultState(); });
  EXPECT_EQ(Stored().currency().red_orb(), orbs - 100);

  // Replaces the order to lose, so that the revived player can finish the battle.
  world.Battles().ForceWin();
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, FallenPlayerSharesTheVictory) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  // All characters of the deck have to fall before the offer to continue appears. This happens
  // only in the client; the server isn't told.
  for (const auto& fallen : Battle().supplier.PlayerController()->Deck()->characters) {
    fallen->hp.SetCurrent(0);
    fallen->hp.DisplaySync();
  }
  const auto& offer = Battle().uiView.battleFailureView->Object();
  EXPECT_TRUE(offer.IsActive());
  world.Battles().ForceWin();
  // The victory must raise the fallen player for the winning pose and take the offer away,
  // although nobody has answered it.
  WaitUntil([] { return Battle().supplier.PlayerController()->IsState(CharacterState::Win); });
  EXPECT_FALSE(offer.IsActive());
}

TEST_F(BattleJourney, FallenPlayerGivesUp) {
  world.Battles().isFrozen = true;
  world.Battles().ForceLoss();
  support::OpenBattle(*this);
  player.Touch("retireButton");
  player.Touch("positiveButton");
  WaitForScene("field_normal");
  // Giving up must close the player's membership on the server and must not be reported as a
  // cleared battle.
  EXPECT_EQ(Stored().battle_member().status(), "close");
  EXPECT_EQ(Requests("/battle/clear"), 0);
}

TEST_F(BattleJourney, ServerErrorLeadsHomeAndTheNextBattleWorks) {
  const support::ExpectedError error("the battle is full");
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  // Four guests are more than the battle can hold. The server's error about it has to lead the
  // player home.
  for (int guests = 0; guests < 4; ++guests) {
    world.Battles().AddGuest();
    player.Wait(1);
  }
  WaitForScene("field_normal");
  Settle();
  EXPECT_EQ(Stored().battle_member().status(), "close");

  BattleReady::Instance().On();
  // Nothing of the broken battle may remain that would stop this one from running through to its
  // result.
  world.Battles().ForceWin();
  support::OpenBattle(*this);
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, DisconnectedPlayerResumesAndWins) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  world.Battles().HangUp(Stored().player().id());
  // The client has rejoined the running fight when this event arrives. The wave must go on as if
  // nothing had happened.
  Await(engine::FirstOf(RaiseEvent::ObserveEventWithCode(EvCode::MidwayStart)));
  EXPECT_EQ(Battle().field.Status(), BattleStatus::Battle);

  // After the second disconnection, the client has missed the end of the wave.
  world.Battles().WinWave();
  WaitUntil([] { return Battle().field.Status() != BattleStatus::Battle; });
  world.Battles().HangUp(Stored().player().id());
  WaitForWave(2);
  // Team(false) is the enemy side. A client that had kept the old wave could show another number
  // of enemies.
  EXPECT_EQ(Battle().Enemies().size(), world.Battles().LastFight()->Team(false).size());

  world.Battles().ForceWin();
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, DeadEnemiesAreHiddenForAMidwayPlayer) {
  world.Battles().isFrozen = true;
  // The arguments are changed before the scene receives them. The response is copied first and
  // then replaced, so the original stays as the server sent it.
  support::OpenBattle(*this, sample::kBossStage, [](scene::BattleSceneArgs& args) {
    const auto response = std::make_shared<messages::BattleEnterResponse>(*args.response);
    response->teams[1].front().characters.front().currentHp = 0;
    args.response = response;
  });
  WaitForWave(1);
  // The dead enemy still gets a controller, found by its id. Only its model is hidden.
  const auto fallen = Battle().supplier.GetCharacterController(Battle().setup.args->response->teams[1].front().id);
  ASSERT_TRUE(fallen);
  EXPECT_TRUE(fallen->ActiveCharacter().IsHideFlag(ModelHideType::Dead));
}

TEST_F(BattleJourney, ResumeSealsSkillsOfTheNewActiveCharacter) {
  auto& battles = world.Battles();
  battles.isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  const auto& deck = *Battle().supplier.PlayerController()->Deck();
  // Both characters start with a sealed skill 1, so the resume has one seal to remove and one to
  // keep.
  for (const auto& character : deck.characters) character->FindSkillCommandFromNumber(1)->Seal(SealFlag::T1);
  auto entry = *Battle().setup.args->response;
  // The answer makes character 1 the active one and seals its skill 1. Character 0 isn't mentioned
  // and has to lose its seal.
  entry.teams[0][0].activeIndex = 1;
  entry.resume.skillCommandResume.sealNumbers = {1};
  battles.Script(0, EvCode::ResumeEntry, entry);
  // The resume has been applied only when this event arrives; earlier, the old values could still
  // be read.
  Await(engine::FirstOf(RaiseEvent::ObserveEventWithCode(EvCode::MidwayReady)));
  EXPECT_EQ(deck.activeIndex.Value(), 1);
  EXPECT_FALSE(deck.FindCharacter(0).FindSkillCommandFromNumber(1)->sealFlag.IsSeal());
  EXPECT_TRUE(deck.FindCharacter(1).FindSkillCommandFromNumber(1)->sealFlag.IsSeal());
}

TEST_F(BattleJourney, DelayedDeathIsShownAtTheEndOfTheWave) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  auto& character = Battle().supplier.PlayerController()->Data();
  // Holds back the display of a death. The hold must have ended with the wave, so that 0 HP in the
  // second wave leads to the dead state again.
  character.hp.SetDisapprovalDeath(true);
  world.Battles().WinWave();
  WaitForWave(2);
  character.hp.SetCurrent(0);
  character.hp.DisplaySync();
  WaitUntil([] { return Battle().supplier.PlayerController()->IsDoneDeadState(); });
}

TEST_F(BattleJourney, DeadAlliesReappearAfterAnInterruptedWaveMove) {
  auto& battles = world.Battles();
  battles.isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  battles.AddGuest();
  // A guest is listed as an ally before its figure can be seen. The test needs a visible one that
  // it can let fall.
  WaitUntil([] { return Battle().Allies().back()->ActiveCharacter().IsVisible() && Battle().Allies().size() > 1; });
  const auto fallen = Battle().Allies().back();
  fallen->Data().hp.SetCurrent(0);
  fallen->Data().hp.DisplaySync();
  battles.WinWave();
  // The flag shows that the party is on its way to the next wave, which is the moment the resume
  // has to interrupt.
  WaitUntil([&] { return fallen->ActiveCharacter().IsHideFlag(ModelHideType::Move); });
  auto entry = *Battle().setup.args->response;  // as if the server had reached the next wave
  entry.startWave = 3;
  // The entry dates from before the guest joined, so its deck is added by hand. The server wasn't
  // told of the fall, which is why the guest has to be visible again at the end.
  entry.teams[0].push_back(battles.LastFight()->Find(fallen->GetId())->ToResponse());
  entry.teams[1].resize(1);
  realtime::RealtimeClient::Current().events.OnNext({EvCode::ResumeEntry, entry});
  WaitForWave(2);
  EXPECT_TRUE(fallen->ActiveCharacter().IsVisible());
}

// The party leaves the area and enters it again while the screen is black.
TEST_F(BattleJourney, NextWaveMayUseTheSameArea) {
  // The shared tables are read-only, so a full copy is changed and put in their place before the
  // battle reads them.
  const auto tables =
      std::make_shared<pmaster::All>(dynamic_cast<const pmaster::All&>(master::MasterRepository::Data().All()));
  // Every round of the stage now takes place in area 1, so each move between waves leads back to
  // where it began.
  for (auto& round : *tables->mutable_stage_sequence())
    if (round.stage_id() == sample::kBossStage) round.set_position_no(1);
  master::MasterRepository::Set(std::make_shared<master::MasterData>(tables));

  auto& battles = world.Battles();
  battles.isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  const auto player = Battle().Allies().front();
  const glm::vec3 place = player->GetBasePosition();
  const auto& black = Battle().uiView.screenFade->Object();
  EXPECT_FALSE(black.IsActive());
  battles.WinWave();
  // The screen is black only during the move: not before the wave is won, and no longer when the
  // next one starts.
  WaitUntil([&] { return black.IsActive(); });
  WaitForWave(2);
  EXPECT_FALSE(black.IsActive());
  // The party may stand a little differently, but must be back within three units of its old
  // place.
  EXPECT_LT(glm::distance(player->GetBasePosition(), place), 3);
}

TEST_F(BattleJourney, DisconnectionDuringTheClearRequestKeepsTheRewards) {
  ChangePlayer("contents { list { key: 1 value { contents_id: 1 stage_id: 211004 } } }");
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, sample::kSaleStage);
  WaitForWave(1);
  // The refused request leaves a dialog that offers to try again. Its button shows that the client
  // has reached this point.
  world.ChangeAnswers("/battle/clear", [](const auto&) { return world::GameWorld::Refuses("level: 9"); });
  world.Battles().ForceWin();
  WaitUntil([] { return journey::FindTouchable("positiveButton") != nullptr; });
  // The connection is lost while the dialog is open. During the 30 seconds that follow, this must
  // neither close the dialog nor drop the pending request.
  world.Battles().HangUp(Stored().player().id());
  player.Wait(30);
  // An empty optional leaves the answer to the simulated server again, so the next try succeeds.
  world.ChangeAnswers("/battle/clear", [](const auto&) { return std::nullopt; });
  player.Touch("positiveButton");  // tries again
  WaitForScene("battle_result");
  // Known only if the answer to the second try was processed in full.
  EXPECT_EQ(economy::SpecialShopContext::Instance().SaleStageId(), sample::kSaleStage);
}

TEST_F(BattleJourney, SecondPlayerJoinsAndSharesTheVictory) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  const size_t before = Battle().Allies().size();
  world.Battles().AddGuest();
  // The newcomer joins the list before its figure can be seen, so both are waited for.
  WaitUntil(
      [&] { return Battle().Allies().size() > before && Battle().Allies().back()->ActiveCharacter().IsVisible(); });

  // From here on, both players fight for real until the second wave.
  world.Battles().isFrozen = false;
  PlayAutomatically();
  WaitForWave(2);
  world.Battles().ForceWin();
  ExpectShownHpToBeTheReferees();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, LongPressOnAPanelShowsTheProfile) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  // The panel that is pressed belongs to another player, so a second one has to be present.
  world.Battles().AddGuest();
  auto& panel = Battle().uiView.playerOthersStatusViews[0]->Slot(0).Object().GetInChildren<engine::Button>()->Object();
  // The panel can be touched only some time after the guest has joined, and the point is asked for
  // after that.
  WaitUntil([&] { return engine::simulation::FindTouchablePoint(panel).has_value(); });
  const glm::vec2 point = engine::simulation::TouchablePoint(panel);
  // The finger stays down until PointerUp. The profile appears while it is held and has to go when
  // it is lifted.
  engine::Input::Current().PointerDown(0, point);
  const auto isShown = [] { return std::ranges::count(Texts(), "Power") > 0; };
  WaitUntil(isShown);
  engine::Input::Current().PointerUp(0, point);
  WaitUntil([&] { return !isShown(); });
}

TEST_F(BattleJourney, ResumeWaitsForALoadingNewcomer) {
  auto& battles = world.Battles();
  battles.isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  auto entry = *Battle().setup.args->response;
  const auto newcomer = world::NpcDeck({3100001}, 10, 12).ToResponse();  // its figure isn't loaded yet
  entry.teams[0].push_back(newcomer);
  // The order matters: the request starts loading the newcomer, the resume arrives during that,
  // and only then does the newcomer join.
  battles.Script(0, EvCode::IntrudeRequest, newcomer);
  battles.Script(0, EvCode::ResumeEntry, entry);
  battles.Script(0, EvCode::IntrudeJoin, newcomer.id);
  Await(engine::FirstOf(RaiseEvent::ObserveEventWithCode(EvCode::MidwayReady)));
  // When the client reports that it is ready, no ally may be missing or invisible, not even the
  // one that was loading.
  ASSERT_EQ(Battle().Allies().size(), entry.teams[0].size());
  EXPECT_TRUE(Battle().Allies().back()->ActiveCharacter().IsVisible());

  const auto& announcement = *Battle().uiView.intrudeMessageView;
  // Both the resume and the join bring the same newcomer, but it may be announced only once. The
  // extra second leaves time for a wrong repetition.
  WaitUntil([&] { return announcement.IsShown(); });
  WaitUntil([&] { return !announcement.IsShown(); });
  player.Wait(1);
  EXPECT_FALSE(announcement.IsShown()) << "once is enough";
  battles.WinWave();
  WaitForWave(2);
}

TEST_F(BattleJourney, NewcomerDuringAResumeIsShown) {
  world.Battles().isFrozen = true;
  // Enters the room and the scene in separate steps, because the connection has to break in
  // between.
  const auto entering = support::EnterBattleRoom(sample::kBossStage);
  Await(entering);
  scene::Transition::Jump("battle", entering.Get());
  world.Battles().HangUp(Stored().player().id());  // the scene is still loading
  const auto resumed = engine::FirstOf(RaiseEvent::ObserveEventWithCode(EvCode::ResumeEntry));
  Await(resumed);
  // One step lets the client begin with the first resume, so the second one arrives while that is
  // being handled.
  loop.Step();
  auto later = *resumed.Get().Cast<messages::BattleEnterResponse>();
  later.teams[0].push_back(world::NpcDeck({3100001}, 10, 12).ToResponse());
  realtime::RealtimeClient::Current().events.OnNext({EvCode::ResumeEntry, later});  // as after another disconnection
  WaitForWave(1);
  // The later answer has one deck more, and it is the one that counts.
  EXPECT_EQ(Battle().Allies().size(), later.teams[0].size());
}

TEST_F(BattleJourney, JoiningAndLeavingPlayersUpdateThePanels) {
  auto& battles = world.Battles();
  battles.isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  // Taken before the guest joins. It later serves as an answer in which the newcomer is missing.
  const auto entry = Battle().setup.args->response;
  const size_t before = Battle().Allies().size();
  battles.AddGuest();
  WaitUntil([&] { return Battle().Allies().size() > before; });
  const int16_t first = Battle().Allies().back()->GetId();

  // One player leaves, and another takes their place before the first has disappeared.
  messages::DeckResponse next = battles.LastFight()->Find(first)->ToResponse();
  // The deck and its characters must have the same new id, or the client would take them for the
  // player who leaves.
  next.id = static_cast<int16_t>(first + 50);
  for (auto& character : next.characters) character.id = next.id;
  battles.Script(0, EvCode::IntrudeRequest, next);
  // The join is sent only after the newcomer's controller exists, and the other player leaves
  // right after it.
  WaitUntil([&] { return Battle().supplier.ExistsCharacterController(next.id); });
  battles.Script(0, EvCode::IntrudeJoin, next.id);
  battles.Script(0, EvCode::BattleRetire, first);
  WaitUntil([&] { return !Battle().supplier.ExistsCharacterController(first); });
  const auto& newcomer = *Battle().supplier.GetCharacterController(next.id);
  // The place of the panel comes from the deck's index, since the newcomer has taken over the one
  // that became free.
  EXPECT_TRUE(Battle().uiView.subStatusPlayerViews[static_cast<size_t>(newcomer.Deck()->Index())]->Object().IsActive());
  EXPECT_TRUE(Battle().uiView.playerOthersStatusViews[0]->Object().IsActive());

  // The answer to a resume, in which a player is missing.
  const support::ExpectedError unknown("does not exists", support::ExpectedError::May);
  // The client has to remove the player whom this answer doesn't list, which brings the number of
  // allies back to the start.
  battles.Script(0, EvCode::ResumeEntry, *entry);
  WaitUntil([&] { return Battle().Allies().size() == before; });
}

TEST_F(BattleJourney, MidwayPlayerWaitsForTheServer) {
  world.Battles().isFrozen = true;
  // A midway player can't use the menu until input is enabled, and by then the enemies must be
  // visible.
  support::OpenBattle(*this, sample::kBossStage, [](auto& args) { args.player.isMidwayJoin = true; });
  EXPECT_FALSE(Battle().input.IsEnabledMenu());
  WaitUntil([] { return Battle().input.IsEnabled(); });
  for (const auto& enemy : Battle().Enemies()) EXPECT_TRUE(enemy->ActiveCharacter().IsVisible());
  world.Battles().WinWave();
  WaitForWave(2);
}

TEST_F(BattleJourney, EscortsSkillClearsAWave) {
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, 3400011);
  WaitForWave(1);
  ASSERT_EQ(Battle().supplier.GetGimickCharacters().size(), 1u);
  // The server's battle is frozen and nobody orders a win here, so it is the escort that ends the
  // first wave.
  WaitForWave(2);
  world.Battles().ForceWin();
  WaitForScene("battle_result");
}

TEST_F(BattleJourney, PossessionReleaseEmptiesAllSlots) {
  // The job and its deck supply the possession skills that are called by index below.
  ChangePlayer(R"(player { job_id: 12 } job { list { key: 12 value { job_id: 12 level: 30 job_deck_idx: 1 } } }
                  job_deck { list { key: 12 value { id: 12 idx: 1 job_id: 12 line1_main_front: 541 } } })");
  world.Battles().isFrozen = true;
  support::OpenBattle(*this);
  WaitForWave(1);
  const auto call = [this](size_t skill) {
    // The id is read from the server's character at the moment of the call, and deck 1 is the
    // player's.
    const int32_t id = world.Battles().LastFight()->Find(1)->Front().skills.at(skill).Id();
    RaiseEvent::SendSelf(EvCode::SkillInput, realtime::SkillDataPacker::Pack(0, id));
  };
  const auto shown = [] {
    std::vector<PossessionType> types;
    // One entry per icon, in the order of the slots; an empty slot gives None.
    for (const auto* icon : Battle().uiView.possessionView->Object().GetAllInChildren<PossessionIconView>())
      types.push_back(icon->CurrentType());
    return types;
  };
  using enum PossessionType;
  call(1);
  call(3);
  WaitUntil([&] { return shown() == std::vector{PossessionB, PossessionA, None}; });
  // Starts to listen before the skill is used, or the event could be missed.
  const auto released = engine::FirstOf(RaiseEvent::ObserveEventWithCode(EvCode::PossessionRelease));
  call(2);
  Await(released);
  // The full slots have to be seen before the empty ones, so the last possession is shown although
  // the release follows it.
  WaitUntil([&] { return shown() == std::vector{PossessionB, PossessionA, PossessionC}; });
  WaitUntil([&] { return shown() == std::vector{None, None, None}; });
}

TEST_F(BattleJourney, InvalidEventsAreSkipped) {
  auto& battles = world.Battles();
  battles.isFrozen = true;
  // Each message belongs to one invalid event: an unknown owner, an unknown skill and a cooldown
  // for somebody who isn't the player.
  const support::ExpectedError noOwner("Owner character not found"), noSkill("Skill not found"),
      notMine("Is not player id:1011");
  battles.Script(0.1f, EvCode::SkillInvoke, messages::SkillInvokeResponse{.id = 77, .skillUnits = {}});
  battles.Script(0.1f, EvCode::SkillActivate, messages::SkillActivateResponse{.id = 1, .targetId = 1, .skillId = 9});
  battles.Script(0.1f, EvCode::SkillCool, messages::SkillCoolResponse{.id = 1011});
  // The ends of waves 1 and 9 don't fit the running battle. Neither may stop it, so the status
  // must still be Battle after a second.
  battles.Script(0.1f, EvCode::BattleWaveEnd, messages::NextWaveReponse{1, {}});
  battles.Script(0.1f, EvCode::BattleWaveEnd, messages::NextWaveReponse{9, {}});
  support::OpenBattle(*this);
  WaitForWave(1);
  player.Wait(1);
  EXPECT_EQ(Battle().field.Status(), BattleStatus::Battle);
  // A regular end of the wave must still work after the skipped events.
  battles.WinWave();
  WaitForWave(2);
}

TEST_F(BattleJourney, StoryLinesPlayInOrder) {
  ChangePlayer("contents { list { key: 1 value { contents_id: 1 stage_id: 212001 } } }");
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, 212002);
  int lines = 0;
  // Adds 1 for a start and 0 for an end, so each line counts once: two in the first wave and one
  // after it.
  const rx::Guard counting(Battle().story.ObservePlaying().Subscribe([&lines](bool starts) { lines += starts; }));
  const auto waitForLine = [this](const std::string& part) {
    player.WaitUntil([&] { return testing::Value(Texts(), testing::Contains(testing::HasSubstr(part))); }, part);
  };
  waitForLine("Tread softly, Mira.");
  waitForLine("They have heard us");
  world.Battles().WinWave();
  waitForLine("more of them further in");
  WaitForWave(2);
  EXPECT_EQ(lines, 3);
}

TEST_F(BattleJourney, SkippedStoryHasNoLinesInBattles) {
  constexpr uint32_t kStage = 212002;
  ChangePlayer("contents { list { key: 1 value { contents_id: 1 stage_id: 212001 } } }");
  world.Battles().isFrozen = true;
  // The choice to skip is saved for an area, which is looked up from the stage. It must be saved
  // before the battle opens.
  dungeons::DungeonAdvSkipUtil::SaveHeroAdvSkip(master::Find<pmaster::Stage>(kStage)->area_id(), true);
  support::OpenBattle(*this, kStage);
  int lines = 0;
  // Starts and ends both count here, as not even one signal may come.
  const rx::Guard counting(Battle().story.ObservePlaying().Subscribe([&lines](bool) { ++lines; }));
  WaitForWave(1);
  player.Wait(5);
  EXPECT_EQ(lines, 0);
}

TEST_F(BattleJourney, GuildWarBattleEndsWithoutAResultScene) {
  world.Battles().isFrozen = true;
  const auto entering = support::EnterBattleRoom(sample::kWarStage);
  Await(entering);
  // The response is copied so that the fields of the guild war can be added. The jump is made by
  // hand because this battle has its own scene.
  auto entry = std::make_shared<messages::BattleEnterResponse>(*entering.Get()->response);
  entry->gvgBattleFieldId = 1;
  entry->gvgBuildingCategory = 5;  // open ground
  scene::Transition::Jump("battle_gvg", std::make_shared<scene::BattleSceneArgs>(entering.Get()->player, entry));
  WaitForWave(1);
  EXPECT_EQ(Battle().field.CurrentWave().positionNo, 2) << "the war's map names the area, not the stage";
  ASSERT_EQ(Battle().Enemies().size(), 2u);

  // An ordinary skill has no sequence, so its hits are shown at once.
  const support::ExpectedError noSequence("not enough hit track count");
  const auto heal = messages::HitEffect::CreateHeal(1, 0, messages::OperationType::HealHp, {}, 10, 0);
  // Listens before the skill is sent, since the label is expected at once.
  const auto label = engine::FirstOf(Battle().supplier.PlayerController()->events.damageLabel.Observe());
  world.Battles().Script(0, EvCode::SupportSkill,
                         messages::SkillInvokeResponse{.skillId = 10101, .skillUnits = {{{heal}}}});
  Await(label);

  world.Battles().ForceWin();
  WaitUntil([] { return Battle().supplier.PlayerController()->IsState(CharacterState::Win); });
  // The way leads from the winning pose straight to the field, and the connection must outlast the
  // battle.
  WaitForScene("field_normal");
  EXPECT_TRUE(realtime::RealtimeClient::Current().IsConnected());
}

// Each seed gives another sequence of late, repeated and invalid events.
struct BattleUnderRandomEvents : BattleJourney, testing::WithParamInterface<int> {};

TEST_P(BattleUnderRandomEvents, StillReachesItsResult) {
  engine::SeededRandom random(GetParam());
  support::OpenBattle(*this);
  WaitForWave(1);
  // 0 and 9 serve as invalid skills; the real ones of all characters in the battle are added
  // below.
  std::vector<int32_t> skills{0, 9};
  for (const auto& character : Battle().supplier.CharacterControllers()) {
    for (const SkillData& skill : character->Data().skills) skills.push_back(skill.id);
  }
  const auto anyOf = [&random](const auto& values) {
    // Next(n) serves as an index from 0 to n - 1, so the list must not be empty.
    return values[static_cast<size_t>(random.Next(static_cast<int>(values.size())))];
  };
  // Repeated values are more likely: the player's id 1 comes up three times in eight, while 0 and
  // -5 belong to nobody.
  const auto id = [&] { return anyOf(std::array<int16_t, 8>{1, 1, 1, 1011, 1012, 1021, 0, -5}); };
  // Index 200 lies outside any deck here, and 0 is drawn most often, so that many events still
  // reach a real character.
  const auto index = [&] { return anyOf(std::array<uint8_t, 5>{0, 0, 0, 1, 200}); };
  const auto hit = [&] {
    // Operation types run from 0 to 39 and amounts from -10 to 49, so odd combinations and
    // negative amounts occur.
    return messages::HitEffect::CreateOther(id(), index(), static_cast<messages::OperationType>(random.Next(40)),
                                            random.Next(60) - 10, 0.1f);
  };
  const auto activation = [&] { return messages::SkillActivateResponse{id(), index(), id(), anyOf(skills), 0.5f}; };
  using Event = std::pair<EvCode, realtime::Content>;
  // The last entry sends a bare id where a skill response belongs, so the client also has to cope
  // with content of the wrong type.
  const std::vector<std::function<Event()>> events = {
      [&] { return Event(EvCode::SkillActivate, activation()); },
      [&] { return Event(EvCode::SkillMove, activation()); },
      [&] {
        return Event(EvCode::SkillInvoke,
                     messages::SkillInvokeResponse{id(), index(), anyOf(skills), {{{hit(), hit()}}}});
      },
      [&] { return Event(EvCode::SkillCancel, messages::SkillCancelResponse{id(), index(), anyOf(skills)}); },
      [&] { return Event(EvCode::SkillCool, messages::SkillCoolResponse{id(), index(), anyOf(skills), 1, 2}); },
      [&] { return Event(EvCode::ReturnPhase, id()); },
      [&] { return Event(EvCode::HitEffect, hit()); },
      [&] { return Event(EvCode::Switch, messages::SwitchResponse{id(), index(), {}}); },
      [&] { return Event(EvCode::IntrudeJoin, id()); },
      [&] {
        return Event(EvCode::BattleWaveEnd, messages::NextWaveReponse{anyOf(std::array<uint8_t, 3>{0, 1, 9}), {}});
      },
      [&] { return Event(EvCode::SkillInvoke, id()); },
  };
  const engine::LogCapture skipped;
  for (int count = 0; count < 400; ++count) {
    const auto [code, content] = anyOf(events)();
    // The 400 events are 0.01 seconds apart and take just under four seconds.
    world.Battles().Script(static_cast<float>(count) / 100, code, content);
  }
  // The win is ordered only after the whole script has been sent, or the battle could end before
  // the later events arrive.
  WaitUntil([this] { return world.Battles().orders.script.empty(); });
  world.Battles().ForceWin();
  WaitForScene("battle_result");
}

INSTANTIATE_TEST_SUITE_P(Seeds, BattleUnderRandomEvents, testing::Values(1, 2));

}  // namespace
}  // namespace battle
