#include "world/server/kept_contents.h"

#include <gtest/gtest.h>

#include "engine/io/files.h"
#include "support/temporary_folder.h"

namespace world {
namespace {

using namespace std::string_literals;

TEST(KeptContents, AreRemadeWhenSourceOrFileChanges) {
  const support::TemporaryFolder folder;
  const auto file = folder.path / "contents";
  int made = 0;
  const auto get = [&](const std::string& source) {
    return KeptContents(file, source, [&] { return Contents{{7, source + "\0seven"s}, {12, std::to_string(++made)}}; });
  };
  EXPECT_EQ(get("first"), get("first"));
  EXPECT_EQ(made, 1);
  EXPECT_EQ(get("second").at(7), "second\0seven"s);
  EXPECT_EQ(made, 2);
  engine::ReplaceFile(file, engine::ReadFile(file)->substr(0, 30));
  EXPECT_EQ(get("second").at(12), "3");
}

}  // namespace
}  // namespace world
