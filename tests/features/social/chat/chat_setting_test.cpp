#include "features/social/chat/rules/chat_setting.h"

#include "app/app_test.h"
#include "engine/text/localization.h"
#include "features/social/chat/rules/channel_holder.h"

namespace social {
namespace {

using net::ChatCategory;

struct ChatSettingTest : app::AppTest {
  const engine::TextsInTest texts;
};

TEST_F(ChatSettingTest, LoadsDefaultsThenSavedValues) {
  auto& setting = ChatSetting::Instance();
  EXPECT_EQ(setting.battlePhrase[14], "Chat/BattleBoilerPlate14");
  EXPECT_FALSE(app::SaveData::Instance().GetData(app::SaveDataKey::ChatSetting));

  setting.win = "Yay";
  setting.SetPosition(DispPosition::Left);
  setting.SetDefaultCategory(ChatCategory::Guild);
  setting.simpleChatExcludeWorldCategory = true;
  setting.Save();
  Restart();

  const auto& loaded = ChatSetting::Instance();
  EXPECT_EQ(loaded.win, "Yay");
  EXPECT_EQ(loaded.areaPhrase[3], "Chat/BoilerPlate3");
  EXPECT_EQ(loaded.Position(), DispPosition::Left);
  EXPECT_EQ(ChannelHolder::Instance().category.Value(), ChatCategory::Guild);
  EXPECT_TRUE(loaded.ContainsSimpleChatExcludeCategory(ChatCategory::Beginner));
  EXPECT_FALSE(loaded.ContainsSimpleChatExcludeCategory(ChatCategory::Guild));
}

TEST_F(ChatSettingTest, IgnoresInvalidValues) {
  for (const std::string saved : {"{ broken", R"({"Win": 5, "AreaPhrase": ["a"], "DefaultCategorySetting": 99})"}) {
    Restart();
    app::SaveData::Instance().SetData(app::SaveDataKey::ChatSetting, saved);
    EXPECT_EQ(ChatSetting::Instance().win, "");
    EXPECT_EQ(ChatSetting::Instance().DefaultCategory(), ChatCategory::World);
  }
}

}  // namespace
}  // namespace social
