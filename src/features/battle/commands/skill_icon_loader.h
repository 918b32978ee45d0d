// Loads the icons of the player's skills. They stay cached between battles while the deck uses them.

#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/task/task.h"
#include "features/battle/state/rules/battle_character_data.h"

namespace battle {

using SkillIcons = std::map<std::string, engine::TexturePtr>;  // key: icon name

struct SkillIconLoader {
  // Also releases cached icons that none of `characters` uses.
  static engine::Task<SkillIcons> LoadPlayerCharacters(std::vector<CharacterPtr> characters);
};

}  // namespace battle
