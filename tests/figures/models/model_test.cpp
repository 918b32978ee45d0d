/*
 * Exercises what is attached to a character model: effect points, material effects, blinking,
 * ground contact, mounted equipment, form changes, resident effects, sounds and the field
 * animator. Most tests change the fixture's model through its renderer controller or an added
 * component, let time pass, and read the result from a shader property or a transform. Many
 * expected numbers depend on how long Wait runs compared with the duration given to the effect, so
 * the two have to be changed together.
 */
#include "audio/sound.h"
#include "engine/animation/animator.h"
#include "engine/effects/blob_shadow.h"
#include "figures/data/motion.h"
#include "figures/figure_test.h"
#include "figures/models/character_model_utility.h"
#include "figures/models/equipment_transform.h"
#include "figures/models/foot_to_ground.h"

namespace figures {
namespace {

using engine::Color;

constexpr Color kRed{1, 0, 0}, kGreen{0, 1, 0};

struct ModelTest : FigureTest {
  Color Tint() const { return ShaderValue<Color>(model, "_Color"); }
  float Value(const char* property) const { return ShaderValue<float>(model, property); }

  // The two references below are taken from this model, so it must stay declared before them. The
  // base fixture has registered the figure components by then.
  engine::SceneObject& model = MakeModel();
  MeshRendererController& renderers = *model.Get<MeshRendererController>();
  CharacterEffectLocation& points = *model.Get<CharacterEffectLocation>();
};

TEST_F(ModelTest, MissingEffectPointReturnsTheRoot) {
  EXPECT_EQ(points.GetLocation(LocationType::Effect05).Name(), "root");
  EXPECT_EQ(points.GetLocation(LocationType::Eextension01).Name(), "root");
  // A point that is missing falls back to the root, but one that exists and is disabled is an
  // error.
  points.GetLocation(LocationType::Head).SetActive(false);
  EXPECT_THROW(points.GetLocation(LocationType::Head), engine::ArgumentError);
}

TEST_F(ModelTest, ExtensionPointIsCreatedOnce) {
  engine::ApplySettings(points,
                        engine::Layout::Parse(R"({ "parentExtension02": "hips", "offsetExtension02": [0, 0, 1] })"));
  // Has to be asked before GetLocation, because that call creates the point.
  EXPECT_FALSE(points.IsActiveLocation(LocationType::Eextension02));
  engine::SceneObject& point = points.GetLocation(LocationType::Eextension02);
  // The hips are 0.6 above the origin, and the offset adds 1 along z.
  EXPECT_THAT(point.Transform().Position(), IsAt(0, 0.6, 1));
  EXPECT_EQ(&points.GetLocation(LocationType::Eextension02), &point);
}

TEST_F(ModelTest, TimedTintSuspendsAnAilment) {
  // The gradient and the curve are both constant, so the expected values don't depend on how far
  // the ailment has advanced.
  const MaterialEffectSetting poison{"poison", 1, true, engine::Gradient({{0, kGreen}}), engine::Curve::Constant(1)};
  renderers.PlayMaterialEffect(&poison);
  renderers.ChangeColor(kRed, 0.2f, false);
  Wait(0.1);
  EXPECT_EQ(Tint(), kRed);
  // 0.3 seconds have passed in total, beyond the 0.2 of the red tint, so the suspended ailment
  // shows again.
  Wait(0.2);
  EXPECT_EQ(Tint(), kGreen);
  EXPECT_EQ(Value("_Desaturation"), 1);
  renderers.StopMaterialEffects();
  EXPECT_EQ(Tint(), engine::kBlack);
  EXPECT_EQ(Value("_Desaturation"), 0);
  // The tint must stay on this model's own materials. If it had changed a material shared with the
  // skeleton, a new model would not be black.
  EXPECT_EQ(ShaderValue<Color>(MakeModel(), "_Color"), engine::kBlack);
}

TEST_F(ModelTest, BreakerGlowStopsDuringABreak) {
  EXPECT_THROW(renderers.StopBreakerMaterialEffect(), engine::InvalidOperation);
  renderers.SetupBrekerMaterialEffect(engine::Gradient({{0, kRed}, {1, kGreen}}), 1, false);
  renderers.ChangeColorImmediate(engine::kWhite);
  // After the setup the tint is the end of the gradient, and the white requested afterwards
  // doesn't replace it.
  EXPECT_EQ(Tint(), kGreen);
  renderers.StopBreakerMaterialEffect();
  Wait(0.1);
  EXPECT_EQ(Tint(), engine::kBlack);
  renderers.PlayBreakerMaterialEffect();
  Wait(0.25);
  // A quarter of the way from red to green, the red part is 1 - 0.25 = 0.75.
  EXPECT_NEAR(Tint().r, 0.75, 0.02);
}

TEST_F(ModelTest, DissolveAffectsOnlyItsMaterial) {
  renderers.Fade(2, 0.1f);
  // Value reads the first material, so fading index 2 must leave it opaque.
  EXPECT_EQ(Value("_Alpha"), 1);
  renderers.Fade(0, 0.5f);
  renderers.Dissolve(0, 0.2f);
  renderers.ChangeEmisstionParamater(1, 2, 0.5f);
  Wait(0.2);
  EXPECT_EQ(Value("_DissolutionLevel"), 1);
  EXPECT_EQ(Value("_EmissionMax"), 1);
  // One reset undoes the fade, the dissolve and the emission together.
  renderers.ResetMaterial();
  EXPECT_EQ(Value("_Alpha"), 1);
  EXPECT_EQ(Value("_DissolutionLevel"), 0);
  EXPECT_EQ(Value("_EmissionMax"), 0);
}

TEST_F(ModelTest, FaceBlinksWithoutAnExpression) {
  CharacterModelUtility::AddFacialAnimation(model);
  // StepUntil tells whether the condition came true, so false means that no blink was seen while
  // it ran.
  const auto blinks = [&] { return loop.StepUntil([&] { return Value("_EyeOffsetY") == 0.25f; }); };
  app::GraphicsSettings::ChangeTier(0);
  EXPECT_FALSE(blinks());
  app::GraphicsSettings::ChangeTier(1);
  EXPECT_TRUE(blinks());
  LoadMotion("Motions/Humanoid/hit")->Show(model, 0.1);
  loop.Step();
  EXPECT_FALSE(blinks());
  // The motion's expression holds the eyes at 0.5, which keeps the blink value of 0.25 from
  // appearing.
  EXPECT_EQ(Value("_EyeOffsetY"), 0.5f);
}

TEST_F(ModelTest, FeetAndShadowFindTheGround) {
  engine::SceneObject& ground = Make(R"({ "@position": [0, -2, 0] })");
  ground.Add<engine::MeshCollider>();
  ground.SetLayer(engine::Layer("Ground"));
  CharacterModelUtility::Setup(model, {0, 10, 0}, DamageTargetPositionType::Human, true);
  // Setup adds a half turn to the requested angle: 10 becomes 190.
  EXPECT_THAT(model.Transform().Angles(), IsAt(0, 190, 0));
  loop.Step();
  // The shadow lies 0.01 above the ground, which is at -2.
  EXPECT_THAT(model.FindRecursively("CharaShadow")->Transform().Position(), IsAt(0, -1.99, 0));
  model.Add<FootToGround>().modelLocator = points;
  loop.Step();
  // Here the model itself drops to the ground, not just its shadow.
  EXPECT_THAT(model.Transform().Position(), IsAt(0, -2, 0));
}

TEST_F(ModelTest, ShadowDissolvesWithItsBody) {
  CharacterModelUtility::Setup(model, {}, DamageTargetPositionType::Human, true);
  loop.Step();
  const auto& spot = *model.FindRecursively("CharaShadow")->Get<engine::BlobShadow>();
  const float before = spot.opacity;
  // The later comparison is relative to this value and would prove nothing if the shadow started
  // out invisible.
  EXPECT_GT(before, 0);
  renderers.Dissolve(0, 0.2f);
  Wait(0.1);
  // Halfway through the 0.2 second dissolve the shadow must have lost more than a fifth of its
  // opacity. The next wait goes past the end, where it is gone.
  EXPECT_LT(spot.opacity, before * 0.8f);
  Wait(0.2);
  EXPECT_EQ(spot.opacity, 0);
}

TEST_F(ModelTest, MountedEquipmentFollowsItsSlot) {
  auto& carrier = model.Add<MonsterEquipmentParentSetting>();
  engine::ApplySettings(carrier, engine::Layout::Parse(R"({ "listEquipment": ["hips"] })"));
  EXPECT_THROW(carrier.GetLocation(1), engine::ArgumentOutOfRange);
  engine::SceneObject& rider = Make("{}");
  int moves = 0;
  {
    // The mount follows the slot only during this block. The model moves after it, so the rider
    // stays at the old hips position and the one step inside gives the only update.
    const EquipmentTransform mount(rider, carrier.GetLocation(0));
    subscriptions << mount.ObservableUpdate().Subscribe([&](auto) { ++moves; });
    loop.Step();
  }
  model.Transform().SetPosition({3, 0, 0});
  loop.Step();
  EXPECT_THAT(rider.Transform().Position(), IsAt(0, 0.6, 0));
  EXPECT_EQ(moves, 1);
}

TEST_F(ModelTest, FormShowsItsOwnNodes) {
  auto& form = model.Add<FormChangeMatarialView>();
  engine::ApplySettings(form,
                        engine::Layout::Parse(R"({ "forms": [["cape"], ["armL"]], "emissions": [[0, 0], [1, 2]] })"));
  form.SetMeshRendererController(renderers);
  form.SetForm(1);
  // A reset returns to the values of the current form, not to zero: the emission stays at 2, the
  // second number of form 1.
  renderers.ResetMaterial();
  EXPECT_FALSE(model.FindRecursively("cape")->IsActive());
  EXPECT_TRUE(model.FindRecursively("armL")->IsActive());
  EXPECT_EQ(Value("_EmissionMax"), 2);
  EXPECT_THROW(form.SetForm(2), engine::ArgumentOutOfRange);
}

TEST_F(ModelTest, ResidentEffectPlaysWhileTheModelIsVisible) {
  const char* const layout = R"({ "@type": "CharacterResidentEffectView",
    "effectList": [{ "effect": "mane", "triggerKill": 2, "timeKill": 0.3 }],
    "@children": [{ "@name": "mane", "@type": "VfxInstance", "lifeLengths": [1, -1, 1] }] })";
  auto& view = *Make(layout).Get<CharacterResidentEffectView>();
  const auto& mane = *view.Object().GetInChildren<engine::VfxInstance>();
  const auto plays = [&] { return mane.IsPlaying(); };
  EXPECT_TRUE(loop.StepUntil(plays));
  view.Object().SetActive(false);
  // Disabling the object stops the effect at once, without a step, and enabling it lets the effect
  // start again.
  EXPECT_FALSE(mane.IsPlaying());
  view.Object().SetActive(true);
  EXPECT_TRUE(loop.StepUntil(plays));

  view.KickKillTrigger();
  // 0.25 seconds is still short of timeKill, 0.3. The next wait brings the total to 0.4, when the
  // effect must be over.
  Wait(0.25);
  EXPECT_TRUE(mane.IsPlaying());
  Wait(0.15);
  EXPECT_FALSE(mane.IsPlaying());

  // The mode is changed before a new view is built, and that view has its effect node switched
  // off.
  app::GraphicsSettings::ChangeEffectMode(app::EffectModes::SelfOnly);
  EXPECT_FALSE(Make(layout).Child("mane")->IsActive());
}

TEST_F(ModelTest, AnimationEventsPlaySounds) {
  audio::Sound::Instance().LoadInBuild();
  std::vector<std::string> heard;
  // Subscribed before the clip is called, since a cue is recorded only when it starts. Of the two
  // events, just the one named SE leads to a sound.
  subscriptions << engine::SoundDevice::Current().ObserveStarted().Subscribe([&](auto cue) { heard.push_back(cue); });
  engine::AnimationClip{.events = {{0.1, "SE", "se_ui_sys_02"}, {0.2, "Other", "se_ui_sys_03"}}}.Call(model, 0, true,
                                                                                                      1);
  EXPECT_THAT(heard, testing::ElementsAre("se_ui_sys_02"));
}

TEST_F(ModelTest, FieldAnimatorFollowsItsMoveType) {
  auto& animator = *model.Get<engine::Animator>();
  animator.SetController(CharacterModelUtility::FieldAnimatorController());
  // The same animator goes through all the cases, so each state is reached from the one before it,
  // within five frames.
  for (const auto& [type, state] : {std::pair{2, "Run"}, {1, "Walk"}, {0, "Idle"}, {5, "Idle2"}}) {
    animator.SetInteger("MoveType", type);
    Wait(0.05);
    EXPECT_TRUE(animator.CurrentState().IsName(state)) << state;
  }
}

}  // namespace
}  // namespace figures
