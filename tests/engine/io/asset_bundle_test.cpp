#include "engine/io/asset_bundle.h"

#include <gmock/gmock.h>

#include "engine/io/files.h"
#include "engine/log.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::string Common() {
  return PackAssetBundle("commonresources", {{"Assets/UI/Frame.png", "Texture", "pixels"},
                                             {"Assets/UI/Frame.png", "Sprite", "corner", "frame_corner"},
                                             {"Assets/Text/frame.txt", "", std::string_view("a\0b", 3)},
                                             {"Assets/Empty.bytes"}});
}

TEST(AssetBundle, FindsAssetsByPathOrName) {
  const auto bundle = AssetBundle::Open(Common());
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Name(), "commonresources");
  EXPECT_THAT(bundle->AssetPaths(), ElementsAre("Assets/UI/Frame.png", "Assets/Text/frame.txt", "Assets/Empty.bytes"));

  const std::pair<std::string, std::string> cases[] = {
      {"frame", "pixels"},
      {"FRAME.PNG", "pixels"},
      {"assets/ui/frame.png", "pixels"},
      {"frame.txt", std::string("a\0b", 3)},
      {"empty", ""},
  };
  for (const auto& [name, content] : cases) {
    EXPECT_TRUE(bundle->Contains(name)) << name;
    EXPECT_EQ(bundle->Load(name)->content, content) << name;
  }
  for (const auto* missing : {"fram", "UI/Frame.png", "", "Assets/UI/Frame"})
    EXPECT_FALSE(bundle->Contains(missing)) << missing;

  EXPECT_EQ(bundle->Load("frame", "txt")->name, "frame");
  EXPECT_EQ(bundle->Load("frame", "Movie"), nullptr);
  const auto parts = bundle->LoadWithParts("frame");
  ASSERT_EQ(parts.size(), 2u);
  EXPECT_EQ(parts[1]->name, "frame_corner");
  EXPECT_EQ(bundle->LoadAll().size(), 4u);
  bundle->Unload();
}

TEST(AssetBundle, CanBeWrittenByHand) {
  const auto bundle = AssetBundle::Open(std::string(R"({
    "ui/frame.texture": { "size": [64, 64] },
    "notes.txt": "Hello",
    "icons.sprite": [{ "name": "coin" }, { "name": "gem" }] })"));
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Load("frame", "texture")->content, R"({"size":[64,64]})");
  EXPECT_EQ(bundle->Load("notes")->content, "Hello");
  ASSERT_EQ(bundle->LoadWithParts("icons").size(), 2u);
  EXPECT_EQ(bundle->LoadWithParts("icons")[1]->name, "gem");
  bundle->Unload();
}

TEST(AssetBundle, LoadedAssetsOutliveUnload) {
  const support::TemporaryFolder folder;
  ReplaceFile(folder / "common", Common());
  AssetBundle::Open(folder / "common");
  ASSERT_EQ(AssetBundle::AllOpen().size(), 1u);

  const auto bundle = AssetBundle::AllOpen()[0];
  const auto frame = bundle->Load("frame");
  EXPECT_EQ(bundle->Load("frame"), frame);
  bundle->Unload();
  EXPECT_TRUE(AssetBundle::AllOpen().empty());
  EXPECT_FALSE(bundle->Contains("frame"));
  EXPECT_EQ(frame->content, "pixels");
}

TEST(AssetBundle, DamagedFilesArentOpened) {
  const LogCapture log;
  const auto whole = Common();
  for (std::size_t i = 0; i < whole.size(); ++i) {
    EXPECT_EQ(AssetBundle::Open(whole.substr(0, i)), nullptr) << "cut off at " << i;
    auto damaged = whole;
    damaged[i] ^= 4;
    EXPECT_EQ(AssetBundle::Open(damaged), nullptr) << "damaged at " << i;
  }
  EXPECT_EQ(AssetBundle::Open(std::filesystem::path("no such file")), nullptr);
  constexpr size_t kLevels = 300'000;
  const std::string deep = R"({ "a": )" + std::string(kLevels, '[') + std::string(kLevels, ']') + "}";
  EXPECT_EQ(AssetBundle::Open(deep), nullptr) << "copying it would take more stack than there is";
  EXPECT_TRUE(AssetBundle::AllOpen().empty());
}

}  // namespace
}  // namespace engine
