// Parses links to scenes, together with the content that must be unlocked.

#pragma once

#include <optional>
#include <string>

#include "client/navigation.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// The guild's scene differs for members and other players.
std::string GuildSceneName();

struct TransitionLinkParser {
  struct Data {
    std::string sceneName;
    SceneArgPtr args;
    client::ContentType::Enum contentType;  // the content that must be unlocked

    bool IsFunctionalUnlock() const { return contentType != client::ContentType::Default; }
  };
  // None if the link leads to no scene, which is logged.
  static std::optional<Data> TryParse(const std::string& link);
};

}  // namespace scene
