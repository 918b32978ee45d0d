#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/io/files.h"

namespace {

void ExpectThemeNames(const nlohmann::json& node, const std::string& file) {
  if (!node.is_structured()) return;
  for (const auto& [key, value] : node.items()) {
    // Models and particles have colours of their own.
    if (key == "mesh" || key == "materials" || key == "emitters") continue;
    const bool isColor = key == "color" || key == "edge" || key == "effectColor";
    EXPECT_FALSE(isColor && value.is_array()) << file << ": name a colour of Theme.json instead of " << value;
    EXPECT_FALSE(key == "style" && value.contains("size"))
        << file << ": name a text style with \"@style\" instead of " << value;
    EXPECT_NE(key, "@area") << file << ": use rows, columns or \"@at\" instead of fractions";
    ExpectThemeNames(value, file);
  }
}

TEST(LayoutFiles, HaveNoColourFontSizeOrFraction) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("data/resources/Layouts")) {
    if (file.is_regular_file())
      ExpectThemeNames(nlohmann::json::parse(*engine::ReadFile(file.path()), nullptr, true, true), file.path());
  }
}

}  // namespace
