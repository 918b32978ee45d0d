// A fixture with the window layers above all screens, for dialogs and messages.

#pragma once

#include <gmock/gmock.h>

#include "app/save_data/save_data.h"
#include "app/singleton.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/text/localization.h"
#include "engine/ui/text.h"
#include "scene/window/window.h"
#include "support/fake_services.h"
#include "support/real_time.h"
#include "ui/layout_components.h"

namespace ui {

class WindowTest : public testing::Test {
 protected:
  WindowTest() { RegisterLayoutComponents(); }
  ~WindowTest() { app::Hanger::ResetProcessState(); }

  // For views that save data on the device; the test needs its own folder.
  void LoadSaveData() {
    const auto loading = app::SaveData::Instance().LoadAsync();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return loading.IsDone(); }));
  }

  void Wait(double seconds) {
    for (const double end = loop.Time().game + seconds; loop.Time().game < end;) loop.Step();
  }
  // Returns the visible views of a class on the window's layers, from back to front.
  template <class TView>
  std::vector<TView*> Shown() const {
    return window.Object().GetAllInChildren<TView>(engine::SceneObject::Which::ActiveOnly);
  }
  template <class TView>
  std::string ShownText(std::string_view part) const {
    const auto views = Shown<TView>();
    return views.empty() ? "" : engine::Part<engine::Text>(*views.back(), part).String();
  }

  engine::FrameLoop loop;
  const support::FakeServices services;
  const engine::TextsInTest texts;
  scene::Window& window = engine::Build<scene::Window>();
};

}  // namespace ui
