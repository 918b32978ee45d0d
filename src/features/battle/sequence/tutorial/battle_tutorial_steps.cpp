/*
 * Provides the single steps from which the tutorial scripts are put together: waiting for a state
 * of the battle, pointing the player to a button or an enemy, and waiting until the result is
 * visible. The steps hold no battle of their own but fetch it through Battle(), which cancels the
 * script once the battle is gone. Steps with a pointer follow one pattern: fade in the background,
 * wait for the tap, hide the screen and then watch the battle.
 */
#include "features/battle/sequence/tutorial/battle_tutorial_steps.h"

#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/rect_transform.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/flow/input/tutorial_interactor.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/sequence/battle_composition.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/story/tutorials/screen/tutorial_screen.h"
#include "ui/touch/touch_observer.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace battle {
namespace {

using engine::Anchor;
using engine::Task;
using realtime::messages::TutorialType;
using Shape = story::ScreenMask::Shape;

// Waits until the character has left its idle state and returned to it for a few frames. Gives up if the skill doesn't
// start.
Task<> WaitForSkillCompleted(ControllerPtr character) {
  constexpr int kIdleFrames = 5;
  constexpr double kPatienceSeconds = 10;
  // A released character counts as idle, so one that is defeated in the meantime doesn't block the
  // script.
  const auto isIdle = [&character] { return character->IsReleased() || character->IsDefaultState(); };
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const double deadline = now() + kPatienceSeconds;
  co_await engine::Until([&] { return !isIdle() || now() > deadline; });
  // The idle frames must be consecutive. After three idle frames, one busy frame sets the count
  // back to 0 and five more are needed. This bridges short idle moments between two parts of a
  // skill.
  for (int frames = 0; frames < kIdleFrames; frames = isIdle() ? frames + 1 : 0) co_await engine::NextFrame();
}

// Creates a touchable rectangle over the body of a character.
ui::TouchObserver& CoverCharacter(const BattleCharacterController& character, engine::SceneObject& parent) {
  constexpr float kLeastHeight = 160, kWidthShare = 0.6f, kLift = 15;
  const auto onScreen = CameraManager::ConvertPositionWorldToScreen;
  const glm::vec3 center =
      onScreen(character.GetLocation(figures::LocationType::EffectSpineCenter).Transform().Position());
  const glm::vec3 top = onScreen(character.ModelLocator().StatusPosition());
  // Twice the distance from the centre to the status position, but at least 160. With the centre
  // at y 400 and the top at 520 the cover is 240 high and 144 wide; with the top at 440 it is 160
  // high and 96 wide.
  const float height = std::max(kLeastHeight, 2 * std::abs(top.y - center.y));

  engine::SceneObject& cover = engine::SceneObject::Make("enemyTarget", &parent);
  engine::RectTransform::Of(cover).SetSize({kWidthShare * height, height});
  cover.Transform().SetPosition({center.x, center.y + kLift, 0});
  return cover.Add<ui::TouchObserver>();
}

std::shared_ptr<ui::ITutorialEvent> ClickOf(engine::Button& button) {
  return std::make_shared<ui::TutorialClick>(button.Rectangle(), button);
}

}  // namespace

// Waits for exactly this number. A higher one doesn't end the wait, so a script has to ask for
// waves in order.
Task<> UntilWave(const rx::ReactiveProperty<int>& waves, int wave) {
  return engine::EndOf(waves.Observe().First([wave](int reported) { return reported == wave; }));
}

// Call it again after each wait instead of keeping the reference, because the battle may be
// destroyed in between.
BattleComposition& BattleTutorialSteps::Battle() const {
  if (!event->battle) throw engine::Cancelled();
  return *event->battle;
}

ControllerPtr BattleTutorialSteps::Player() const { return Battle().supplier.PlayerController(); }

// Looks the button up at each call and throws if the code has none, so a wrong code fails at once
// and the player isn't left with nothing to tap.
std::shared_ptr<ui::ITutorialEvent> BattleTutorialSteps::CommandButton(Code code) const {
  engine::Button* const button = Battle().uiView.playerCommandViewController->FindTutorialButton(code);
  if (!button) throw engine::InvalidOperation(engine::Format("Event({0}) does not exist", engine::EnumName(code)));
  return ClickOf(*button);
}

Task<> BattleTutorialSteps::WaitForBattle() const {
  co_await engine::EndOf(Battle().field.ObserveInBattle().First(std::identity()));
  Battle();  // the stream also completes if the battle is destroyed, which this call checks
}

Task<> BattleTutorialSteps::WaitForCommandReady(uint32_t number) const {
  const ControllerPtr player = Player();
  const CommandDataSkill& command = *engine::Checked(player->Data().FindSkillCommandFromNumber(number));
  // Both conditions are needed: the state must be Ready and the cool time must have run out.
  co_await engine::Until([&] { return command.state == CommandState::Ready && command.coolTime.IsCompleted(); });
}

Task<> BattleTutorialSteps::Attack(Screen& screen, Code skillButton) const {
  // Found before the background fades in, so a missing button throws while the screen is still
  // unchanged.
  const auto target = CommandButton(skillButton);
  co_await screen.Background().FadeIn();
  co_await screen.PointToAndWaitEvent(target, Shape::Circle, Anchor::UpperCenter);
  screen.HideAll();
  co_await WaitForSkillCompleted(Player());
}

// Asks the player again if the server refuses the switch, for example because the character is stunned.
Task<> BattleTutorialSteps::WaitForSwitch(Screen& screen, Code switchButton) const {
  constexpr int kPatienceFrames = 300;
  // The distance from the first switch button is the index in the deck: Battle_SwitchButton1 gives
  // 0. Codes outside 0 to 2 are refused.
  const int line = switchButton - ui::TutorialEvCode::Battle_SwitchButton1;
  if (line < 0 || line > 2)
    throw engine::ArgumentError(engine::Format("Invalid switch evcode:{0}.", engine::EnumName(switchButton)), "code");
  const DeckPtr deck = Player()->Deck();
  const auto isInFront = [&] { return deck->activeIndex.Value() == line; };
  // If the character is already in front, the player isn't asked at all. Otherwise a tap has 300
  // frames to take effect before the pointer appears again.
  while (!isInFront()) {
    co_await screen.Background().FadeIn();
    co_await screen.PointToAndWaitEvent(CommandButton(switchButton), Shape::Rectangle, Anchor::UpperCenter);
    screen.HideAll();
    for (int frame = 0; frame < kPatienceFrames && !isInFront(); ++frame) co_await engine::NextFrame();
  }
}

Task<> BattleTutorialSteps::WaitForFullAuto(Screen& screen) const {
  const auto target = ClickOf(Battle().uiView.optionView->AutoButton());
  // A tap may lead to another mode than the wanted one, so the player is asked until the mode is
  // right. The inner wait lets the tap take effect first; without it the old mode would be read
  // and the pointer shown again.
  while (Battle().fixedOption.AutoMode() != AutoMode::FullAutoSwitchOn) {
    const AutoMode before = Battle().fixedOption.AutoMode();
    co_await screen.PointToAndWaitEvent(target, Shape::Rectangle, Anchor::LowerCenter);
    while (Battle().fixedOption.AutoMode() == before) co_await engine::NextFrame();
  }
}

// Makes the first enemy use its skill. Here the type is followed by the id of the character, not
// by 0 or 1 as in a switch.
Task<> BattleTutorialSteps::UseSkillAndWaitCompleted() const {
  const ControllerPtr enemy = Battle().Enemies().at(0);
  co_await TutorialInteractor::Tutorial({static_cast<int32_t>(TutorialType::UseSkill), enemy->GetId()});
  co_await WaitForSkillCompleted(enemy);
}

Task<> BattleTutorialSteps::TargetEnemy(Screen& screen) const {
  co_await engine::Until([this] { return Battle().input.IsEnabled(); });  // taps are ignored before
  const auto enemies = Battle().Enemies();
  // The lesson is about choosing the second enemy, so with a single enemy it is skipped.
  if (enemies.size() < 2) co_return;
  const ControllerPtr enemy = enemies[1];
  // The cover is placed once, at the enemy's current screen position. If the camera moved on, the
  // cover would no longer lie over the body.
  Battle().camera.SetUpdatePause(true);
  // Runs on every way out, including a cancelled wait. It tests the pointer itself, because
  // Battle() would throw here if the battle were gone.
  const rx::Guard unfreeze([event = event] {
    if (event->battle) event->battle->camera.SetUpdatePause(false);
  });

  ui::TouchObserver& cover = CoverCharacter(*enemy, screen.Object());
  const auto target = std::make_shared<ui::TutorialTouchObserver>(engine::RectTransform::Of(cover.Object()), cover,
                                                                  ui::TouchEventType::Click);
  co_await screen.Background().FadeIn();
  co_await screen.PointToAndWaitEvent(target, Shape::Rectangle, Anchor::UpperCenter);
  // The cover receives the tap in place of the character, so the touch is passed on by hand,
  // unless the enemy was released during the wait.
  if (!enemy->IsReleased()) enemy->events.touched.OnNext({});
  cover.Object().Destroy();
  screen.HideAll();
}

// Repeats free play for wave 1, 2 and so on without an upper limit, and so doesn't need to know
// how many waves the stage has.
Task<> BattleTutorialSteps::FreeUntilWave() const {
  for (int wave = 1;; ++wave) {
    co_await UntilWave(event->didStartWave, wave);
    co_await TutorialInteractor::Tutorial({static_cast<int32_t>(TutorialType::FreePlay), 1});
  }
}

}  // namespace battle
