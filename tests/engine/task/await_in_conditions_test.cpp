// The compiler makes a crash of some coroutines that await inside a condition, so no source does.

#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>

namespace engine {
namespace {

bool AwaitsInCondition(const std::string& line) {
  const auto has = [&](const char* text) { return line.find(text) != std::string::npos; };
  return std::ranges::any_of(std::array{"if (co_await", "if (!co_await", "while (co_await", "while (!co_await",
                                        "&& co_await", "&& !co_await", "|| co_await", "|| !co_await"},
                             has);
}

TEST(Coroutines, AwaitNothingInConditions) {
  EXPECT_TRUE(AwaitsInCondition("  if (!co_await Load()) co_return;"));
  EXPECT_TRUE(AwaitsInCondition("  co_return isThere || co_await Load();"));
  EXPECT_FALSE(AwaitsInCondition("  if (const auto error = co_await Load()) Show(*error);"));

  for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
    if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
    std::ifstream source(file.path());
    std::string line;
    for (int number = 1; std::getline(source, line); ++number) {
      EXPECT_FALSE(AwaitsInCondition(line))
          << file.path().string() << ":" << number << ": give what is awaited a name first:" << line;
    }
  }
}

}  // namespace
}  // namespace engine
