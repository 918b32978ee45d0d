// Creates the characters that are shown outside battles: active, with a shadow and a blinking face.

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

  // Throws Cancelled if the creator or the parent is destroyed while the model is loading. The parent owns the
  // character.
  engine::Task<engine::Weak<engine::SceneObject>> CreateAsync(CreateCharacterData data,
                                                              engine::SceneObject& parent) const;

 private:
  std::shared_ptr<const int> lifetime = std::make_shared<const int>();  // expires with the creator
};

}  // namespace figures
