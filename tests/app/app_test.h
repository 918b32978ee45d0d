// A fixture with a freshly started client: an empty device, fake cloud services, and loaded save data.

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

  // Restarts the client; unsaved changes are lost.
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
