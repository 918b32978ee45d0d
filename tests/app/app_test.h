// A client that has just been started: an empty device, stand-ins for the outside world, save data loaded.

#pragma once

#include <gtest/gtest.h>

#include "app/save_data/save_data.h"
#include "support/fake_services.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"

namespace app {

class AppTest : public testing::Test {
 protected:
  AppTest() { Restart(); }
  ~AppTest() { Hanger::ResetProcessState(); }

  // What was not saved is lost.
  void Restart() {
    Hanger::ResetProcessState();
    const auto loading = SaveData::Instance().LoadAsync();
    support::StepInRealTime(loop, [&] { return loading.IsDone(); });
  }

  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  const support::FakeServices services;
};

}  // namespace app
