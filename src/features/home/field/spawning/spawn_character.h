// Places another player's avatar or a story NPC on a spot without letting it pop into view half made.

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
  uint64_t playerId = 0;                                        // or the NPC's id
  std::shared_ptr<const proto::FieldPlayerDetail> detail = {};  // fetched if it is missing
  bool isPartyMember = false;                                   // its model stays in the cache
};

// The component that makes the characters of a field, under the element's parent. Null for what it can't make.
class IFieldScene {
 public:
  virtual ~IFieldScene() = default;
  virtual FieldCharacterTask CreateStoryNpcAsync(SpawnCharacterElement element) = 0;
  virtual FieldCharacterTask CreateFieldAvatarAsync(SpawnCharacterElement element) = 0;
};

// Null if nobody was made. Cancelling it destroys a character that isn't shown yet.
FieldCharacterTask SpawnCharacter(engine::Weak<IFieldScene> scene, SpawnCharacterElement element);

}  // namespace home
