// Converts the parameters of a link to the argument of its scene.

#pragma once

#include "client/navigation.pb.h"
#include "scene/links/link.h"
#include "scene/navigation/transition.h"

namespace scene {

// Null if the scene needs no argument, or if the link has no valid parameter.
SceneArgPtr CreateArgs(const Link& link);

// Returns the content that must be unlocked to open the scene; Default if there is none.
client::ContentType::Enum GetLockContentType(std::string_view scene, const SceneArgPtr& arg);

}  // namespace scene
