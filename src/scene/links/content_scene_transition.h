// Opens the dungeon screen for a stage.

#pragma once

#include <string>

#include "engine/errors.h"
#include "engine/task/task.h"

namespace pmaster {
class Stage;
}
namespace proto {
enum ContentsType_Enum : int;
}

namespace scene {

// Thrown for a guild's stage if the player has no guild.
struct GuildMissingError : engine::InvalidOperation {
  GuildMissingError() : InvalidOperation("The player is in no guild.") {}
};

struct ContentSceneTransition {
  static engine::Task<> Jump(const pmaster::Stage& stage);
};

// Throws ArgumentError for contents without a dungeon screen.
std::string SceneNameOf(proto::ContentsType_Enum content);
// Tells whether many players fight together in the content.
bool IsRaid(proto::ContentsType_Enum content);

}  // namespace scene
