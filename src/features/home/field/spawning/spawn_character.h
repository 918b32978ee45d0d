// Places another player's character or a story NPC on a spot, and shows it once it is complete.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "figures/composers/create_character_data.h"

namespace proto {
class FieldPlayerDetail;
}  // namespace proto

namespace home {

class FieldCharacter;
using FieldCharacterTask = engine::Task<engine::Weak<FieldCharacter>>;

struct SpawnCharacterElement {
  engine::Weak<engine::SceneObject> parent;
  figures::SpawnCharacterType characterType = figures::SpawnCharacterType::OtherPlayer;
  engine::AnimationClipPtr animation = {};
  uint64_t playerId = 0;                                        // the NPC's id for story NPCs
  std::shared_ptr<const proto::FieldPlayerDetail> detail = {};  // requested if it is missing
  bool isPartyMember = false;                                   // if true, the model stays in the cache
};

// Creates the characters of a field under `element.parent`. Returns null for kinds that the field doesn't have.
class IFieldScene {
 public:
  virtual ~IFieldScene() = default;
  virtual FieldCharacterTask CreateStoryNpcAsync(SpawnCharacterElement element) = 0;
  virtual FieldCharacterTask CreateFieldAvatarAsync(SpawnCharacterElement element) = 0;
};

// Returns null if no character was created. Cancelling the task destroys a character that isn't shown yet.
FieldCharacterTask SpawnCharacter(engine::Weak<IFieldScene> scene, SpawnCharacterElement element);

}  // namespace home
