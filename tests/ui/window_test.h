// A client with the layers that lie over every screen, where dialogs and messages are shown.

#pragma once

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/text/localization.h"
#include "scene/singleton.h"
#include "scene/window/window.h"
#include "support/fake_services.h"

namespace ui {

class WindowTest : public testing::Test {
 protected:
  ~WindowTest() { scene::Hanger::ResetProcessState(); }

  engine::FrameLoop loop;
  const support::FakeServices services;
  const engine::TextsInTest texts;
  scene::Window& window = engine::Build<scene::Window>();
};

}  // namespace ui
