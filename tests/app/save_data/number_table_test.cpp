/*
 * Checks that a whole NumberTable is stored as one value in SaveData, and that the caller's
 * default is returned when it is missing or unreadable.
 */
#include "app/save_data/number_table.h"

#include <gtest/gtest.h>

#include "app/save_data/save_data.h"
#include "engine/loop/frame_loop.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

TEST(NumberTable, IsKeptUnderOneKey) {
  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  SaveData data;
  const auto loading = data.LoadAsync();
  while (!loading.IsDone()) loop.Step();

  // The largest key and a value of 0 must both survive; a 0 isn't the same as no entry.
  const NumberTable none, other{{1, 2}}, table{{7, 20}, {UINT32_MAX, 0}};
  constexpr auto key = SaveDataKey::EquipmentSaleSetting;
  EXPECT_EQ(data.GetData(key, other), other);
  data.SetData(key, table);
  EXPECT_EQ(data.GetData(key, none), table);
  // One bad entry rejects the text as a whole, so no partly filled table comes back.
  for (const char* text : {"", "12", "[[1]]", "[[1,\"a\"]]"}) {
    data.SetData(key, text);
    EXPECT_EQ(data.GetData(key, other), other) << text;
  }
}

}  // namespace
}  // namespace app
