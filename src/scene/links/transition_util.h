#pragma once

#include <string>

namespace scene {

struct TransitionUtil {
  // Goes where a link of the server leads: to a scene, a web page, a notice, a questionnaire or the live stream. One
  // that can't be read is logged and does nothing.
  static void JumpFromLinkFormat(const std::string& link, bool isSound);
};

}  // namespace scene
