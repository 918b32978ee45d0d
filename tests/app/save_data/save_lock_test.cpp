/*
 * Checks that the save folder can be locked by one holder at a time, and that the client can go on
 * without a lock where no folder can be made.
 */
#include "app/save_data/save_lock.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "support/expected_error.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

TEST(SaveLock, KeepsASecondClientOut) {
  const support::TemporaryFolder folder;
  engine::AppFolders().persistent = folder / "client";
  {
    const auto lock = LockSaves();
    // Even the same process is refused while the first lock lives; leaving the block releases it.
    EXPECT_THROW(LockSaves(), engine::Error);
  }
  EXPECT_TRUE(LockSaves());
}

TEST(SaveLock, IsLeftOutInAFolderThatCannotBeWritten) {
  const support::TemporaryFolder folder;
  // A plain file takes the place of the parent folder, so the client's folder can't be created
  // below it.
  engine::ReplaceFile(folder / "file", "");
  engine::AppFolders().persistent = folder / "file/client";
  const support::ExpectedError error("file/client");
  // The result is an empty lock and a reported error rather than an exception.
  EXPECT_FALSE(LockSaves());
}

}  // namespace
}  // namespace app
