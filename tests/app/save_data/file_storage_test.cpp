/*
 * Checks that the save file survives damage, failed writes, overlapping saves and a killed
 * process. Most tests change a storage, save it and then load a second one from the same path, so
 * they see what is really on disk and not what is in memory. Loading and asynchronous saving need
 * the frame loop, whereas SaveSync finishes without it.
 */
#include "app/save_data/file_storage.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "app/save_data/save_failure.h"
#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

constexpr auto kWorld = SaveDataKey::ApiWorld;
constexpr auto kVersion = SaveDataKey::MasterVersion;

class FileStorageTest : public testing::Test {
 protected:
  void Finish(const engine::Task<>& task) {
    // Yielding in each step gives other threads time to work, and the step limit turns a hang into
    // a failure. A failed assertion leaves only this helper, not the test that called it.
    ASSERT_TRUE(loop.StepUntil([&] { return std::this_thread::yield(), task.IsDone(); }, 1'000'000));
  }
  std::unique_ptr<FileStorage> Loaded() {
    auto storage = std::make_unique<FileStorage>(file);
    Finish(storage->LoadAsync());
    return storage;
  }

  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  const std::filesystem::path file = folder / "save";
};

TEST_F(FileStorageTest, SavesTextsAndKeysWithoutText) {
  const auto storage = Loaded();
  storage->SetData(kWorld, "\xff any bytes \0 at all");
  // A key without a text still exists after loading, unlike a key that was never set.
  storage->SetData(kVersion, std::nullopt);
  Finish(storage->SaveAsync());

  const auto next = Loaded();
  EXPECT_EQ(next->GetData(kWorld), "\xff any bytes \0 at all");
  EXPECT_TRUE(next->IsExistData(kVersion));
  EXPECT_EQ(next->GetData(kVersion), std::nullopt);
  EXPECT_FALSE(next->IsExistData(SaveDataKey::ChatSetting));
}

TEST_F(FileStorageTest, UnchangedValuesEmitNothing) {
  const auto storage = Loaded();
  std::vector<SaveDataKey> told;
  storage->ObserveChanged().Subscribe([&](SaveDataKey key) { told.push_back(key); }).Forget();
  storage->SetData(kVersion, std::nullopt);  // a new key is a change, even without a text
  storage->SetData(kVersion, std::nullopt);
  storage->SetData(kWorld, "w");
  EXPECT_TRUE(storage->DeleteData(kWorld));
  EXPECT_FALSE(storage->DeleteData(kWorld));
  storage->ClearData();
  // The second Set of the same value is silent, and so is the failed delete. Clearing reports just
  // kVersion, the one key left by then.
  EXPECT_EQ(told, (std::vector{kVersion, kWorld, kWorld, kVersion}));
}

TEST_F(FileStorageTest, ChangesBeforeLoadingThrow) {
  FileStorage storage(file);
  EXPECT_THROW(storage.SetData(kWorld, "w"), engine::InvalidOperation);
  EXPECT_THROW(storage.DeleteData(kWorld), engine::InvalidOperation);
  // Reading before the load is allowed and finds nothing; only changes throw.
  EXPECT_EQ(storage.GetData(kWorld), std::nullopt);
}

TEST_F(FileStorageTest, DamagedFileIsKept) {
  for (const std::string damaged : {"", "garbage", "\x82", "\x9btoo long for an array"}) {
    // The temporary stream closes at the end of the statement, so the bytes are on disk before the
    // load.
    std::ofstream(file) << damaged;
    const engine::LogCapture log;
    const auto storage = Loaded();
    EXPECT_EQ(engine::ReadFile(file), damaged) << "nothing was saved yet";
    storage->SetData(kWorld, "w");
    // The damaged file is set aside by the first save, not by the load.
    storage->SaveSync();
    EXPECT_EQ(Loaded()->GetData(kWorld), "w");
    EXPECT_EQ(engine::ReadFile(folder / "save.damaged"), damaged);
    // Otherwise the next round could pass by finding this round's copy.
    std::filesystem::remove(folder / "save.damaged");
    EXPECT_FALSE(log.Entries().empty());
  }
}

TEST_F(FileStorageTest, FailedSaveIsRepeated) {
  const auto inTheWay = folder / "save.new";  // blocks the temporary file of the save
  // With something inside, the folder can't be removed like an empty one, so the save keeps
  // failing.
  std::filesystem::create_directories(inTheWay / "something");
  const engine::LogCapture log;
  const auto storage = Loaded();
  int told = 0;
  const auto watch = ObserveSaveFailure().Subscribe([&](auto) { ++told; });
  storage->SetData(kWorld, "w");
  EXPECT_TRUE(storage->IsSaveRequest());
  Finish(storage->SaveAsync());
  EXPECT_FALSE(storage->IsSaveRequest()) << "whoever waits for the save must not wait for ever";
  storage->SaveSync();
  EXPECT_EQ(told, 1) << "a full disk isn't told with each save";

  std::filesystem::remove_all(inTheWay);
  // No value is set again here: what the failed saves couldn't write must still be waiting.
  Finish(storage->SaveAsync());
  EXPECT_EQ(Loaded()->GetData(kWorld), "w");
}

TEST_F(FileStorageTest, OlderSaveNeverReplacesANewerOne) {
  const auto storage = Loaded();
  std::vector<engine::Task<>> saves;
  for (int i = 0; i < 50; ++i) {
    storage->SetData(kVersion, std::to_string(i));
    // The loop isn't stepped in between, so many saves can be under way when the synchronous one
    // below writes the latest value.
    saves.push_back(storage->SaveAsync());
  }
  storage->SetData(kVersion, "latest");
  storage->SaveSync();
  // Every older save must have ended before the file is read; one that came late would show itself
  // here.
  for (const auto& save : saves) Finish(save);
  EXPECT_EQ(Loaded()->GetData(kVersion), "latest");
}

// Kills a process at a random moment while it saves repeatedly: the file must be complete after each kill.
TEST_F(FileStorageTest, SurvivesAKillDuringASave) {
  // Runs in the child process and never returns, so the child can't go on into the rest of the
  // test.
  const auto saveForEver = [](FileStorage& storage) {
    for (int round = 0;; ++round) {
      // All 100 keys get the same text in a round, so a file mixed from two rounds shows as
      // unequal values.
      for (uint32_t i = 0; i < 100; ++i) storage.SetData(kWorld + i, std::to_string(round));
      storage.SaveSync();
    }
  };
  // Loaded before the first fork and not changed by the parent, so each child starts from the same
  // empty storage.
  const auto storage = Loaded();
  std::srand(1);
  bool hasSaved = false;
  // Goes on past 200 kills until a save has been seen, since a test that never met a saved file
  // would prove nothing. Until then each wait grows by 100 microseconds per kill: kill 50 waits 5
  // ms plus a random part below 10 ms.
  for (int kill = 0; kill < 200 || !hasSaved; ++kill) {
    const pid_t child = fork();
    if (child == 0) saveForEver(*storage);
    // On a busy machine the first save takes longer.
    std::this_thread::sleep_for(std::chrono::microseconds(std::rand() % 10'000 + (hasSaved ? 0 : 100 * kill)));
    ::kill(child, SIGKILL);
    // The child must be gone before its file is read; this also keeps ended processes from piling
    // up.
    waitpid(child, nullptr, 0);

    const engine::LogCapture log;
    const auto next = Loaded();
    ASSERT_TRUE(log.Entries().empty()) << log.Entries().front().text;
    // Before the first save all keys are missing and therefore equal too, which is why hasSaved is
    // tracked separately.
    for (uint32_t i = 0; i < 100; ++i) ASSERT_EQ(next->GetData(kWorld + i), next->GetData(kWorld));
    hasSaved = next->GetData(kWorld).has_value();
  }
}

}  // namespace
}  // namespace app
