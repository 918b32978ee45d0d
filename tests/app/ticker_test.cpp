#include "app/ticker.h"

#include <gtest/gtest.h>

#include "engine/text/localization.h"

namespace app {
namespace {

const TickerNames kNames{.equipment = [](uint32_t id) { return "sword " + std::to_string(id); },
                         .rune = [](uint32_t id) { return "rune " + std::to_string(id); },
                         .runeRarity = [](uint32_t) { return 3; }};

TEST(Ticker, IncompleteItemsHaveNoText) {
  const engine::TextsInTest texts({{"Ticker_1", "{0} {1} {2} {3} {4}"},
                                   {"Ticker_5", "{0}, {1}: {2} +{3}"},
                                   {"Ticker_10", "{0}: {1} {2}"},
                                   {"Ticker_18", "{0}: {1}{2}"},
                                   {"RarityShort3", "R"}});
  const struct {
    const char* item;
    const char* line;
  } cases[] = {
      {R"({"id": 1, "view": ["a", "b", "c", "d", "e"]})", "a b c d e"},
      {R"({"id": 1, "view": ["a", "b", "c", "d", "e"], "extra": null})", "a b c d e"},
      {R"({"id": 1, "view": ["a", "b", "c", "d"]})", "none"},
      {R"({"id": 5, "view": ["a", "b"], "extra": {"equipment_id": 7, "enhancement_value": 9}})", "a, b: sword 7 +9"},
      {R"({"id": 10, "view": ["a"], "extra": {"rune_id": 7}})", "a: R rune 7"},
      {R"({"id": 10, "view": ["a"]})", "none"},
      {R"({"id": 9, "view": ["a"], "extra": {"rune_id": 7}})", "none"},
      {R"({"id": 18, "view": ["a"], "extra": {"equipment_id": 7}})", "a: sword 7"},
      {R"({"id": 21, "view": ["a"]})", "none"},
      {"no item", "none"},
  };
  for (const auto& c : cases) {
    const auto line = ReadTicker(c.item, kNames);
    EXPECT_EQ(line ? line->ToString() : "none", c.line) << c.item;
  }
}

TEST(Ticker, EachKindHasAText) {
  for (int id = 1; id <= 20; ++id) EXPECT_TRUE(engine::HasTerm("Ticker_" + std::to_string(id))) << id;
}

}  // namespace
}  // namespace app
