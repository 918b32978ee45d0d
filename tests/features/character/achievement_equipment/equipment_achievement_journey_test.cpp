#include "support/journey_test.h"

namespace character {
namespace {

using testing::Contains;
using testing::IsSupersetOf;

struct EquipmentAchievementJourney : support::JourneyTest {};

TEST_F(EquipmentAchievementJourney, ReceivesStepsAndStampRewards) {
  LogIn();
  scene::Transition::Jump("achievement_equipment");
  Settle();
  RefuseNext("/achievement_equipment/receive");
  Press("buttonToReceive");
  Press("positiveButton");
  EXPECT_EQ(Stored().achievement_equipment_receive().list_size(), 0);

  for (int stepsLeft = 4; stepsLeft > 0; --stepsLeft) Press("buttonToReceive");
  EXPECT_EQ(Stored().achievement_equipment_receive().list_size(), 4);

  Press("stampRewardButton");
  RefuseNext("/achievement_equipment/receive_stamp");
  Press("receiveStamp");
  Press("positiveButton");
  Press("receiveStamp");
  Press("buttonOk");
  EXPECT_TRUE(Stored().achievement_equipment_stamp().list().contains(1));
  Press("closeButton");
  Press("powerButton");
  EXPECT_THAT(Texts(), Contains("What your equipment has earned you"));
}

TEST_F(EquipmentAchievementJourney, MenuOpensTheAchievements) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("openButton");
  Press("menuAchievementEquipment/button");
  EXPECT_EQ(Scene(), "achievement_equipment");
  Press("ArmorUpperBodyTab/buttonTab");
  Press("EnhancementTab/buttonTab");
  EXPECT_THAT(Texts(), IsSupersetOf({"Against beasts", "Enhancement +3"}));
}

}  // namespace
}  // namespace character
