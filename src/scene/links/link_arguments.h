// What a link tells the scene that it leads to.

#pragma once

#include "client/navigation.pb.h"
#include "scene/links/link.h"
#include "scene/navigation/transition.h"

namespace scene {

// Null when the scene needs none, or when nothing in the link can be read.
SceneArgPtr CreateArgs(const Link& link);

// The content whose lock guards the scene; Default when nothing does.
client::ContentType::Enum GetLockContentType(std::string_view scene, const SceneArgPtr& arg);

}  // namespace scene
