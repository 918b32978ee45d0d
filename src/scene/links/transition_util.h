#pragma once

#include <string>

#include "scene/links/transition_link_parser.h"

namespace scene {

struct TransitionUtil {
  // Opens the target of a link from the server: a scene, a web page, a notice, a questionnaire or the live stream.
  // Returns false for an invalid link, which is logged, and for a locked content, in which case the player sees how to
  // unlock it.
  static bool JumpFromLinkFormat(const std::string& link, bool isSound);
  // Returns false for a locked content, after showing how to unlock it.
  static bool JumpToScene(const TransitionLinkParser::Data& target);
};

}  // namespace scene
