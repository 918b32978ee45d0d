/*
 * Checks which tutorial is offered to a player, given master data, the player's stored state and
 * what is unlocked. The tests merge changes into the stored state and ask again, so the order of
 * the merges matters within a test. The surroundings are replaced by hooks, and the destructor
 * resets the process state for the next test.
 */
#include "scene/tutorials/tutorial_context.h"

#include <gmock/gmock.h>

#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "pmaster/condition.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/surroundings.h"
#include "support/master.h"
#include "support/record.h"

namespace scene {
namespace {

using Id = proto::FunctionalTutorialID;

class TutorialContextTest : public testing::Test {
 protected:
  TutorialContextTest() {
    Merge("player { id: 1 }");
    // Reads open at each call, so a test can unlock another content by assigning it.
    Surroundings::Instance().isContentUnlocked = [this](auto content) { return content == open; };
  }
  ~TutorialContextTest() override { app::Hanger::ResetProcessState(); }

  void Merge(const std::string& delta) {
    app::StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(delta)));
  }
  // The tutorial's number is both the key of the map entry and the id inside it.
  void SetStep(Id::Enum tutorial, int step) {
    const auto id = std::to_string(int{tutorial});
    Merge("functional_tutorial { add { key: " + id + " value { function_id: " + id + " step: " + std::to_string(step) +
          " } } }");
  }
  // Returns 0 if no tutorial is offered.
  static uint32_t Unlocked() {
    const auto tutorial = TutorialContext::TryGetUnlocked();
    return tutorial ? tutorial->id() : 0;
  }

  // Type 1 is a dungeon, 2 a stage, 3 a content, 4 a guide.
  const support::MasterInTest master{R"(
    functional_tutorial { id: 59 type: 4 priority: 1 }
    functional_tutorial { id: 21 type: 3 value1: 202 priority: 3 }
    functional_tutorial { id: 41 type: 2 value1: 111003 priority: 2 }
    functional_tutorial { id: 11 type: 3 value1: 103 priority: 4 }
    stage { id: 111003 area_id: 5 } area { id: 5 contents_id: 9 })"};
  client::ContentType::Enum open = client::ContentType::Class;
};

TEST_F(TutorialContextTest, ReturnsUnlockedTutorialsByPriority) {
  // Tutorial 41 still waits for its stage, and 59, a guide, isn't offered despite its priority 1.
  EXPECT_EQ(Unlocked(), 21u);
  // Stage 111003 lies in area 5, which belongs to content 9. With this entry 41 is unlocked as
  // well and comes before 21, because priority 2 goes before 3.
  Merge("contents { add { key: 9 value { contents_id: 9 stage_id: 111003 } } }");
  EXPECT_EQ(Unlocked(), 41u);
  // A tutorial that was begun is no longer offered, so after these two steps none is left.
  SetStep(Id::Anima, 1);
  SetStep(Id::Job, 1);
  EXPECT_EQ(Unlocked(), 0u);
  EXPECT_TRUE(TutorialContext::ShouldPlayTutorial(Id::Job)) << "it was begun, but not seen";
  SetStep(Id::Job, 2);
  EXPECT_FALSE(TutorialContext::ShouldPlayTutorial(Id::Job));
}

TEST_F(TutorialContextTest, WaitsForTheFirstPlayAndForParties) {
  Surroundings::Instance().isInPartyRoom = [] { return true; };
  EXPECT_EQ(Unlocked(), 0u);
  // A party holds back the offer, but not the answer for a particular tutorial.
  EXPECT_TRUE(TutorialContext::ShouldPlayTutorial(Id::Job));
  Surroundings::Instance().isInPartyRoom = [] { return false; };
  // A player still in the first play gets neither an offer nor this tutorial.
  Merge("player { id: 1 status: 'tmp' tutorial_step: 3 }");
  EXPECT_EQ(Unlocked(), 0u);
  EXPECT_FALSE(TutorialContext::ShouldPlayTutorial(Id::Job));
}

TEST_F(TutorialContextTest, UnknownContentStaysLocked) {
  const support::MasterInTest newer("functional_tutorial { id: 21 type: 3 value1: 9999 }");
  // The hook now calls the default value unlocked. If 9999 were read as that default, the tutorial
  // would be offered.
  open = {};
  EXPECT_EQ(Unlocked(), 0u);
}

TEST_F(TutorialContextTest, RoomTutorialContinuesAtTheNextVisit) {
  EXPECT_EQ(TutorialContext::TryGetRorizTutorial(), nullptr);
  open = client::ContentType::Hideout;
  // Step 6 still counts as unfinished and step 7 as done.
  SetStep(Id::Roriz, 6);
  EXPECT_NE(TutorialContext::TryGetRorizTutorial(), nullptr);
  SetStep(Id::Roriz, 7);
  EXPECT_EQ(TutorialContext::TryGetRorizTutorial(), nullptr);
}

}  // namespace
}  // namespace scene
