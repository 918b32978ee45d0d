/*
 * Checks that Owner gives out a GUID only when it could be stored in the preferences.
 */
#include "app/accounts/owner.h"

#include <gtest/gtest.h>

#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/io/preferences.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

TEST(Owner, GuidIsUsedOnlyOnceItIsSaved) {
  const support::TemporaryFolder folder;
  engine::AppFolders().persistent = folder / "blocked/client";
  // A plain file now stands where the parent folder should be, so saving fails until the file is
  // removed.
  engine::ReplaceFile(folder / "blocked", "no folder can be made here");
  EXPECT_THROW(Owner::GetGuid(), engine::WriteError);
  EXPECT_EQ(Owner::GetDigest(), "");

  std::filesystem::remove(folder / "blocked");
  const auto guid = Owner::GetGuid();
  EXPECT_EQ(engine::Preferences(engine::AppPreferences().File()).GetString("installation"), guid.ToString());
}

}  // namespace
}  // namespace app
