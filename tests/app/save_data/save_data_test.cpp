/*
 * Checks how SaveData divides its keys between a file for the installation and one for each player
 * and world, and how typed values are turned into texts and back. The installation's data must be
 * loaded first. A player's data needs a player id and a load of its own, and the file's name
 * depends on the world set before that.
 */
#include "app/save_data/save_data.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/errors.h"
#include "engine/log.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

class SaveDataTest : public testing::Test {
 protected:
  void Finish(const engine::Task<>& task) {
    ASSERT_TRUE(loop.StepUntil([&] { return std::this_thread::yield(), task.IsDone(); }, 1'000'000));
    // Get rethrows what made the task fail, so a failed load or save can't pass for a finished
    // one.
    task.Get();
  }

  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  const support::FakeServices services;
  // Declared last, so it is built after the folder and the services and destroyed before them.
  SaveData data;
};

TEST_F(SaveDataTest, EachPlayerHasAFile) {
  constexpr auto last = SaveDataKey::PlayerIdData_End;
  EXPECT_THROW(data.SetData(SaveDataKey::ApiWorld, "W"), engine::InvalidOperation) << "not loaded yet";
  Finish(data.LoadAsync());
  {
    const engine::LogCapture log;
    data.SetData(last, "lost");
    EXPECT_TRUE(log.Contains("No player")) << "nobody is logged in";
  }
  data.SetData(SaveDataKey::ApiWorld, "W");
  // Worlds 0 and 1 share the file saveW5, so the second round finds what the first one stored.
  // World 3 has its own file, saveW3_5, which starts without the key.
  for (const auto& [world, name] : {std::pair(0, "saveW5"), {1, "saveW5"}, {3, "saveW3_5"}}) {
    data.SetData(SaveDataKey::ApiWorldNumber, world);
    data.SetPlayerId(5);
    Finish(data.LoadAsyncPlayer());
    EXPECT_EQ(data.IsExistData(last), world == 1) << "the first world's file has it by then";
    data.SetData(last, world);
    data.SetData(last + 1, world);  // one above the players' range, so it belongs to the installation
    Finish(data.WaitForSaveCompleted());
    EXPECT_TRUE(std::filesystem::exists(folder / name)) << name;
  }

  // Plays a restart. The installation's values are there after the first load, the player's only
  // after the second, which takes the player from what was saved, as no id is set here.
  SaveData next;
  Finish(next.LoadAsync());
  EXPECT_EQ(next.GetData(last + 1, 0), 3);
  EXPECT_FALSE(next.IsExistData(last));
  Finish(next.LoadAsyncPlayer());
  EXPECT_EQ(next.GetData(last, 0), 3);

  // Deletes the player's file and the choice of player, but keeps the world settings.
  Finish(next.DeleteSaveData());
  EXPECT_FALSE(std::filesystem::exists(folder / "saveW3_5"));
  EXPECT_EQ(next.GetData(SaveDataKey::ApiWorld), "W");
  EXPECT_EQ(next.GetData(SaveDataKey::ApiWorldNumber, 0), 3);
  EXPECT_FALSE(next.IsExistData(SaveDataKey::SelectedPlayerId));
}

TEST_F(SaveDataTest, SavesWhenTheClientEnds) {
  Finish(data.LoadAsync());
  data.SetData(SaveDataKey::ChatSetting, "last words");
  // No save is awaited: quitting must itself write what is pending before the next load reads the
  // file.
  engine::AppServices().life.Quit();
  SaveData next;
  Finish(next.LoadAsync());
  EXPECT_EQ(next.GetData(SaveDataKey::ChatSetting), "last words");
}

TEST_F(SaveDataTest, ValuesSurviveARoundTrip) {
  Finish(data.LoadAsync());
  constexpr auto key = SaveDataKey::ChatSetting;
  // The fallback differs from the value in every call below, so a failed read can't look like a
  // success.
  const auto keeps = [&](auto value, auto other) {
    data.SetData(key, value);
    return data.GetData(key, other) == value;
  };
  EXPECT_TRUE(keeps(true, false));
  EXPECT_TRUE(keeps(false, true));
  EXPECT_TRUE(keeps(-7, 0));
  EXPECT_TRUE(keeps(UINT64_MAX, uint64_t(0)));
  // The comparison is exact, so the stored text must carry enough digits to restore the same
  // float.
  EXPECT_TRUE(keeps(0.1f, 0.f));
  EXPECT_TRUE(keeps(engine::DateTime(2024, 2, 29, 23, 59, 58), engine::DateTime()));
  EXPECT_TRUE(keeps(engine::DayOfWeek::Friday, engine::DayOfWeek::Monday));

  // A text must be readable to its end: "12a" yields the fallback, not 12.
  for (const char* text : {"12a", ""}) {
    data.SetData(key, text);
    EXPECT_EQ(data.GetData(key, 7), 7) << text;
    EXPECT_EQ(data.GetData(key, true), true) << text;
    EXPECT_EQ(data.GetData(key, engine::DateTime()), engine::DateTime()) << text;
  }
}

}  // namespace
}  // namespace app
