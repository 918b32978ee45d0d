#include "world/save_folder.h"

#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "support/expected_error.h"
#include "support/full_disk.h"
#include "support/temporary_folder.h"

namespace world {
namespace {

std::function<void(const std::filesystem::path&)> onSync;

struct SaveFolderTest : testing::Test {
  std::string TextOf(const std::string& name) const { return engine::ReadFile(path / name).value_or("none"); }

  const support::TemporaryFolder folder;
  const std::filesystem::path path = folder / "saves";
};

TEST_F(SaveFolderTest, FullDiskKeepsOldFiles) {
  SaveFolder saves(path);
  saves.Replace({{"a.txt", "old"}, {"b.txt", "old"}});
  {
    const support::FullDisk disk(5);
    EXPECT_THROW(saves.Replace({{"a.txt", "new"}, {"b.txt", "too large"}}), engine::Error);
  }
  EXPECT_EQ(TextOf("a.txt"), "old");
}

TEST_F(SaveFolderTest, LeftoversOfAFailedChangeAreDropped) {
  SaveFolder saves(path);
  saves.Replace({{"a.txt", "old"}});
  engine::ReplaceFile(path / "draft/a.txt", "refused");  // left by a change that failed
  saves.Replace({{"b.txt", "new"}});
  EXPECT_EQ(TextOf("a.txt"), "old");
}

TEST_F(SaveFolderTest, DelayedFilesAreWrittenWithTheNextChangeOrAtTheEnd) {
  for (const bool hasNext : {true, false}) {
    std::optional<SaveFolder> saves(path);
    saves->Replace({{"a.txt", "old"}, {"b.txt", "old"}});
    {
      const support::ExpectedError error("Cannot write");
      const support::FullDisk disk;
      saves->ReplaceWhenPossible({{"a.txt", "late"}, {"b.txt", "late"}});
    }
    hasNext ? saves->Replace({{"b.txt", "newest"}}) : saves.reset();
    EXPECT_EQ(TextOf("a.txt"), "late");
    EXPECT_EQ(TextOf("b.txt"), hasNext ? "newest" : "late");
  }
}

TEST_F(SaveFolderTest, KilledProcessLeavesNoHalfChange) {
  for (int milliseconds = 1; milliseconds <= 20; ++milliseconds) {
    const pid_t child = fork();
    if (child == 0) {
      SaveFolder saves(path);
      for (int i = 0;; ++i) saves.Replace({{"a.txt", std::to_string(i)}, {"b.txt", std::to_string(i)}});
    }
    usleep(static_cast<useconds_t>(milliseconds) * 1000);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    const SaveFolder saves(path);
    EXPECT_EQ(TextOf("a.txt"), TextOf("b.txt"));
  }
}

// After a power cut the disk has the files that were there when the folder was last synced.
TEST_F(SaveFolderTest, ChangesSurviveAPowerCut) {
  SaveFolder saves(path);
  saves.Replace({{"a.txt", "old"}});
  const auto disk = folder / "disk";
  onSync = [&](const std::filesystem::path& synced) {
    if (!std::filesystem::equivalent(synced, path)) return;
    std::filesystem::remove_all(disk);
    std::filesystem::copy(path, disk, std::filesystem::copy_options::recursive);
  };
  saves.Replace({{"a.txt", "new"}});
  onSync = nullptr;
  const SaveFolder after(disk);
  EXPECT_EQ(engine::ReadFile(disk / "a.txt"), "new");
}

}  // namespace
}  // namespace world

// Replaces the system's function.
extern "C" int fsync(int file) {
  if (world::onSync) world::onSync(std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file)));
  return static_cast<int>(syscall(SYS_fsync, file));
}
