// Makes the characters that are shown outside battle: active, with a shadow and a blinking face.

#pragma once

#include <memory>

#include "engine/scene/scene_object.h"
#include "engine/task/task.h"
#include "figures/composers/create_character_data.h"

namespace figures {

class CharacterCreator {
 public:
  CharacterCreator() = default;
  CharacterCreator(const CharacterCreator&) = delete;
  CharacterCreator& operator=(const CharacterCreator&) = delete;

  // Fails with Cancelled, and makes nothing, if the creator or the parent is destroyed before the model has loaded.
  // The character belongs to its parent.
  engine::Task<engine::Weak<engine::SceneObject>> CreateAsync(CreateCharacterData data,
                                                              engine::SceneObject& parent) const;

 private:
  std::shared_ptr<const int> lifetime = std::make_shared<const int>();  // a load that outlives it sees its end
};

}  // namespace figures
