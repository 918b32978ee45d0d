#include "engine/io/files.h"

#include <gmock/gmock.h>

#include <fstream>
#include <future>

#include "engine/errors.h"
#include "engine/io/folders.h"
#include "engine/io/preferences.h"
#include "engine/io/resources.h"
#include "engine/log.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using support::TemporaryFolder;

TEST(Files, ReplaceFileWritesTheWholeContent) {
  const TemporaryFolder folder;
  const auto file = folder / "a/b/save";
  EXPECT_EQ(ReadFile(file), std::nullopt);
  for (const auto& content : {std::string(200000, 'x'), std::string("a\0b", 3), std::string()}) {
    ReplaceFile(file, content);
    EXPECT_EQ(ReadFile(file), content);
  }
  EXPECT_EQ(std::distance(fs::directory_iterator(file.parent_path()), {}), 1) << "something was left beside the file";
  EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(Files, ThreadsReplaceAFileInTurn) {
  const TemporaryFolder folder;
  const auto replace = [file = folder / "save"](char letter) {
    for (int i = 0; i < 20; ++i) ReplaceFile(file, std::string(100'000, letter));
  };
  auto other = std::async(std::launch::async, replace, 'a');
  EXPECT_NO_THROW(replace('b'));
  EXPECT_NO_THROW(other.get());
}

TEST(Files, FailedWriteKeepsTheOldContent) {
  const TemporaryFolder folder;
  ReplaceFile(folder / "save", "old");
  fs::create_directory(folder / "save.new");  // blocks the temporary file
  EXPECT_THROW(ReplaceFile(folder / "save", "new"), Error);
  EXPECT_EQ(ReadFile(folder / "save"), "old");
  // An unreadable file must not be treated as missing, since it would then be overwritten.
  EXPECT_THROW(ReadFile(folder.path), Error);
}

TEST(Preferences, SavedValuesSurviveARestart) {
  const TemporaryFolder folder;
  const std::string secret("\xff\0\x01", 3);
  AppPreferences().SetInt("ObbVersion", -7);
  AppPreferences().SetFloat("volume", 0.1f);
  AppPreferences().SetFloat("whole", 3);
  AppPreferences().SetString("id", secret);
  AppPreferences().SetString("dropped", "x");
  AppPreferences().Delete("dropped");
  AppPreferences().Save();
  AppPreferences().SetInt("ObbVersion", 8);

  const Preferences later(AppPreferences().File());
  EXPECT_EQ(later.GetInt("ObbVersion"), -7);
  EXPECT_EQ(later.GetFloat("volume"), 0.1f);
  EXPECT_EQ(later.GetFloat("whole"), 3);
  EXPECT_EQ(later.GetString("id"), secret);
  EXPECT_EQ(later.GetString("ObbVersion", "none"), "none");
  EXPECT_FALSE(later.Has("dropped"));
  EXPECT_EQ(fs::status(later.File()).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(Preferences, DamagedFileIsRenamed) {
  const TemporaryFolder folder;
  const LogCapture log;
  ReplaceFile(folder / "preferences", "\x01garbage");
  EXPECT_FALSE(AppPreferences().Has("ObbVersion"));
  EXPECT_TRUE(log.Contains("start anew"));
  EXPECT_EQ(ReadFile(folder / "preferences.damaged"), "\x01garbage");

  ReplaceFile(folder / "other", "\x9btoo long for an array");
  EXPECT_FALSE(Preferences(folder / "other").Has("ObbVersion"));
}

TEST(Resources, AreFoundWithoutTheirExtension) {
  const TemporaryFolder folder;
  const auto data = std::exchange(AppFolders().data, folder.path);
  ReplaceFile(folder / "secret.txt", "outside");
  ReplaceFile(folder / "resources/Boot/BuildInformation.json", "{}");
  ReplaceFile(folder / "resources/Boot/Build.json", "[]");
  ReplaceFile(folder / "resources/ngwords", "a\nb");

  const auto build = LoadResource("Boot/BuildInformation");
  ASSERT_TRUE(build);
  EXPECT_EQ(build->content, "{}");
  EXPECT_EQ(build->name + "|" + build->path + "|" + build->type, "BuildInformation|Boot/BuildInformation.json|json");
  EXPECT_EQ(LoadResource("ngwords")->content, "a\nb");
  for (const auto* missing : {"Boot/Missing", "Missing/A", "Boot", "", "../secret", "/etc/hostname"})
    EXPECT_EQ(LoadResource(missing), nullptr) << missing;

  const auto boot = LoadAllResources("Boot");
  ASSERT_EQ(boot.size(), 2u);
  EXPECT_EQ(boot[0]->name, "Build");
  EXPECT_TRUE(LoadAllResources("Missing").empty());
  AppFolders().data = data;
}

}  // namespace
}  // namespace engine
