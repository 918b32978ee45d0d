/*
 * Checks a stack whose entries can also be removed from the middle through the handle that Push
 * returns. Each item writes its name to a shared string when disposed, and a subscription records
 * every count, so the tests see both the order of removals and how often each was reported.
 */
#include "app/collections/weedable_stack.h"

#include <gmock/gmock.h>

namespace app {
namespace {

using testing::ElementsAre;

class WeedableStackTest : public testing::Test {
 protected:
  struct Named {
    char name;
    // Points into the fixture, which declares the string before the stack and so destroys it after
    // the stack.
    std::string* disposed;
    void Dispose() { *disposed += name; }
  };
  auto Item(char name) { return std::make_shared<Named>(Named{name, &disposed}); }
  std::string Names() const {
    std::string names;
    for (const auto& item : stack.Items()) names += item->name;
    return names;
  }

  std::string disposed;
  WeedableStack<Named> stack;
  std::vector<int> counts;
  // Declared last because it needs the stack and the counts when it is built; it also ends before
  // them.
  const rx::Disposable subscription =
      stack.ObserveCountChanged().Subscribe([this](int count) { counts.push_back(count); });
};

TEST_F(WeedableStackTest, RemovesItemsFromAnyPosition) {
  const auto b = Item('b');
  stack.Push(Item('a')).Forget();
  const auto handle = stack.Push(b);
  stack.Push(Item('c')).Forget();
  EXPECT_TRUE(stack.Contains(b));
  handle.Dispose();
  // A second Dispose does nothing: no further name is written and no count is emitted.
  handle.Dispose();
  EXPECT_EQ(disposed, "b");
  EXPECT_EQ(Names(), "ac");
  EXPECT_FALSE(stack.Contains(b));
  EXPECT_EQ(stack.Peek()->name, 'c');
  EXPECT_EQ(stack.Pop()->name, 'c');
  // Pop disposes the item and still returns it.
  EXPECT_EQ(disposed, "bc");
  EXPECT_THAT(counts, ElementsAre(1, 2, 3, 2, 1));
}

TEST_F(WeedableStackTest, ClearRemovesTheTopItemFirst) {
  for (const char name : {'a', 'b', 'c'}) stack.Push(Item(name)).Forget();
  counts.clear();
  stack.Clear();
  EXPECT_EQ(disposed, "cba");
  // Clear reports each removal by itself rather than one jump to 0.
  EXPECT_THAT(counts, ElementsAre(2, 1, 0));
  EXPECT_THROW(stack.Peek(), engine::InvalidOperation);
  EXPECT_THROW(stack.Pop(), engine::InvalidOperation);
}

TEST_F(WeedableStackTest, SameItemCanBePushedTwice) {
  const auto item = Item('a');
  const auto first = stack.Push(item);
  stack.Push(item).Forget();
  // The handle stands for one entry, not for the item, so the other entry stays.
  first.Dispose();
  EXPECT_EQ(Names(), "a");
}

TEST_F(WeedableStackTest, HandlesOutliveTheStack) {
  const auto handle = stack.Push(Item('a'));
  stack = {};
  // Replacing the stack and then using the old handle must dispose the item exactly once between
  // them.
  handle.Dispose();
  EXPECT_EQ(disposed, "a");
}

}  // namespace
}  // namespace app
