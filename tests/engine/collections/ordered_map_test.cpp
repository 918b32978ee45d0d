#include "engine/collections/ordered_map.h"

#include <gmock/gmock.h>

#include <string>

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> Keys(const OrderedMap<std::string, int>& map) {
  std::vector<std::string> keys;
  for (const auto& [key, value] : map) keys.push_back(key);
  return keys;
}

TEST(OrderedMap, NewEntriesReuseTheLastFreedPosition) {
  OrderedMap<std::string, int> map;
  for (const auto* key : {"a", "b", "c", "d"}) map[key] = 1;
  map.Remove("b");
  map.Remove("c");
  EXPECT_THAT(Keys(map), ElementsAre("a", "d"));
  map["e"] = 2;
  map["f"] = 2;
  map["g"] = 2;
  EXPECT_THAT(Keys(map), ElementsAre("a", "f", "e", "d", "g"));
  map.Set("a", 5);
  EXPECT_EQ(*map.Find("a"), 5);
  EXPECT_THAT(Keys(map), ElementsAre("a", "f", "e", "d", "g"));
  map.Clear();
  map["z"] = 1;
  EXPECT_THAT(Keys(map), ElementsAre("z"));
}

TEST(OrderedMap, MayChangeDuringAnIteration) {
  OrderedMap<int, std::string> map;
  for (int i = 0; i < 4; ++i) map[i] = "value";
  std::string& kept = map[3];
  std::vector<int> seen;
  for (auto& [key, value] : map) {
    seen.push_back(key);
    map.Remove(1);
    if (key == 2) map[100] = "new", map[101] = "newer";
  }
  EXPECT_THAT(seen, ElementsAre(0, 2, 3, 101));
  kept = "changed";
  EXPECT_EQ(*map.Find(3), "changed");
  EXPECT_EQ(map.Find(1), nullptr);
}

}  // namespace
}  // namespace engine
