// Makes the characters that are shown outside battle: active, with a shadow and a blinking face.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/task/cancellation.h"
#include "engine/task/task.h"
#include "figures/composers/create_character_data.h"

namespace figures {

class CharacterCreator {
 public:
  CharacterCreator() = default;
  ~CharacterCreator() { cancel.Cancel(); }
  CharacterCreator(const CharacterCreator&) = delete;
  CharacterCreator& operator=(const CharacterCreator&) = delete;

  // Fails with Cancelled, and makes nothing, if the creator or the parent is destroyed before the model has loaded.
  // The character belongs to its parent.
  engine::Task<engine::Weak<engine::SceneObject>> CreateAsync(CreateCharacterData data,
                                                              engine::SceneObject& parent) const;

 private:
  engine::CancelSource cancel;
};

}  // namespace figures
