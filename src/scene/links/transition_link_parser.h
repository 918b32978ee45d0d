// Links to scenes, for callers that mind the locks of contents.

#pragma once

#include <optional>
#include <string>

#include "client/navigation.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// The guild has one screen for its members, and one for everybody else.
std::string GuildSceneName();

struct TransitionLinkParser {
  struct Data {
    std::string sceneName;
    SceneArgPtr args;
    client::ContentType::Enum contentType;  // whose lock guards the scene

    bool IsFunctionalUnlock() const { return contentType != client::ContentType::Default; }
  };
  // Nothing when it leads to no scene; the log says so.
  static std::optional<Data> TryParse(const std::string& link);
};

}  // namespace scene
