// Takes the player to a content: its scene, a web page or a dialog.
//
//   ContentTransition::Jump(ContentType::Shop, shopArg);

#pragma once

#include "features/common/unlocks/rules/content_type.h"
#include "scene/navigation/transition.h"

namespace common {

struct ContentTransition {
  // For a locked content it tells the player what opens it, and returns false.
  static bool Jump(ContentType::Enum type, scene::SceneArgPtr arg = {});
  static void JumpForce(ContentType::Enum type, scene::SceneArgPtr arg = {});
  // Tells the player what opens the content if it is locked, and returns whether it is.
  static bool TellIfLocked(ContentType::Enum type);

  // A link of the master data. False if it leads nowhere, or to a locked content, of which the player is told.
  static bool JumpToLink(const std::string& link);

  // Empty for contents that are no scene.
  static std::string GetSceneName(ContentType::Enum type);

  static bool IsJumpExternalSite(ContentType::Enum type);
  static std::string GetUrl(ContentType::Enum type);  // empty when the master data has none
};

}  // namespace common
