/*
 * Drives a state machine whose states play timelines, then checks how state and asset names are
 * worked out. The fixture is itself the state creator handed to the helper, so its two overrides
 * supply the states and the transitions that the machine follows. A test enters a state by force
 * or by request, lets time pass with Wait and reads the result through Current, the history or the
 * director. A request obeys the transitions, super armour and so on, while a forced change skips
 * them. The name tests at the end need no machine and run without the fixture.
 */
#include "engine/camera/virtual_camera.h"
#include "figures/actions/state_asset_names.h"
#include "figures/actions/state_machine_helper.h"
#include "figures/actions/timeline_asset.h"
#include "figures/figure_test.h"
#include "pmaster/skill.pb.h"
#include "support/record.h"

namespace figures {
namespace {

using testing::ElementsAre;

struct StateMachineTest : FigureTest, IStateCreator {
  // The condition captures this, so isIll is read when the machine evaluates the transition, and a
  // test can still set it after the machine exists. Order matters: Illness stands before Idle,
  // which is always valid and would otherwise win every time.
  std::vector<State> CreateBasic(const StateAssets& assets) override {
    return State::Create(assets,
                         {{"Idle", {{"Damage1"}, {"Cast"}}},
                          {"Damage1", {{"Illness", [this] { return isIll; }}, {"Idle", StateTransition::Always}}}});
  }
  StateTransitions CreateSkillTransition() override { return {{"Idle", StateTransition::Always}}; }

  std::string Current() const { return machine->CurrentState() ? machine->CurrentState()->name : ""; }

  bool isIll = false;
  const engine::TimelinePtr second = ReadTimeline("", R"({ "duration": 1 })");
  const StateAssets base{{"Idle", second}, {"Damage1", second}, {"Illness", second}, {"Cast", second}};
  engine::SceneObject& model = MakeModel();
  engine::TimelinePlayer& director = model.Add<engine::TimelinePlayer>();
  // Has to stay below second, base and director, because members are built in order of declaration
  // and this initialiser uses them. It is also destroyed before them.
  std::unique_ptr<StateMachine> machine =
      StateMachineHelper::CreateWithSkill(*this, director, base, {{"281", second}}, {"281"});
};

TEST_F(StateMachineTest, RequestNeedsATransition) {
  machine->RequestStateChange("Idle");
  EXPECT_EQ(Current(), "");
  machine->ChangeStateForce("Idle");
  machine->RequestStateChange("Illness");
  // Idle does have a transition to Damage1, so it is the armour alone that refuses the next
  // request.
  machine->ExecuteSuperArmorCommand(true);
  machine->RequestStateChange("Damage1");
  EXPECT_EQ(Current(), "Idle");

  machine->RequestStateChange("281");
  // The skill lasts 1, after which CreateSkillTransition leads back to Idle. The armour was never
  // switched off, yet Damage1 is then accepted, so it doesn't outlast the state it was set in.
  // Refused requests leave no trace in the history.
  Wait(1);
  machine->RequestStateChange("Damage1");
  EXPECT_EQ(machine->StateHistory(), "Idle > 281 > Idle > Damage1");
}

TEST_F(StateMachineTest, TakesTheFirstValidTransitionAtTheEnd) {
  isIll = true;
  machine->SetTimeScale(2);
  machine->ChangeStateForce("Damage1");
  // At double speed the timeline of length 1 is over after 0.5. Illness has just begun then, and
  // as it has no transitions it stays current once done.
  Wait(0.5);
  EXPECT_EQ(Current(), "Illness");
  EXPECT_FALSE(machine->IsDoneCurrentState());
  Wait(1);
  EXPECT_EQ(Current(), "Illness");
  EXPECT_TRUE(machine->IsDoneCurrentState());
}

TEST_F(StateMachineTest, ForcingTheCurrentStateRestartsIt) {
  int changes = 0;
  subscriptions << machine->ObserveStateChanged().Subscribe([&](auto) { ++changes; });
  machine->ChangeStateForce("Idle");
  Wait(0.5);
  machine->ChangeStateForce("Idle");
  // Half of the timeline had played, so 0 proves a restart. The observer counts the repeated state
  // as a change too.
  EXPECT_EQ(director.Time(), 0);
  EXPECT_EQ(changes, 2);
}

TEST_F(StateMachineTest, ObserverMayChangeTheStateAtItsEnd) {
  machine->ChangeStateForce("Cast");
  // Cast ends at 1 and the observer starts Damage1, which has played 0.5 of its 1 when the wait is
  // over. Had the machine carried on with its own end handling after the callback, the new state
  // could be lost.
  subscriptions << machine->ObserveCurrentStateEnd().First().Subscribe(
      [&](bool) { machine->ChangeStateForce("Damage1"); });
  Wait(1.5);
  EXPECT_EQ(Current(), "Damage1");
}

TEST_F(StateMachineTest, ObserverMayDestroyTheMachine) {
  machine->ChangeStateForce("Damage1");
  // The machine is deleted inside its own notification, so it may not touch its members after
  // that. Damage1 would normally go on to Idle; a stopped director shows that nothing was started.
  subscriptions << machine->ObserveCurrentStateEnd().Subscribe([&](bool) { machine.reset(); });
  Wait(1.5);
  EXPECT_FALSE(director.IsPlaying());
}

TEST_F(StateMachineTest, CancelNeedsToBeEnabled) {
  machine->ChangeStateForce("Damage1");
  machine->RequestStateCancel();
  EXPECT_EQ(Current(), "Damage1");
  // No time passes in this test, so the change to Idle comes from the cancel and not from the end
  // of the timeline.
  machine->ExecuteStateCancelCommand(true);
  machine->RequestStateCancel();
  EXPECT_EQ(Current(), "Idle");
}

TEST_F(StateMachineTest, UnknownAndDuplicateStatesThrow) {
  EXPECT_THROW(machine->ChangeStateForce("Fly"), engine::ArgumentError);
  EXPECT_THROW(machine->AddState({"Idle", second}), engine::ArgumentError);
  EXPECT_THROW(StateMachineHelper::CreateWithSkill(*this, director, base, {}, {"282"}), engine::ArgumentError);
}

TEST_F(StateMachineTest, OnlySkillsAndEntrancesUseTheCutsceneCamera) {
  auto& brain = Make("{}").Add<engine::CameraBrain>();
  auto& usual = Make("{}").Add<engine::VirtualCamera>();
  auto* const cutscene = model.GetInChildren<CutsceneCameraAnimator>();
  // The three timelines have the same camera track, so the state's name alone decides whether the
  // cutscene camera or the usual one goes live.
  for (const auto& [name, films] : {std::pair{"Win", false}, {"Appear", true}, {"282", true}}) {
    const auto timeline =
        ReadTimeline(name, R"({ "duration": 1, "tracks": [{ "type": "VirtualCamera", "clips": [{}] }] })");
    machine->AddState({name, timeline});
    StateMachineHelper::BindTracks(director, cutscene, model, {{name, timeline}}, &brain);
    machine->ChangeStateForce(name);
    Wait(0.1);
    EXPECT_EQ(brain.Live(), films ? cutscene->virtualCamera.Get() : &usual) << name;
  }
}

TEST_F(StateMachineTest, InvalidTimelineIsLoggedAndEndsAtOnce) {
  const std::pair<const char*, const char*> cases[] = {
      {"{", "is broken"},
      {R"({ "tracks": [{ "type": "Juggle" }] })", "Unknown track type 'Juggle'"},
      {R"({ "tracks": [{ "type": "Flash", "clips": [{ "colour": 1 }] }] })", "Flash Track: Unknown key 'colour'"}};
  for (const auto& [json, problem] : cases) {
    const support::ExpectedError error(problem);
    // The problem text doubles as the state's name, which keeps the names distinct, as AddState
    // throws on a duplicate. The expected error is declared first so that it covers both reading
    // and playing.
    machine->AddState({problem, ReadTimelineAsset("x", json)});
    machine->ChangeStateForce(problem);
    loop.Step();
    EXPECT_TRUE(machine->IsDoneCurrentState());
  }
}

TEST_F(StateMachineTest, UnknownTrackIsSkipped) {
  const support::ExpectedError error("Unknown track type 'Juggle'");
  const auto timeline = ReadTimelineAsset(
      "x", R"({ "duration": 1, "tracks": [{ "type": "Juggle" }, { "type": "Flash", "clips": [{}] }] })");
  // A faulty track costs the timeline just that track; the valid Flash and the duration survive.
  EXPECT_EQ(timeline->tracks.size(), 1u);
  EXPECT_EQ(timeline->duration, 1);
}

TEST(StateAssetNames, BaseStatesHaveNames) {
  // An asset without a base state's name comes back unchanged, and so does one that is too short
  // or has a letter in it.
  const std::pair<const char*, const char*> cases[] = {
      {"250100100", "Idle"},      {"260001252", "Down"},      {"250100130", "250100130"}, {"260001410", "260001410"},
      {"281010100", "281010100"}, {"250100280", "250100280"}, {"2501001", "2501001"},     {"250100x00", "250100x00"}};
  for (const auto& [asset, state] : cases) EXPECT_EQ(StateNameResolver::ResolveFromAssetName(asset), state);
}

TEST(StateAssetNames, MonsterSkillsAreBaseStates) {
  const StateAssetNames names = StateAssetNames::ForMonster("1300015", 2);
  // The formatter builds this name from a master record, apart from the list in names.timelines.
  // Finding it there shows that both agree, so a skill's timeline is among those listed for the
  // monster.
  const std::string skill = SkillStateFormatter::ForMonster(1300015, 2)
                                .Format(Record<pmaster::ActiveSkillGroup>("skill_type: 3 state_num: 41"));
  EXPECT_EQ(names.bundle, "130001");
  EXPECT_EQ(names.effect, "405000121");
  EXPECT_EQ(skill, "260001412");
  EXPECT_THAT(names.timelines, testing::AllOf(testing::SizeIs(42), testing::Contains(skill)));
}

TEST(StateAssetNames, WeaponSkillsHaveTheirOwnBundle) {
  // The bundle is the skill's id itself, and the effect differs in the first two digits: 281010070
  // gives 401010070.
  const StateAssetNames names = StateAssetNames::ForSkill("281010070");
  EXPECT_EQ(names.bundle, "281010070");
  EXPECT_EQ(names.effect, "401010070");
  EXPECT_THROW(StateAssetNames::ForSkill("990000000"), engine::InvalidOperation);
  EXPECT_THAT(StateAssetNames::ForUniqueStates(app::Weapon::Axe, 3).timelines,
              ElementsAre("250203510", "250203290", "250203380", "250203390"));
}

}  // namespace
}  // namespace figures
