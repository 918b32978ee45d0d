/*
 * Creates a character on a spot, keeps it hidden while it settles, and then shows it.
 * SpawnCharacter gets the character from CreateOnSpot, which chooses the scene's factory method by
 * type and first requests the details of another player if they are missing. Kinds other than
 * these two, and players without details, give null. The scene, the parent and the character are
 * weak references that can expire during a wait.
 */
#include "features/home/field/spawning/spawn_character.h"

#include "engine/graphics/renderer.h"
#include "engine/scene/layers.h"
#include "engine/task/waits.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_character_info.h"
#include "features/home/field/field_physics.h"
#include "net/api/battle_api.h"
#include "proto/field.pb.h"

namespace home {
namespace {

using figures::SpawnCharacterType;

// The first player is copied out of the reply into a message of its own, so the result outlives
// the reply. An empty reply gives null, as a cancelled request does.
engine::Task<std::shared_ptr<const proto::FieldPlayerDetail>> FetchFieldPlayerDetail(uint64_t playerId) {
  const uint64_t ids[] = {playerId};
  const auto call = net::FieldApi::RequestFiledPlayerDetailsAsync(
      {.requiredPlayerIds = ids, .playerCount = 1, .skipRaidHistory = true});
  try {
    const auto reply = co_await call.InBackground();
    if (!reply->players().empty()) co_return std::make_shared<proto::FieldPlayerDetail>(reply->players(0));
  } catch (const engine::Cancelled&) {
    // The request failed, and the spot stays empty.
  }
  co_return nullptr;
}

FieldCharacterTask CreateOnSpot(engine::Weak<IFieldScene> scene, SpawnCharacterElement element) {
  if (element.characterType == SpawnCharacterType::StoryNpc) co_return co_await scene->CreateStoryNpcAsync(element);
  if (element.characterType != SpawnCharacterType::OtherPlayer) co_return nullptr;
  if (!element.detail) element.detail = co_await FetchFieldPlayerDetail(element.playerId);
  // The scene or the parent can disappear during the request, so both are tested after it.
  if (!element.detail || !scene || !element.parent) co_return nullptr;
  co_return co_await scene->CreateFieldAvatarAsync(element);
}

void ChangeEnableDraw(const FieldCharacter& character, bool isDrawn) {
  for (auto* const renderer : character.Object().GetAllInChildren<engine::MeshRenderer>())
    renderer->SetEnabled(isDrawn);
  if (auto* const plate = character.GetFieldCharacterInfo()) plate->SetActive(isDrawn);
}

void SetGroundHeight(engine::Transform& transform) {
  constexpr GroundProbe kProbe{.above = 1.5f, .length = 3};
  // FollowGround's result is added to the position, so it is an offset and not an absolute height.
  transform.SetPosition(transform.Position() + kProbe.FollowGround(transform.Position(), {}));
}

}  // namespace

FieldCharacterTask SpawnCharacter(engine::Weak<IFieldScene> scene, SpawnCharacterElement element) {
  constexpr double kHiddenSeconds = 0.3;  // meanwhile the pose and the hair settle
  const engine::Weak<FieldCharacter> character = co_await CreateOnSpot(scene, element);
  if (!character) co_return nullptr;

  bool isShown = false;
  // Destroys the character if the coroutine ends before isShown is set, for example when it is
  // cancelled during the wait. It is declared after the two variables that it captures by
  // reference, so it runs while they still exist.
  const rx::Guard undo([&] {
    if (!isShown && character) character->Object().Destroy();
  });
  ChangeEnableDraw(*character, false);
  SetGroundHeight(character->Object().Transform());
  co_await engine::Seconds(kHiddenSeconds);
  // The character can be destroyed from elsewhere during the wait.
  if (!character) co_return nullptr;

  // From here on the guard leaves the character alone.
  isShown = true;
  ChangeEnableDraw(*character, true);
  const bool isStoryNpc = element.characterType == SpawnCharacterType::StoryNpc;
  character->Object().SetLayer(engine::Layer(isStoryNpc ? "EventNpc" : "FieldNpc"));
  if (auto* const plate = character->GetFieldCharacterInfo()) plate->PlayerInfo().SetNpcFukidashiActive(isStoryNpc);
  co_return character;
}

}  // namespace home
