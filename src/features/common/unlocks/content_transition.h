// Takes the player to a content: its scene, a web page or a dialog.
//
//   ContentTransition::Jump(ContentType::Shop, shopArg);

#pragma once

#include "features/common/unlocks/rules/content_type.h"
#include "scene/navigation/transition.h"

namespace common {

struct ContentTransition {
  // Opens a content. For a locked one it tells the player the unlock condition, and returns false.
  static bool Jump(ContentType::Enum type, scene::SceneArgPtr arg = {});
  static void JumpForce(ContentType::Enum type, scene::SceneArgPtr arg = {});
  // Whether the content is locked. If so, the player is told the unlock condition.
  static bool TellIfLocked(ContentType::Enum type);

  // Follows a link of the master data. Returns false if it leads nowhere or to a locked content; the player is told of
  // the latter.
  static bool JumpToLink(const std::string& link);

  // The content's scene; empty for contents that are no scene.
  static std::string GetSceneName(ContentType::Enum type);

  static bool IsJumpExternalSite(ContentType::Enum type);
  static std::string GetUrl(ContentType::Enum type);  // empty when the master data has none
};

}  // namespace common
