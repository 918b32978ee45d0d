/*
 * Runs small generic helpers for searching, shuffling, pooling, caching, key packing and an
 * ordered dictionary on inputs short enough to trace by hand. The tests share no state. Where
 * calls back into user code matter, such as a random source, a factory or a return callback, a
 * stub or lambda records how often or with what it was called.
 */
#include <gmock/gmock.h>

#include <optional>

#include "app/collections/cache_data.h"
#include "app/collections/fast_dictionary.h"
#include "app/collections/keys.h"
#include "app/collections/object_pool.h"
#include "app/collections/search.h"
#include "app/collections/shuffle.h"

namespace app {
namespace {

using testing::ElementsAre;

TEST(BinarySearch, FindsTheFirstMatch) {
  const std::vector keys{2, 4, 4, 8};
  struct {
    int wanted, index;
  } cases[] = {{4, 1}, {5, -1}, {9, -1}, {2, 0}, {8, 3}};
  // The first predicate must turn from false to true along the sorted keys, and the second tells a
  // hit from a mere insertion point. For 5 the first key not below it is 8, which isn't equal, so
  // the result is -1.
  for (const auto& c : cases)
    EXPECT_EQ(BinarySearch(
                  keys, [&](int key) { return key >= c.wanted; }, [&](int key) { return key == c.wanted; }),
              c.index);
  // Without an equality test there is no -1: if no index satisfies the predicate, the count itself
  // comes back.
  EXPECT_EQ(BinarySearch(4, [](int) { return false; }), 4);
}

TEST(Shuffle, DrawsOnceForEachElement) {
  struct {
    std::vector<int> bounds;
    int Next(int below) { return bounds.push_back(below), 0; }
  } random;
  std::vector elements{'a', 'b', 'c'};
  Shuffle(random, elements);
  // Every draw yields 0. Swapping the drawn element with the end of a shrinking range turns a b c
  // into c b a and then b c a, the order expected below.
  EXPECT_THAT(random.bounds, ElementsAre(3, 2, 1));
  EXPECT_THAT(elements, ElementsAre('b', 'c', 'a'));
  EXPECT_THAT(ShuffledIndexes(random, 3), ElementsAre(1, 2, 0));
  // An empty list gives the value-initialised element instead of failing.
  EXPECT_EQ(PickRandom(std::vector<int>()), 0);
}

TEST(ObjectPool, ReusesReturnedObjects) {
  int returned = 0;
  ObjectPool<std::vector<int>> pool({}, [&](auto& list) { list.clear(), ++returned; });
  auto first = pool.Get();
  auto second = pool.Get();
  first->push_back(1);
  const auto* kept = first.get();
  first.reset();
  EXPECT_EQ(pool.CountInactive(), 1);
  // The temporary handle returns its object at the end of this statement, which makes the second
  // return counted below. The other object is still held, so the pool has made two in all.
  EXPECT_EQ(pool.Get().get(), kept);
  EXPECT_EQ(pool.CountAll(), 2);
  EXPECT_EQ(returned, 2);
}

TEST(ObjectPool, ObjectsMayOutliveThePool) {
  ObjectPool<int>::Handle survivor;
  {
    // The pool is a temporary and is gone after this statement, yet the handle must stay writable
    // and must clean up without it.
    survivor = ObjectPool<int>().Get();
  }
  *survivor = 1;
}

TEST(CacheData, CreatesEachValueOnce) {
  int made = 0;
  CacheData<int, const char*> data([&](int key) { return ++made, key > 0 ? "some" : nullptr; });
  for (int time = 0; time < 2; ++time) {
    EXPECT_STREQ(data.Get(1), "some");
    // A null result is cached like any other, so two rounds over two keys call the factory twice,
    // not three or four times.
    EXPECT_EQ(data.Get(0), nullptr);
  }
  EXPECT_EQ(made, 2);
  data.Clear();
  data.Get(1);
  EXPECT_EQ(made, 3);
}

TEST(Keys, PackNumbersAndFlags) {
  EXPECT_EQ(Pack::ToULong(1, 2), 0x1'0000'0002u);
  // The first number fills the upper 32 bits, the other two 16 bits each: 1 << 32 | 2 << 16 | 3.
  EXPECT_EQ(Pack::ToULong(1, uint16_t(2), uint16_t(3)), 0x1'0002'0003u);
  BitFlagExtend2 flags;
  flags.OnBit(63);
  // Bit 63 is the highest of the first word and bit 64 the lowest of the second.
  flags.OnBit(64);
  EXPECT_EQ(flags.bitFlag1, uint64_t(1) << 63);
  EXPECT_EQ(flags.bitFlag2, 1u);
  EXPECT_TRUE(flags.IsBit(64));
  EXPECT_FALSE(flags.IsBit(65));
}

TEST(FastDictionary, KeysAndValuesShareTheirIndex) {
  FastDictionary<std::string, int> dictionary;
  const auto& keys = dictionary.Keys();
  // The size is read before the key is added, so the values are 0, 1 and 2. The reference to the
  // keys stays in use through all later changes.
  for (const auto* key : {"a", "b", "c"}) dictionary.Add(key, static_cast<int>(keys.size()));
  dictionary.Set("b", 10);
  dictionary.Set("d", 3);
  EXPECT_TRUE(dictionary.Remove("a"));
  EXPECT_FALSE(dictionary.Remove("a"));
  // Set overwrote b in place and appended d; removing a moved the rest forward without reordering
  // them.
  EXPECT_THAT(keys, ElementsAre("b", "c", "d"));
  EXPECT_THAT(dictionary.Values(), ElementsAre(10, 2, 3));
  EXPECT_EQ(dictionary.Get("d"), 3);
  EXPECT_THROW(dictionary.Get("a"), engine::KeyNotFound);
  EXPECT_THROW(dictionary.Add("b", 1), engine::ArgumentError);
  EXPECT_EQ(dictionary.Count(), 3u);
}

TEST(FastDictionary, SumsItsValues) {
  using Maybe = std::vector<std::optional<int>>;
  EXPECT_EQ(Sum(std::vector<int>()), 0);
  // The sum wraps around on overflow instead of throwing.
  EXPECT_EQ(Sum(std::vector{std::numeric_limits<int>::max(), 1}), std::numeric_limits<int>::min());
  EXPECT_EQ(Sum(std::vector<std::string>{"a", "bc"}, [](const auto& text) { return int(text.size()); }), 3);
  EXPECT_EQ(Sum(Maybe{{}, 2, {}, 3}), 5);
  // Empty entries are skipped, but if nothing else is there the sum is empty too, not 0.
  EXPECT_EQ(Sum(Maybe{{}, {}}), std::nullopt);
}

}  // namespace
}  // namespace app
