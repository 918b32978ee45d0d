#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <sstream>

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

// Returns the names under which the engine looks for layouts: "items/LevelView".
std::set<std::string> ClassesOf(const std::filesystem::path& sources) {
  std::set<std::string> classes;
  for (const auto& file : std::filesystem::recursive_directory_iterator(sources)) {
    if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
    std::istringstream lines(*engine::ReadFile(file.path()));
    std::string folder, line, name;
    while (std::getline(lines, line)) {
      std::istringstream words(line);
      std::string keyword;
      words >> keyword >> name;
      const bool isDeclaration = line.ends_with(';') && line.find('{') == line.npos;
      if (keyword == "namespace" && name != "{") folder = std::regex_replace(name, std::regex("::"), "/") + "/";
      if ((keyword == "class" || keyword == "struct") && !isDeclaration) classes.insert(folder + name);
    }
  }
  return classes;
}

// The engine never reads a layout without a class, such as one whose class has moved to another namespace.
TEST(LayoutFiles, BelongToAClassOfTheirFolder) {
  std::set<std::string> classes = ClassesOf("src");
  classes.merge(ClassesOf("tests/gallery"));
  const std::filesystem::path layouts = "data/resources/Layouts";
  for (const auto& file : std::filesystem::recursive_directory_iterator(layouts)) {
    const auto name = std::filesystem::relative(file.path(), layouts).replace_extension().string();
    EXPECT_TRUE(!file.is_regular_file() || classes.contains(name))
        << file.path() << ": no class of that namespace has this name, so nothing reads the file";
  }
}

}  // namespace
