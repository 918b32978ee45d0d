/*
 * Runs the commands on a figure's timeline and checks what they do to a fake character, to
 * effects, cameras, light and sound. Play and PlayTracks write a small timeline as JSON, add it to
 * the state machine as a new state, bind its tracks and enter it, which also leaves the state
 * before. Commands reach the character through the provider set by the fixture. The tests then let
 * time pass and compare the recorded calls or the scene itself.
 */
#include "figures/actions/commands/command.h"
#include "audio/sound.h"
#include "engine/animation/animator.h"
#include "engine/camera/camera.h"
#include "engine/graphics/lighting.h"
#include "engine/text/format.h"
#include "figures/actions/model_command_provider.h"
#include "figures/actions/state_machine_helper.h"
#include "figures/actions/timeline_asset.h"
#include "figures/figure_test.h"

namespace figures {
namespace {

using engine::Color;
using engine::EnumName;
using engine::Format;
using testing::IsEmpty;
using testing::SizeIs;

// A character at the origin that faces +z, and records the calls that a battle would receive.
struct FakeCharacter : ModelCommandProvider, ISkillTargets, ICharacterDirection {
  using ModelCommandProvider::ModelCommandProvider;

  // Drops a call equal to the one before it, so a command that repeats its value in each frame
  // leaves one entry. The list shows changes, not frames.
  void Note(const std::string& call) {
    if (calls.empty() || calls.back() != call) calls.push_back(call);
  }

  void Hit() override { Note("hit"); }
  // Only the red part is recorded, so the colours in the tests have to differ there.
  void ChangeColor(const Color& color) override { Note(Format("color {0}", color.r)); }
  void Flash(const Color& color, float time) override { Note(Format("flash {0} {1}", color.r, time)); }
  void Dissolve(int material, float time) override { Note(Format("dissolve {0} {1}", material, time)); }
  void Fade(int material, float alpha) override { Note(Format("fade {0} {1}", material, alpha)); }
  void SetEmission(float min, float max, float rate) override { Note(Format("emit {0} {1} {2}", min, max, rate)); }
  void ReSetEmission() override { Note("emit default"); }
  // Format writes a bool as True or False, which is how the expected calls spell it.
  void SetWeaponVisibility(bool visible) override { Note(Format("weapon {0}", visible)); }
  void EnableClothAnimation(bool enable) override { Note(Format("cloth {0}", enable)); }
  void HideCharacterModel(ModelHideType why) override { Note("hide " + EnumName(why)); }
  void ShowCharacterModel(ModelHideType why) override { Note("show " + EnumName(why)); }
  void HideCharacters(const HideCharacterFlags& who, std::span<engine::VfxInstance* const> spared) override {
    Note(Format("hide targets {0}, spare {1}", who.hideTargets, spared.size()));
  }
  void UnhideCharacters() override { Note("unhide"); }
  void SetTargetTimeScale(float scale) override { Note(Format("targets at {0}", scale)); }
  void ExecuteSuperArmorCommand(bool isOn) override { Note(Format("armour {0}", isOn)); }
  void SetWaveAirMoveStatus(WaveAirDashMoveStatus status) override { Note(EnumName(status)); }
  void ChangeMonsterEquipmentState(int index, const std::string& state) override {
    Note(Format("{0} {1}", index, state));
  }
  void SetWinnerCameraZoom(bool zoom) override { Note(Format("zoom {0}", zoom)); }
  void ScreenFlashEnable(const Color& color, FadeMode mode) override {
    Note(Format("{0} {1}", EnumName(mode), color.r));
  }
  void ScreenFlashDisable() override { Note("screen off"); }

  bool IsPlayer() override { return false; }
  std::string GetAvatarVoiceId(int index) override { return Format("voice{0}", index); }
  bool IsPlayingSkillCutIn() override { return isInCutIn; }
  rx::Observable<int> ObserveSkillSuccess() override { return success; }
  CastEffectType GetCastingSkillCastEffectType() override { return CastEffectType::AllyPhysics; }
  CameraTargetFlags* GetCharacterCameraTarget() override { return &cameraFlags; }
  engine::MeshCollider* GetFootMeshCollider() override { return ground; }
  CharacterResidentEffectView* GetCharacterResidentEffect() override { return residentEffects; }
  // Differs from the height 0 of the model, so a y of -1 tells that an effect was put on the
  // ground.
  float GetGroundHeight() override { return -1; }
  // The number of the location can be read from x: 20 stands for the type with the value 2.
  glm::vec3 GetStageLocation(StageLocationType type, bool) override { return {10 * int(type), 0, 0}; }

  glm::vec3 GetPosition() override { return position; }
  void SetPosition(const glm::vec3& value) override { position = value; }
  void ResetPosition() override { position = {0, 0, 0}; }

  ICharacterDirection* GetCharacterDirection() override { return this; }
  glm::vec3 GetDirection() const override { return direction; }
  glm::vec3 GetDirectionToPosition(const glm::vec3& to) const override { return glm::normalize(to - position); }
  // The time is ignored and the direction holds at once, so a gradual turn has to come from the
  // command itself.
  void TurnTo(const glm::vec3& to, float) override { direction = to; }

  const ISkillTargets* GetSkillTargets() override { return this; }
  std::vector<TargetCharacter> UniqueTargets() const override { return targets; }
  std::vector<TargetCharacter> UniqueEnemyTargets() const override { return targets; }
  // A negative unit selects all targets. Any other is an index, and one beyond the list throws.
  std::vector<TargetCharacter> ExtractTargets(int unit, OperationType, std::span<const OperationType>) const override {
    return unit < 0 ? targets : std::vector{targets.at(size_t(unit))};
  }

  std::vector<std::string> calls;
  std::vector<TargetCharacter> targets;
  glm::vec3 position{0}, direction{0, 0, 1};
  bool isInCutIn = false;
  rx::Subject<int> success;
  CameraTargetFlags cameraFlags;
  engine::MeshCollider* ground = nullptr;
  CharacterResidentEffectView* residentEffects = nullptr;
};

struct CommandTest : FigureTest {
  CommandTest() {
    StateMachineHelper::SetProvider(director, character);
    engine::SceneObject& main = Make("{}");
    main.Add<engine::Camera>();
    main.Add<engine::CameraBrain>();
    bloom = main.Add<engine::CameraEffects>();
  }

  // Enters a state of two seconds with a single clip in its first second.
  void Play(const std::string& type, const std::string& fields = "") {
    // The fields join the duration inside the clip, and the comma is left out without them to keep
    // the JSON valid. A field such as "start" can therefore move the clip within the state.
    PlayTracks(R"({ "type": ")" + type + R"(", "clips": [{ "duration": 1)" + (fields.empty() ? "" : ", ") + fields +
               "}] }");
  }
  void PlayTracks(const std::string& tracks) {
    // The number of states so far serves as a name, so repeated plays do not clash.
    const std::string name = std::to_string(machine.StateList().size());
    const StateAssets state{{name, ReadTimeline(name, R"({ "duration": 2, "tracks": [)" + tracks + "] }")}};
    machine.AddState({name, state.at(name)});
    // The tracks are bound before the state is entered, because its commands already run during
    // the short wait below.
    StateMachineHelper::BindTracks(director, &cutscene, model, state);
    StateMachineHelper::BindTracksPlayAnimator(director, *model.Get<engine::Animator>(), state);
    machine.ChangeStateForce(name);
    // Gives the first clips time to start. A later wait of 0.49 then reaches 0.5 seconds, the
    // middle of a clip that lasts one second.
    Wait(0.01);
  }
  // An empty state has no commands of its own, so what changes on entering it comes from the end
  // of the state before.
  void LeaveState() { PlayTracks(""); }

  // The returned object can be moved or destroyed by the test, while the positions stored in the
  // target keep their first values.
  engine::SceneObject& AddTarget(const glm::vec3& at, DamageTargetPositionType body = DamageTargetPositionType::Human) {
    engine::SceneObject& target = MakeModel(at);
    character->targets.push_back({.modelLocator = target.Get<CharacterEffectLocation>(),
                                  .basePosition = at,
                                  .waveInitialPosition = at,
                                  .positionType = body});
    return target;
  }

  // Throws when fewer effects are playing than the index needs, so it also checks that there is
  // one.
  static engine::Transform& EffectPlace(size_t index = 0) { return PlayingEffects().at(index)->Object().Transform(); }

  // The order of these fields matters, as they are initialised from top to bottom: the director
  // and the cutscene camera come from the model, the machine needs the director, and the character
  // needs the model and the machine.
  engine::SceneObject& model = MakeModel();
  engine::TimelinePlayer& director = model.Add<engine::TimelinePlayer>();
  CutsceneCameraAnimator& cutscene = *model.GetInChildren<CutsceneCameraAnimator>();
  StateMachine machine{director, {}, {}};
  const std::shared_ptr<FakeCharacter> character = std::make_shared<FakeCharacter>(model, machine);
  engine::VirtualCamera& battleCamera = Make("{}").Add<engine::VirtualCamera>();
  engine::Weak<engine::CameraEffects> bloom;
};

TEST_F(CommandTest, LeavingTheStateUndoesItsCommands) {
  // Where two calls are listed, the second is made on leaving: a colour of 0.5 goes back to 0, and
  // a fade with isContinue false back to 1. The fade of material 2 goes to the end of its curve
  // instead, from 1 to 0. A clip that starts at one second has not begun when the state is left,
  // so it has nothing to undo.
  const struct {
    const char *type, *fields;
    std::vector<std::string> calls;
  } cases[] = {
      {"Hit", "", {"hit"}},
      {"SwitchCancel", "", {}},
      {"ChangeColor", R"("colorGradient": [[0, 0.5, 0, 0, 1]])", {"color 0.5", "color 0"}},
      {"ChangeEmission", R"("emissionMax": 2, "emissionCurve": [[0, 0.5]])", {"emit 0 2 0.5", "emit default"}},
      {"Flash", R"("color": [1, 0, 0], "time": 3)", {"flash 1 3"}},
      {"Dissolve", R"("time": 2)", {"dissolve 0 2"}},
      {"DissolveMaterialNo", R"("time": 2, "materialNo": 1)", {"dissolve 1 2"}},
      {"FadeCharacter", R"("fadeCurve": [[0, 0.5]], "isContinue": false)", {"fade 0 0.5", "fade 0 1"}},
      {"FadeCharacterMaterialNo", R"("materialNo": 2, "fadeCurve": [[0.5, 1], [1, 0]])", {"fade 2 1", "fade 2 0"}},
      {"FadeCharacter", R"("start": 1)", {}},
      {"DisableClothAnimation", "", {"cloth False", "cloth True"}},
      {"HideWeapon", "", {"weapon False", "weapon True"}},
      {"HideSelf", "", {"hide SkillSelf", "show SkillSelf"}},
      {"HideSelf", R"("modelHideType": "Dead", "isContinue": true)", {"hide Dead"}},
      {"HideCharacters", R"("hideTargets": true)", {"hide targets True, spare 0", "unhide"}},
      {"SlowTargetCharacter", R"("timeScale": 0.5)", {"targets at 0.5", "targets at 1"}},
      {"SuperArmor", "", {"armour True", "armour False"}},
      {"SuperArmor", R"("isEndless": true)", {"armour True"}},
      {"WaveAirDashMoveStatus", R"("status": "Jump")", {"Jump"}},
      {"ChangeEquipmentMonsterState", R"("index": 1, "stateName": "Cast")", {"1 Cast"}},
      {"PlayWinnerZoom", "", {"zoom True"}},
      {"FadeScreen", R"("fadeMode": "Burn")", {"Burn 1", "screen off"}},
      {"FlashScreen", R"("flashColor": [0.5, 0, 0])", {"Default 0.5", "screen off"}},
  };
  for (const auto& c : cases) {
    Play(c.type, c.fields);
    LeaveState();
    // The exchange empties the record, so the calls of one case do not show up in the next.
    EXPECT_EQ(std::exchange(character->calls, {}), c.calls) << c.type << " " << c.fields;
  }
}

TEST_F(CommandTest, CommandsWithoutAProviderDoNothing) {
  model.Get<CommandProviderSourceComponent>()->Destroy();
  // Each type is played without fields, so its defaults must be enough to read and run the clip
  // even when there is no character to act on.
  for (const CommandFamily& family : AllCommandFamilies()) Play(std::string(family.type));
  EXPECT_THAT(character->calls, IsEmpty());
}

TEST_F(CommandTest, TimeScaleAppliesToTimelineAndEffects) {
  PlayTracks(R"({ "type": "SlowCharacter", "clips": [{ "timeScale": 0.5 }] },
                { "type": "PlayEffect", "clips": [{ "effectId": "fx", "isContinueStateChange": true }] })");
  // At half speed one second moves the timeline by about 0.5. The effect outlives the state on
  // purpose, so that its return to full speed can be seen afterwards.
  Wait(1);
  EXPECT_NEAR(director.Time(), 0.5, 0.02);
  EXPECT_EQ(PlayingEffects().at(0)->playSpeed, 0.5);
  LeaveState();
  EXPECT_EQ(PlayingEffects().at(0)->playSpeed, 1);
}

TEST_F(CommandTest, TimeMachineJumpsToItsMarker) {
  for (const auto& [marker, loops] : {std::pair{"again", true}, {"nowhere", false}}) {
    PlayTracks(R"({ "type": "TimeMachine", "clips": [{ "start": 0.5, "duration": 0.1, "markerLabel": "again" },
                    { "start": 1, "action": "JumpToMarker", "markerToJumpTo": ")" +
               std::string(marker) + R"(" }] })");
    // The jump at second 1 leads back to 0.5, so a round takes half a second. After 2.21 seconds
    // the time is 1.21 past the first jump, which is two rounds and 0.21, or about 0.71. Without
    // the marker the state has ended after its two seconds.
    Wait(2.2);
    EXPECT_EQ(director.IsPlaying(), loops);
    if (loops) EXPECT_NEAR(director.Time(), 0.7, 0.05);
  }
}

TEST_F(CommandTest, MoveStopsInFrontOfTheTarget) {
  // The constant curve covers the whole way from the first frame, so the position can be checked
  // without waiting.
  const std::string move =
      R"("isCustom": true, "data": { "forwardCurve": [[0, 1]], "upCurve": [[0, 0]], "offsetPosition": [0, 0, 0.2] })";
  AddTarget({4, 0, 0});
  Play("MoveCharacter", move);
  // The figure stops 1 short of the target at distance 4.
  EXPECT_THAT(character->position, IsAt(3, 0, 0));
  AddTarget({0, 0, 5});
  AddTarget({-6, 0, 0});
  Play("MoveCharacter", move);
  // The same gap leaves distances of 3, 4 and 5 to the three targets. Their root mean square, the
  // root of (9 + 16 + 25) / 3 or about 4.08, is covered straight ahead along z.
  EXPECT_THAT(character->position, IsAt(0, 0, std::sqrt(50.f / 3)));
  // The clip has ended by now, and with it the move, so the figure is back at the origin.
  Wait(1);
  EXPECT_THAT(character->position, IsAt(0, 0, 0));

  character->position = {2, 2, 0};
  Play("MoveCharacter", R"("prisetName": "Return")");
  // Half of the way back from (2, 2, 0) to the origin.
  Wait(0.49);
  EXPECT_THAT(character->position, IsAt(1, 1, 0));
  const support::ExpectedError error("Nothing MoveCharacter Waltz");
  Play("MoveCharacter", R"("prisetName": "Waltz")");
}

TEST_F(CommandTest, TurnsToTheCentreOfItsTargets) {
  AddTarget({4, 0, 1});
  AddTarget({4, 0, -1});
  Play("TurnTarget");
  Wait(0.49);
  // The centre of the two targets is (4, 0, 0), a quarter turn from +z. Halfway through the clip
  // the figure has turned by 45 degrees and so faces between +z and +x.
  EXPECT_THAT(character->direction, IsAt(0.707, 0, 0.707));
}

TEST_F(CommandTest, FollowTypeDeterminesTheEffectsPosition) {
  // The model moves to (0, 2, 5) after the start. Global keeps the first place, here the offset on
  // the ground at (1, -1, 0). Local adds the offset to the moved model and gives (1, 2, 5). Follow
  // goes along without the offset and stays on the ground, at (0, -1, 5). FollowCamera keeps the
  // offset from the camera, which has not moved.
  const struct {
    const char* fields;
    glm::vec3 afterMove;
  } cases[] = {{R"("followType": "Global")", {1, -1, 0}},
               {R"("followType": "Global", "locationType": "EffectSpineCenter")", {1, 0.82, 0}},
               {R"("followType": "Local")", {1, 2, 5}},
               {R"("followType": "Follow")", {0, -1, 5}},
               {R"("followType": "FollowCamera")", {1, 0, 0}}};
  for (const auto& c : cases) {
    // The case before left the model elsewhere, and the starting place is part of what is checked.
    model.Transform().SetPosition({0, 0, 0});
    Play("PlayEffect", R"("effectId": "fx", "offset": [1, 0, 0], )" + std::string(c.fields));
    model.Transform().SetPosition({0, 2, 5});
    loop.Step();
    ASSERT_THAT(PlayingEffects(), SizeIs(1));
    EXPECT_THAT(EffectPlace().Position(), IsAt(c.afterMove.x, c.afterMove.y, c.afterMove.z)) << c.fields;
  }
}

TEST_F(CommandTest, EffectEndsWithItsClipOrState) {
  // The numbers are the effects left after the clip and after the state. The effect for cut-ins
  // does not start at all, because the fake reports that none is playing.
  const struct {
    const char* fields;
    size_t afterClip, afterState;
  } cases[] = {{R"("isClipEndRequest": true)", 0, 0},
               {R"("isClipEndRequest": false)", 1, 0},
               {R"("isCutInOnly": true)", 0, 0},
               {R"("isContinueStateChange": true)", 1, 1}};
  for (const auto& c : cases) {
    Play("PlayEffect", R"("effectId": "fx", "trigger": 1, )" + std::string(c.fields));
    // Goes past the end of the clip at one second but stays within the state, which lasts two.
    Wait(1.1);
    EXPECT_THAT(PlayingEffects(), SizeIs(c.afterClip)) << c.fields;
    LeaveState();
    EXPECT_THAT(PlayingEffects(), SizeIs(c.afterState)) << c.fields;
  }
  // An effect that continues through state changes goes on until it is stopped like this.
  machine.StopAllEffect();
  EXPECT_THAT(PlayingEffects(), IsEmpty());
}

TEST_F(CommandTest, SuccessfulSkillPlaysItsOwnEnding) {
  for (const bool succeeds : {false, true}) {
    Play("PlayEffect", R"("effectId": "fx", "trigger": 1, "stopTrigger": 2, "isClipEndRequest": true,
                          "stopOption": "ParentSkillSuccess", "stopTriggerOption": 3)");
    // The success has to arrive while the state still runs. On leaving, it selects
    // stopTriggerOption 3 in place of 2, and that ending is still playing 0.3 seconds later. The
    // bool serves as the expected count, 0 or 1.
    if (succeeds) character->success.OnNext(1);
    LeaveState();
    Wait(0.3);
    EXPECT_THAT(PlayingEffects(), SizeIs(succeeds));
  }
}

TEST_F(CommandTest, KindOfCastSelectsTheTrigger) {
  Play("PlayCastEffect", R"("effectId": "fx", "trigger": 2)");
  // The fake casts a skill of the kind AllyPhysics. The effect is looked for half a second after
  // the clip has ended, when it must still be there.
  Wait(1.5);
  EXPECT_THAT(PlayingEffects(), SizeIs(1));
}

TEST_F(CommandTest, SkillsOnAlliesSwapTheStageSides) {
  AddTarget({0, 0, 0});
  for (const bool isAlly : {false, true}) {
    character->targets[0].isAllyMember = isAlly;
    Play("PlayEffectStage", R"("effectId": "fx", "stageEffectLocation": "EnemyCenter")");
    // For enemies EnemyCenter stays the location with the value 2 and gives x = 20. For allies the
    // command asks for the one with the value 1, which gives 10.
    EXPECT_THAT(EffectPlace().Position(), IsAt(isAlly ? 10 : 20, 0, 0));
  }
}

TEST_F(CommandTest, TargetsGetTheirEffectsInOrder) {
  // Added out of order on purpose. From the left the effects belong to x = 1 at once, to x = 2
  // after 0.2 seconds and to x = 3 after 0.4, so one is playing at first.
  for (const float x : {2, 1, 3}) AddTarget({x, 0, 0});
  character->targets[1].effectScale = 2;
  Play("PlayEffectTarget", R"("effectId": "fx", "delayMode": "Left", "delayTime": 0.2, "isContinueStateChange": true)");
  LeaveState();
  EXPECT_THAT(PlayingEffects(), SizeIs(1));
  // The target at x = 3 disappears before its turn, so its effect is left out while the one at x =
  // 2 still comes, although the state is over.
  character->targets[2].modelLocator->Object().Destroy();
  Wait(0.5);
  ASSERT_THAT(PlayingEffects(), SizeIs(2));
  EXPECT_THAT(EffectPlace(0).Position(), IsAt(1, 0, 0));
  // The scale belongs to the second target in the list, which stands furthest to the left and so
  // comes first.
  EXPECT_THAT(EffectPlace(0).LocalScale(), IsAt(2, 2, 2));
  EXPECT_THAT(EffectPlace(1).Position(), IsAt(2, 0, 0));
}

TEST_F(CommandTest, FootEffectDependsOnTheGround) {
  // The step effects are part of the common battle set and have to be loaded before the command
  // looks for them.
  effects.LoadRequestBattleCommon();
  character->ground = &Make("{}").Add<engine::MeshCollider>();
  // Carpet has no step effect. "Sand 2" has one, and it is tinted, as the check of its colour
  // after the loop shows.
  for (const auto& [material, count] : {std::pair{"Carpet", 0u}, {"Sand 2", 1u}}) {
    character->ground->material = material;
    Play("FootEffect");
    ASSERT_THAT(PlayingEffects(), SizeIs(count));
  }
  EXPECT_NE(PlayingEffects()[0]->color, engine::kWhite);
}

TEST_F(CommandTest, ResidentEffectsAreHiddenAndKilled) {
  engine::SceneObject& mane = Make(R"({ "@type": "VfxInstance", "lifeLengths": [1, -1, 1],
    "@components": [{ "@type": "CharacterResidentEffectView", "effectList": [{ "effect": "object", "triggerKill": 2 }] }] })");
  character->residentEffects = mane.Get<CharacterResidentEffectView>();
  character->residentEffects->KickStartTrigger();
  Play("HideResidentEffect");
  EXPECT_FALSE(mane.Get<engine::VfxInstance>()->IsShown(0));
  Play("KillResidentEffect");
  Wait(0.1);
  // Hiding ended with its state, so the part is shown again although the effect as a whole has
  // been stopped.
  EXPECT_TRUE(mane.Get<engine::VfxInstance>()->IsShown(0));
  EXPECT_FALSE(mane.Get<engine::VfxInstance>()->IsPlaying());
}

TEST_F(CommandTest, BinderConnectsTwoBodies) {
  engine::SceneObject& first = AddTarget({1, 0, 0});
  AddTarget({2, 0, 0});
  // Without a selection one effect is made for the two targets. Reversed, it is sent from the
  // first target and received by the character.
  Play("PlayEffectBinder", R"("effectId": "fx", "isReverse": true)");
  ASSERT_THAT(PlayingEffects(), SizeIs(1));
  EXPECT_TRUE(PlayingEffects()[0]->senderBindPoints[0].target->IsInside(first));
  EXPECT_TRUE(PlayingEffects()[0]->receiverBindPoints[0].target->IsInside(model));
  Play("PlayEffectBinder", R"("effectId": "fx", "targetSelectionType": "All")");
  // Now there is one effect for each target; the one from the state before has ended.
  EXPECT_THAT(PlayingEffects(), SizeIs(2));

  // An unknown attach point is logged as an error, and the effect is not left playing without its
  // connection.
  const support::ExpectedError error("dont have BindAttachPoint");
  Play("PlayEffectBinder", R"("effectId": "fx", "senderAttachPointName": "tail")");
  EXPECT_THAT(PlayingEffects(), IsEmpty());
}

TEST_F(CommandTest, ReversedLookAtFacesTheCharacter) {
  engine::SceneObject& target = AddTarget({0, 0, 5});
  Play("PlayEffectLookAt", R"("effectId": "fx", "isReverse": true, "sourceEffecLocation": "EffectRoot")");
  target.Transform().SetPosition({3, 0, 0});
  loop.Step();
  // The reversed effect sits at the target, on the ground at -1, and follows it. It looks back
  // along the ground, so the difference in height does not tilt it.
  EXPECT_THAT(EffectPlace().Position(), IsAt(3, -1, 0));
  EXPECT_THAT(EffectPlace().Forward(), IsAt(-1, 0, 0));
}

TEST_F(CommandTest, ProjectileFollowsItsTarget) {
  AddTarget({0, 0, 5});
  engine::SceneObject& target = AddTarget({0, 0, 5});
  Play("PlayEffectProjectile",
       R"("effectId": "fx", "isGround": false, "sourceEffecLocation": "EffectRoot", "moveDelayFrame": 30)");
  Wait(0.4);
  // Both targets have an effect of their own. Stopping the first makes index 0 mean the one that
  // flies to the second target.
  effects.Stop(*PlayingEffects()[0]);
  // After 0.41 seconds the delay still holds the effect at its source.
  EXPECT_THAT(EffectPlace().Position(), IsAt(0, 0, 0));
  target.Transform().SetPosition({10, 0, 0});
  Wait(0.19);
  // The delay does not shift the flight: at 0.6 seconds of the clip, 0.6 of the way to x = 10 is
  // done.
  EXPECT_THAT(EffectPlace().Position(), IsAt(6, 0, 0));
  target.Destroy();
  Wait(0.1);
  // The flight goes on to the last known place of the lost target, so 0.7 seconds give x = 7.
  EXPECT_THAT(EffectPlace().Position(), IsAt(7, 0, 0));
}

TEST_F(CommandTest, BeamPointsAtTheStage) {
  Play("PlayEffectProjectile", R"("effectId": "fx", "isBeamEffect": true, "sourceEffecLocation": "EffectRoot",
                                  "effectTargetType": "Stage", "targetStageEffectLocation": "EnemyCenter")");
  Wait(0.5);
  // A beam does not travel. Even halfway through the clip it stays at its source and merely turns
  // towards the stage location on the x axis.
  EXPECT_THAT(EffectPlace().Position(), IsAt(0, 0, 0));
  EXPECT_THAT(EffectPlace().Forward(), IsAt(1, 0, 0));
}

TEST_F(CommandTest, SkillCameraRisesWithTheTargetsHeight) {
  AddTarget({0, 0, 5}, DamageTargetPositionType::UltraLarge);
  Play("FixedSkillCamera", R"("isCustum": true, "cameraData": { "characterHeight": 2, "fov": 40, "moveFov": 10 })");
  Wait(0.49);
  EXPECT_NEAR(cutscene.Object().Transform().Position().y, 5, 0.01);
  // Half of moveFov is added to fov by the middle of the clip: 40 + 5.
  EXPECT_NEAR(cutscene.virtualCamera->fieldOfView, 45, 0.01);
  Play("FixedSkillCamera", R"("dataName": "Face")");
  // A named preset brings its own field of view, which applies from the first frame.
  EXPECT_NEAR(cutscene.virtualCamera->fieldOfView, 38, 0.01);
}

TEST_F(CommandTest, ClipsAnimateTheCutsceneCamera) {
  // The z scale in the clip drives the camera's field of view, so halfway between 20 and 40 it is
  // 30. On the model the same channel is a plain scale, and at half speed the clip is only at
  // 0.25, which gives 25.
  const std::string clip = R"("clip": { "length": 1, "channels": [{ "what": "Scale", "z": [[0, 20], [1, 40]] }] })";
  Play("SkillCameraAnimation", clip);
  Wait(0.49);
  EXPECT_NEAR(cutscene.virtualCamera->fieldOfView, 30, 0.01);
  Play("PlayAnimator", clip + R"(, "speed": 0.5)");
  Wait(0.49);
  EXPECT_NEAR(model.Transform().LocalScale().z, 25, 0.01);
}

TEST_F(CommandTest, CameraShakeEndsWithItsClip) {
  loop.Step();
  Play("ShakeCamera");
  EXPECT_EQ(battleCamera.noise.value().amplitudeGain, 3);
  Play("BatteCameraComesOut", R"("mode": "Stop")");
  // Entering this state has ended the shake of the one before, and the noise is removed rather
  // than set to zero.
  EXPECT_FALSE(battleCamera.noise);
  EXPECT_TRUE(character->cameraFlags.isStop);
  character->isInCutIn = true;
  Play("ShakeCamera");
  // During a cut-in the battle camera is not shaken. The stop flag is clear again because the
  // state that set it has been left.
  EXPECT_FALSE(battleCamera.noise);
  EXPECT_FALSE(character->cameraFlags.isStop);
}

TEST_F(CommandTest, OverlappingClipsRestoreFogAndBloom) {
  engine::SceneLighting().fogColor = engine::kWhite;
  bloom->bloomRadius = 3;
  // The second clip begins at 0.5, while the first still runs, and ends at 1.5.
  const std::string clips = R"("clips": [{ "duration": 1 }, { "start": 0.5, "duration": 1 }] })";
  PlayTracks(R"({ "type": "FadeBackground", )" + clips + R"(, { "type": "ChangeBloom", )" + clips);
  // The first clip is over and the second is not, so the end of the first must not restore the old
  // values yet.
  Wait(1.2);
  EXPECT_NEAR(engine::GlobalShaderValues().Get<float>("BackgroundVisibility"), 0.15, 1e-5);
  EXPECT_NEAR(engine::SceneLighting().fogColor.r, 0.15, 1e-5);
  EXPECT_EQ(bloom->bloomRadius, 6);
  Wait(0.5);
  // Both clips are over. The values from before the first one return, not those that the second
  // found when it began.
  EXPECT_EQ(engine::SceneLighting().fogColor, engine::kWhite);
  EXPECT_EQ(bloom->bloomRadius, 3);
}

TEST_F(CommandTest, ShadowPresetEndsWithItsClip) {
  const engine::ShadowSettings before = engine::SceneShadows();
  Play("SwitchShadowPreset", R"("presetName": "Near")");
  EXPECT_NE(engine::SceneShadows(), before);
  LeaveState();
  // The whole set of shadow settings is compared, so a value that was not put back would show.
  EXPECT_EQ(engine::SceneShadows(), before);
}

TEST_F(CommandTest, PlaysSounds) {
  audio::Sound::Instance().LoadInBuild();
  std::vector<std::string> heard;
  // Listens at the sound device, so the cue has to start there and not just be asked for.
  subscriptions << engine::SoundDevice::Current().ObserveStarted().Subscribe([&](auto cue) { heard.push_back(cue); });
  Play("PlaySe", R"("name": "se_ui_sys_02")");
  EXPECT_THAT(heard, testing::ElementsAre("se_ui_sys_02"));
}

TEST_F(CommandTest, PlaysVoices) {
  audio::Sound::Instance().LoadInBuild();
  const engine::LogCapture log;
  // Voices are recognised by their log entries. The index 2 becomes "voice2" through the fake, and
  // the clip for players alone stays silent because the fake says that it is not a player.
  Play("PlayVoice", R"("name": "shout")");
  Play("PlayAvatarVoice", R"("index": 2)");
  Play("PlayAvatarVoice", R"("index": 3, "isPlayerOnly": true)");
  EXPECT_TRUE(log.Contains("type:Voice name:shout"));
  EXPECT_TRUE(log.Contains("type:Voice name:voice2"));
  EXPECT_FALSE(log.Contains("voice3"));
}

}  // namespace
}  // namespace figures
