/*
 * Builds the stage of the cut scenes and changes it from shot to shot. CreateAssets loads the
 * stage and the characters that the cast calls for. The Show methods choose an actor and a light,
 * and Play does the rest: it hides everyone, starts the actor's state, moves the camera and grows
 * the crystal. Whatever failed to load stays an empty pointer, which the other methods check for
 * or filter out.
 */
#include "features/economy/gacha/reveal/gacha_result_character_view.h"

#include "app/settings/game_graphics.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "figures/data/prefab.h"
#include "figures/effects/effect.h"

namespace economy {
namespace {

constexpr glm::vec3 kActorPlace{0}, kTitanPlace{0, 0, -3.5f};
constexpr float kTitanScale = 1.7f;
// Children of the crystal; the colour of its light is the first hint at what was drawn.
constexpr const char *kPlainLight = "plainLight", *kRareLight = "rareLight", *kPickupLight = "pickupLight";

// A character that lacks the state is still shown, in the state it already has.
void Act(common::MenuCharacterController& character, const std::string& state) {
  character.SetActiveModel(true);
  if (character.StateMachine().HasState(state)) character.StateMachine().ChangeStateForce(state);
}

}  // namespace

engine::Task<> GachaResultCharacterView::CreateAssets(GachaResultAssetsSetting setting, GachaCast cast, Screen screen) {
  using enum figures::CharacterType;
  engine::RegisterComponents<engine::Light>();
  figures::Effect::Instance().LoadRequestBattleCommon();
  if (const auto stage = figures::LoadPrefab("Gacha/Stage")) {
    background = engine::InstantiateChild(*stage, Object());
    background->Add<app::GameGraphics>().Configure(*background, false, camera.Get());
    crystal = background->FindRecursively("crystal");
    circle = background->FindRecursively("circle");
  }

  std::vector loads{Load(mainCharacter, Avatar, setting.mainEquipmentId, kActorPlace, 1, screen)};
  // The cast may ask for at most as many line-up characters as the setting lists.
  for (size_t i = 0; i < cast.firstLineupNum; ++i) {
    const LineupData& entry = setting.listFirstLineups[i];
    // Load keeps this reference while it waits. A std::list leaves its entries in place as more
    // are added; a vector could move them and leave the reference dangling.
    Character& character = firstCharacters.emplace_back(nullptr, entry.state).character;
    loads.push_back(Load(character, Avatar, entry.equipmentId, entry.position, 1, nullptr));
  }
  if (cast.isHighRarity)
    loads.push_back(Load(highRarityCharacter, Avatar, setting.highRarityEquipmentId, kActorPlace, 1, screen));
  if (cast.isPickup)
    loads.push_back(Load(titanCharacter, Monster, setting.titanMonsterId, kTitanPlace, kTitanScale, screen));
  // Awaited together, so that no character has to wait for the one before it.
  co_await engine::WhenAll(std::move(loads));
}

// Fills `character` only when the loading succeeds. The caller must keep the referenced pointer in
// place until the task is done.
engine::Task<> GachaResultCharacterView::Load(Character& character, figures::CharacterType type, uint32_t id,
                                              glm::vec3 position, float scale, Screen screen) {
  try {
    using Factory = figures::CharacterComposerFactory;
    const auto composer =
        type == figures::CharacterType::Monster ? Factory::CreateFromMonsterId(id) : Factory::Create(type, id);
    auto loaded = co_await common::MenuCharacterCreator::LoadCharacterAsync(composer, &Object());
    character = std::make_unique<common::MenuCharacterController>(
        std::move(loaded), common::MenuCharacterController::Options{.isBoneControllerEnable = false, .uiView = screen});
    character->GetCharacterTransform().Transform().SetLocalPosition(position);
    character->GetCharacterTransform().Transform().SetLocalScale(glm::vec3(scale));
    // Stays hidden until Act shows it in its own cut scene.
    character->SetActiveModel(false);
  } catch (const engine::Cancelled&) {
    // Cancelling is no failed load: it is passed on to the caller, and caught first so that it
    // isn't logged as a missing character.
    throw;
  } catch (const std::exception& error) {
    // The error ends here, so the task finishes normally with `character` still null, and one
    // missing character doesn't fail CreateAssets.
    engine::LogError(engine::Format("The summoning plays without character {0}: {1}", id, error.what()));
  }
}

void GachaResultCharacterView::ShowMainAndLineup(const GachaTimeline& shot) {
  Play(shot, mainCharacter, kPlainLight);
  // Has to follow Play, which hides the line-up along with all the others.
  for (const auto& [character, state] : firstCharacters) {
    if (character) Act(*character, state);
  }
}

void GachaResultCharacterView::ShowHighRarityCharacter(const GachaTimeline& shot) {
  // The test is on the pointer, so a character that failed to load is replaced by the main one
  // too, with the plain light.
  if (highRarityCharacter) return Play(shot, highRarityCharacter, kRareLight);
  Play(shot, mainCharacter, kPlainLight);
}

void GachaResultCharacterView::ShowTitan(const GachaTimeline& shot) { Play(shot, titanCharacter, kPickupLight); }

void GachaResultCharacterView::Play(const GachaTimeline& shot, const Character& actor, const char* light) {
  for (auto* const character : Characters()) character->SetActiveModel(false);
  if (actor) Act(*actor, shot.state);

  // Drops the tweens of the last shot first; otherwise two of them would pull at the camera and
  // the crystal at once.
  movements.Clear();
  // Copies `lookAt`, because the tween runs on after this call and `shot` is only a reference.
  const auto moveCamera = [this, lookAt = shot.lookAt](const glm::vec3& position) {
    camera->Object().Transform().SetPosition(position);
    camera->Object().Transform().LookAt(lookAt);
  };
  movements << engine::Tween::FromTo(shot.cameraFrom, shot.cameraTo, shot.duration, moveCamera)
                   .SetTarget(this)
                   .SetEase(engine::Ease::OutCubic)
                   .Play()
                   .Owned();
  // Without the stage there is no crystal, but the actor and the camera have already been set
  // going.
  if (!crystal) return;

  // A string_view compares the text of the names, not their addresses, so just the light that was
  // asked for is on.
  for (const std::string_view name : {kPlainLight, kRareLight, kPickupLight})
    crystal->Child(name)->SetActive(name == light);
  const auto grow = [this](const glm::vec3& scale) { crystal->Transform().SetLocalScale(scale); };
  // Starts from the present scale, so the crystal grows on from where the last shot left it,
  // without a jump.
  movements << engine::Tween::FromTo(crystal->Transform().LocalScale(), glm::vec3(shot.glow), shot.duration, grow)
                   .SetTarget(crystal.Get())
                   .SetEase(engine::Ease::InQuad)
                   .Play()
                   .Owned();
}

void GachaResultCharacterView::Update() {
  const auto seconds = static_cast<float>(engine::FrameLoop::Current().Time().delta);
  for (const auto& [object, degreesPerSecond] : {std::pair(crystal, 90.f), std::pair(circle, -25.f)}) {
    if (!object) continue;
    engine::Transform& place = object->Transform();
    place.SetLocalRotation(engine::RotationFromAngles({0, degreesPerSecond * seconds, 0}) * place.LocalRotation());
  }
}

void GachaResultCharacterView::StopAllEffect() {
  for (auto* const character : Characters()) character->StateMachine().StopAllEffect();
}

// Lets go of the tweens and characters before the object that they belong to is destroyed.
// Destroyed may run a second time then, which finds nothing left to do.
void GachaResultCharacterView::Release() {
  Destroyed();
  Object().Destroy();
}

void GachaResultCharacterView::Destroyed() {
  movements.Clear();
  for (auto* const character : {&mainCharacter, &highRarityCharacter, &titanCharacter}) character->reset();
  // The entries stay in the list with null characters, which the other methods skip.
  for (auto& entry : firstCharacters) entry.character.reset();
}

// Leaves out the characters that were not cast or not loaded, so callers can use each pointer
// without a check.
std::vector<common::MenuCharacterController*> GachaResultCharacterView::Characters() const {
  std::vector characters{mainCharacter.get(), highRarityCharacter.get(), titanCharacter.get()};
  for (const auto& entry : firstCharacters) characters.push_back(entry.character.get());
  std::erase(characters, nullptr);
  return characters;
}

}  // namespace economy
