#pragma once

#include <string>

#include "scene/links/transition_link_parser.h"

namespace scene {

struct TransitionUtil {
  // Goes where a link of the server leads: to a scene, a web page, a notice, a questionnaire or the live stream. One
  // that can't be read is logged and does nothing; for a locked content the player is told what opens it. False for
  // these two.
  static bool JumpFromLinkFormat(const std::string& link, bool isSound);
  // False for a locked content, of which the player is told.
  static bool JumpToScene(const TransitionLinkParser::Data& target);
};

}  // namespace scene
