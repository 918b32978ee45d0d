/*
 * Tests the copying of files out of the expansion package, once with the shipped data and once
 * with a package that lacks them. The fixture points the application's data folder at a path in a
 * temporary folder, which each test fills in its own way.
 */
#include "scene/boot/expansion_files.h"

#include <gtest/gtest.h>

#include "app/build_information/build_information.h"
#include "engine/io/files.h"
#include "engine/loop/frame_loop.h"
#include "support/expected_error.h"
#include "support/fake_services.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"

namespace scene {
namespace {

struct ExpansionFiles : testing::Test {
  ExpansionFiles() {
    app::BuildInformation::Instance();  // later tests need the shipped one, which is only read once
    engine::AppFolders().data = package / "main.obb";
  }
  ~ExpansionFiles() override { engine::AppFolders().data = shipped; }

  bool Copy() {
    const auto copying = CopyExpansionFiles();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return copying.IsDone(); }));
    return copying.Get();
  }

  // Initialized before the constructor's body changes the folder, so it holds the original path
  // for the destructor to restore.
  const std::filesystem::path shipped = engine::AppFolders().data;
  const support::FakeServices services;
  engine::FrameLoop loop;
  const support::TemporaryFolder package, kept;
};

TEST_F(ExpansionFiles, OwnPackageIsComplete) {
  // The target is made absolute because a relative one would be resolved from the link's own
  // folder.
  std::filesystem::create_directory_symlink(std::filesystem::absolute(shipped), package / "main.obb");
  EXPECT_TRUE(Copy());
  EXPECT_EQ(engine::ReadFile(kept / "in_build_se.acb"), engine::ReadFile(shipped / "package/in_build_se.acb"));
}

TEST_F(ExpansionFiles, MissingSoundIsReported) {
  std::filesystem::create_directories(package / "main.obb/package");
  const support::ExpectedError error("The package has no");
  EXPECT_FALSE(Copy());
}

}  // namespace
}  // namespace scene
