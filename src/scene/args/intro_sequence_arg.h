/*
 * Lets a transition carry the introduction's last completed step, None unless set.
 */
#pragma once

#include "scene/first_play/account_intro.h"
#include "scene/navigation/transition.h"

namespace scene {

struct IntroSequenceArg : SceneArg {
  AccountIntro::Progress progress = AccountIntro::Progress::None;
};

}  // namespace scene
