/*
 * Checks a small state machine by the order in which its enter and leave actions write to a log.
 * The fixture gives Detail no leave action and registers nothing for Missing.
 */
#include "scene/state_context.h"

#include <gmock/gmock.h>

namespace scene {
namespace {

enum class Mode { List, Detail, Missing };

struct StateContextTest : testing::Test {
  StateContextTest() {
    modes.AddState(Mode::List, [this](int) { log += "list "; }, [this] { log += "/list "; });
    modes.AddState(Mode::Detail, [this](int item) {
      log += "detail" + std::to_string(item) + ' ';
      if (item == 0) modes.ChangeState(Mode::List);
    });
  }
  StateContext<Mode, int> modes;
  std::string log;
};

TEST_F(StateContextTest, LeavesTheStateBeforeEnteringTheNext) {
  modes.StartState(Mode::List);
  modes.ChangeState(Mode::Detail, 5);
  modes.ChangeState(Mode::Detail, 0);  // enters another state at once
  modes.ChangeState(Mode::List);
  // Changing from Detail to Detail enters it again; item 0 then moves on to List from within. The
  // last change leaves List and enters it anew.
  EXPECT_EQ(log, "list /list detail5 detail0 list /list list ");
}

TEST_F(StateContextTest, InvalidChangesThrow) {
  EXPECT_THROW(modes.ChangeState(Mode::List), engine::InvalidOperation);
  EXPECT_THROW(modes.AddState(Mode::List, {}), engine::ArgumentError);
  modes.StartState(Mode::List);
  EXPECT_THROW(modes.StartState(Mode::Detail), engine::InvalidOperation);
  // The target is looked up before the current state is left, so no "/list " is logged.
  EXPECT_THROW(modes.ChangeState(Mode::Missing), engine::ArgumentError);
  EXPECT_EQ(log, "list ") << "the state stays that was there";
}

}  // namespace
}  // namespace scene
