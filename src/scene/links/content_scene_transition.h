// From a stage to the dungeon screen that shows it.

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

// The stage is for members of a guild.
struct GuildMissingError : engine::InvalidOperation {
  GuildMissingError() : InvalidOperation("The player is in no guild.") {}
};

struct ContentSceneTransition {
  static engine::Task<> Jump(const pmaster::Stage& stage);
};

// ArgumentError for contents without a dungeon screen.
std::string SceneNameOf(proto::ContentsType_Enum content);
// Those that many players fight together.
bool IsRaid(proto::ContentsType_Enum content);

}  // namespace scene
