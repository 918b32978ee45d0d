#include "app/stored_data/stored_context.h"
#include "features/character/equipment_journey.h"
#include "features/character/growth/rules/elixir.h"
#include "net/api/job_api.h"
#include "scene/args/character_args.h"

namespace character {
namespace {

using testing::Contains;

struct GrowthJourney : EquipmentJourney {
  uint32_t ItemCount(uint32_t id) { return Stored().item().list().at(id).quantity(); }
  uint32_t AwakeningOf(uint64_t id) { return Stored().equipment().list().at(id).awakening(); }
};

TEST_F(GrowthJourney, MakesElixirsUpToTheNextRank) {
  Open("character_elixir");
  Press("Elixir2/button");
  Press("makeButton");
  Press("buttonToDecrease");
  RefuseNext("/elixir/manufacture");
  Press("decisionButton");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(ItemCount(10001), 16u);

  Press("decisionButton");
  Press("positiveButton");
  Press("closeResult");
  EXPECT_EQ(Stored().elixir().list().at(2).level(), 9u);
  EXPECT_EQ(ItemCount(11001), 40u - 27);

  Press("decisionButton");
  Press("positiveButton");
  WaitUntil([] { return std::ranges::count(Texts(), "Rank up!") > 0; });
  Press("closeResult");
  Press("cancelButton");
  EXPECT_THAT(Texts(), Contains("Rank 2"));
}

TEST_F(GrowthJourney, ElixirBadgeEndsWithTheLastMaterials) {
  ChangePlayer("item { list { key: 10001 value { item_id: 10001 quantity: 1 } } }");
  LogIn();
  std::vector<bool> states;
  const rx::Guard watching(
      ElixirBadge::ObserveBadge(app::StoredContext::Instance()).Subscribe([&](bool isOn) { states.push_back(isOn); }));
  Await(net::ElixirApi::ManufactureAsync(1, 1));
  EXPECT_THAT(states, testing::ElementsAre(true, false));
}

TEST_F(GrowthJourney, AwakensAndResets) {
  Open("character_awakening");
  PressPiece("list", 509);
  RefuseNext("/equipment/awakening");
  Press("awaken");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(AwakeningOf(509), 1u);

  Press("awaken");
  Press("positiveButton");
  Press("closeButton");
  EXPECT_EQ(AwakeningOf(509), 2u);
  EXPECT_EQ(ItemCount(41001), 5u);
  EXPECT_THAT(Texts(), Contains("Needs limit break 2."));

  Press("buttonAwakeningReset");
  Press("payReset");
  Press("positiveButton");
  EXPECT_EQ(AwakeningOf(509), 0u);
  EXPECT_EQ(ItemCount(41001), 10u) << "80% of 6, rounded up";
}

TEST_F(GrowthJourney, AwakeningOpensTheGivenPiece) {
  Open("character_portal");
  const auto arg = std::make_shared<scene::BlacksmithSceneParameter>();
  arg->baseEquipmentId = 519;
  arg->subTitle = scene::BlacksmithSceneParameter::SubTitleType::UpgradeAwakening;
  scene::Transition::Jump("character_awakening", arg);
  Settle();
  EXPECT_THAT(Texts(), Contains("Ilva, Flame of the Bridge"));
  Press("back");
  EXPECT_NE(FindIcon("list", 509), nullptr);
  EXPECT_EQ(FindIcon("list", 501), nullptr) << "it has no awakening steps";
  Press("back");
  EXPECT_EQ(Scene(), "character_portal");
}

}  // namespace
}  // namespace character
