/*
 * Checks the order of enter and exit hooks in nested state machines, and the verdict on a
 * connection as slow seconds add up. The test states append to one shared list, and reading it
 * through Heard also empties it, so an expectation sees just the events since the last reading.
 */
#include "features/gvg/session/state_machine.h"

#include <gmock/gmock.h>

#include "engine/rx/subject.h"
#include "features/gvg/session/connection_health.h"

namespace gvg {
namespace {

using testing::ElementsAre;

std::vector<std::string> heard;

template <char Name>
struct TestState : StateMachine {
  void OnStateEnter() { heard.push_back(std::string("enter ") + Name); }
  void OnStateEnter(int value) { heard.push_back(std::string("enter ") + Name + std::to_string(value)); }
  void OnStateExit() override { heard.push_back(std::string("exit ") + Name); }
};
using A = TestState<'A'>;
using B = TestState<'B'>;
using C = TestState<'C'>;

struct Passing : TestState<'P'> {
  // Hides the recording hook of the base, so no "enter P" appears, and moves on to C before P has
  // finished entering.
  void OnStateEnter() { ChangeState<C>(); }
};

struct WarStateMachine : testing::Test {
  // The list is global and outlives a test, so it is emptied before the next one begins.
  WarStateMachine() { heard.clear(); }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(WarStateMachine, LeavesWholeChain) {
  StateMachine root;
  A& a = root.Add<A>();
  a.Add<B>();
  root.Add<C>();
  EXPECT_FALSE(root.IsActiveState<A>());
  EXPECT_FALSE(root.ChangeState<A>()) << "a root has no states beside it";

  EXPECT_TRUE(root.ChangeSubState<A>());
  EXPECT_TRUE(a.ChangeSubState<B>(7));
  // B is already active, so the change is refused and adds no event.
  EXPECT_FALSE(a.ChangeSubState<B>());
  EXPECT_TRUE(root.IsActiveState<B>());
  EXPECT_THAT(Heard(), ElementsAre("enter A", "enter B7"));

  // C stands beside A under root. The inner state leaves first, then A.
  EXPECT_TRUE(a.ChangeState<C>());
  EXPECT_THAT(Heard(), ElementsAre("exit B", "exit A", "enter C"));
  EXPECT_EQ(a.CurrentSubState(), nullptr);
}

TEST_F(WarStateMachine, StateMayChangeWhileEntered) {
  StateMachine root;
  root.Add<Passing>();
  root.Add<C>();
  root.ChangeSubState<Passing>();
  EXPECT_TRUE(root.IsActiveState<C>());
  EXPECT_THAT(Heard(), ElementsAre("exit P", "enter C"));
}

TEST(ConnectionHealth, WarnsAtSixthBadSecondAndGivesUpAtThirtyFirst) {
  using enum ConnectionHealth::Verdict;
  ConnectionHealth health;
  EXPECT_EQ(health.Check(1, 2000, false), Good);
  // Seconds 1 to 5 stay Good, 6 to 30 are Slow and 31 is Lost.
  for (int second = 1; second <= 31; ++second) {
    const auto expected = second > 30 ? Lost : second > 5 ? Slow : Good;
    EXPECT_EQ(health.Check(1 + second, 2500, false), expected) << second;
  }
  EXPECT_EQ(health.Check(40, 100, false), Good);
  EXPECT_EQ(health.Check(41, 100, true), Good) << "it answered within this second";
  EXPECT_EQ(health.Check(41, 100, true), Lost);
}

}  // namespace
}  // namespace gvg
