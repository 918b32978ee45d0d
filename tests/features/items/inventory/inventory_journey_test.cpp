#include "engine/ui/text.h"
#include "features/items/inventory/inventory_taps.h"
#include "proto/reward.pb.h"
#include "scene/back_key_event.h"
#include "scene/navigation/transition.h"
#include "support/expected_error.h"
#include "support/journey_test.h"

namespace items {

namespace {

using testing::Contains;
using testing::HasSubstr;

struct InventoryJourney : support::JourneyTest {
  uint32_t Owned(uint32_t id) {
    const auto& items = Stored().item().list();
    return items.contains(id) ? items.at(id).quantity() : 0;
  }
  uint64_t Coins() { return Stored().player().dodo(); }
  bool HasRune(uint64_t id) { return Stored().rune().list().contains(id); }
  void PressIn(const std::string& area, const std::string& name) {
    const auto find = [&] { return engine::simulation::FindVisible(area).FindRecursively(name); };
    WaitUntil([&] { return find() && engine::simulation::FindTouchablePoint(*find()); });
    engine::simulation::Press(*find());
    Settle();
  }
  void CloseReceipt() { Press("buttonOk"); }
};

TEST_F(InventoryJourney, SellsAChosenQuantity) {
  Open("character_top");
  TapItem(player, 5003);
  PressIn("selectItemDialogView", "sellButton");
  Press("execButton");
  Press("negativeButton");
  Press("buttonToIncrease");
  Press("execButton");
  Press("positiveButton");
  EXPECT_EQ(Owned(5003), 6u);
  EXPECT_EQ(Coins(), 250'250u);
  EXPECT_THAT(Texts(), Contains("250,250"));

  PressIn("selectItemDialogView", "sellButton");
  Press("maxButton");
  Press("execButton");
  Press("positiveButton");
  EXPECT_EQ(Owned(5003), 0u);
  EXPECT_THAT(Texts(), Contains("Tap an item to see what it does."));
}

TEST_F(InventoryJourney, RefusedUseKeepsTheItem) {
  ChangePlayer("item { list { key: 22001 value { item_id: 22001 quantity: 1 } } }");
  Open("character_top");
  TapItem(player, 22001);
  RefuseNext("/item/use");
  Press("useButton");
  Press("positiveButton");
  Press("positiveButton");
  Press("useButton");
  Press("positiveButton");
  EXPECT_EQ(Owned(22001), 0u);
  EXPECT_TRUE(Stored().boost().list().contains(3000001));
}

// Their scripts point at controls that this screen doesn't have.
TEST_F(InventoryJourney, StaysUsableWithoutATutorialTarget) {
  const support::ExpectedError error("Event code does not exists");
  Open("settings");
  scene::Transition::Jump("tutorial_character_top_job_skill");
  WaitUntil([&] { return error.Count() > 0; });
  TapItem(player, 1001);
  EXPECT_THAT(Texts(), Contains("Fisherman's crate"));
  scene::BackKeyEvent::Press();
  WaitUntil([] { return Scene() == "settings"; });
}

TEST_F(InventoryJourney, JobLevelItemIsUsedOnce) {
  Open("character_top");
  TapItem(player, 42001);
  Press("useButton");
  Press("positiveButton");
  Press("tapNextButton");
  EXPECT_EQ(Stored().job().list().at(1).level(), 40u);
  EXPECT_THAT(Texts(), Contains(HasSubstr("reached that level")));
}

TEST_F(InventoryJourney, OpensAChoiceBoxThenAllOtherBoxes) {
  Open("character_top");
  const auto pieces = Stored().equipment().list().size();
  TapItem(player, 2001);
  TapNth(player, "choiceListView", 1);
  PressIn("selectItemDialogView", "openButton");
  CloseReceipt();
  EXPECT_EQ(Stored().equipment().list().size(), pieces + 1);

  TapItem(player, 3001);
  Press("batchOpenBoxButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Tap an item to see what it does."));
  CloseReceipt();
  CloseReceipt();
  EXPECT_EQ(Owned(1001) + Owned(2001) + Owned(3001), 0u);
  EXPECT_EQ(Coins(), 270'000u);
  EXPECT_THAT(Texts(), Contains(HasSubstr("nothing under \"Boxes\"")));
}

TEST_F(InventoryJourney, DoubleTapOpensBoxesOnce) {
  Open("character_top");
  TapItem(player, 3001);
  Press("buttonToDecrease");
  auto& open = *engine::simulation::FindVisible("selectItemDialogView").FindRecursively("openButton");
  open.Get<engine::Button>()->Click();
  open.Get<engine::Button>()->Click();
  CloseReceipt();
  EXPECT_EQ(Requests("/item/use/box/random"), 1);
  EXPECT_EQ(Owned(3001), 1u);
}

TEST_F(InventoryJourney, OverflowGoesToThePresentBox) {
  ChangePlayer(
      "player { inventory_slots: 10 } item { list { key: 5002 value { item_id: 5002 quantity: 999 } } "
      "list { key: 8002 value { item_id: 8002 quantity: 999 } } }");  // no stack has room for more
  Open("character_top");
  const int presents = world.Player().Get<proto::PresentBoxList>().list_size();
  TapItem(player, 3001);
  Press("batchOpenBoxButton");
  Press("positiveButton");
  CloseReceipt();
  CloseReceipt();
  EXPECT_EQ(world.Player().Get<proto::PresentBoxList>().list_size(), presents + 3) << "one for each crate";
}

TEST_F(InventoryJourney, OverfullBagOpensNoRandomBoxes) {
  ChangePlayer("player { inventory_slots: 10 }");
  Open("character_top");
  TapItem(player, 1001);
  EXPECT_THAT(Texts(), Contains(HasSubstr("Your bag is full")));
  Press("positiveButton");

  Press("expansionButton/button");
  Press("maxButton");
  Press("execButton");
  Press("positiveButton");
  Press("positiveButton");  // blue orbs make up for the red ones
  EXPECT_EQ(Stored().player().inventory_slots(), 10u + 4200 / 50 * 5);
  TapItem(player, 1001);
  EXPECT_THAT(Texts(), Contains("Fisherman's crate"));
}

TEST_F(InventoryJourney, ExchangesFragmentsButDonatesOnlyAsAGuildMember) {
  Open("character_top");
  TapItem(player, 4001);
  Press("exchangeButton");
  Press("execButton");
  Press("positiveButton");
  CloseReceipt();
  EXPECT_EQ(Owned(4001), 5u);
  EXPECT_EQ(Coins(), 248'000u);

  TapItem(player, 30001);
  Press("donationButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Join a guild")));
  Press("positiveButton");
  TapItem(player, 22002);
  Press("useButton");
  EXPECT_THAT(Texts(), Contains(app::Term("CharacterTop/GuildMemberBoostUseFailNotJoin").ToString()));
}

TEST_F(InventoryJourney, DonatesToTheGuildAndBoostsIt) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("character_top");
  TapItem(player, 30001);
  Press("donationButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("to build your guild's castle")));
  Press("buttonToDecrease");
  Press("decisionButton");
  EXPECT_EQ(Owned(30001), 1u);

  TapItem(player, 22002);
  Press("useButton");
  Press("positiveButton");
  EXPECT_TRUE(Stored().boost().list().contains(3000002));
}

TEST_F(InventoryJourney, ExcludedMemberLearnsThatNothingWasDonated) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("character_top");
  TapItem(player, 30001);
  Press("donationButton");
  world.Player().Get<proto::StoredData>().clear_guild_info();
  Press("decisionButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Join a guild")));
}

TEST_F(InventoryJourney, SellsNoLockedRunes) {
  ChangePlayer(
      "rune { list { key: 705 value { id: 705 rune_id: 201 level: 1 is_protected: 1 acquired_at: '65a00000' } } }");
  Open("character_top");
  TapRune(player, 201);
  PressIn("runeDetailView", "sellButton");
  Press("decideButton");
  Press("positiveButton");
  EXPECT_TRUE(HasRune(705));
  EXPECT_FALSE(HasRune(706));
  PressIn("runeDetailView", "sellButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("locked")));
}

TEST_F(InventoryJourney, RuneStackFillsUpAfterASale) {
  for (int id = 1000; id < 1110; ++id) {
    ChangePlayer(engine::Format(
        "rune {{ list {{ key: {0} value {{ id: {0} rune_id: 201 level: 1 acquired_at: '65a00000' }} }} }}", id));
  }
  Open("character_top");
  Press("negativeButton");  // the warning about so many
  TapRune(player, 201);
  PressIn("runeDetailView", "sellButton");
  Press("decideButton");
  Press("positiveButton");
  std::vector<std::string> shown;
  for (const auto* text : engine::simulation::FindVisible("runeDetailView").GetAllInChildren<engine::Text>())
    shown.push_back(text->String());
  EXPECT_THAT(shown, Contains("99"));
}

TEST_F(InventoryJourney, SortsEachTabSeparately) {
  Open("character_top");
  Press("sortDialogButton");
  Press("Rank/button");
  Press("positiveButton");
  TapNth(player, "breedingList", 0);
  EXPECT_THAT(Texts(), Contains("Heartwood"));
  EXPECT_EQ(InventoryCategorySortRepository().GetSortCondition(InventoryCategory::Box), SortChoice());
}

TEST_F(InventoryJourney, CollectiveSaleSellsTheBasket) {
  Open("character_top");
  Press("collectiveSaleButton");
  Press("settingButton");
  Press("LevelUpMaterials/toggle");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("3 of 40 stacks"));
  TapNth(player, "slotListView", 2);  // the rarest whetstones
  TapRune(player, 201);
  EXPECT_THAT(Texts(), Contains("1,700"));

  RefuseNext("/inventory/sell/bulk");
  PressIn("collectiveSaleDialogView", "sellButton");
  Press("positiveButton");
  Press("positiveButton");
  PressIn("collectiveSaleDialogView", "sellButton");
  Press("positiveButton");
  EXPECT_EQ(Coins(), 251'700u);
  EXPECT_EQ(Owned(5003), 8u);
  EXPECT_FALSE(HasRune(705));

  Press("collectiveSaleButton");
  EXPECT_THAT(Texts(), Contains("1 of 40 stacks")) << "the settings are kept";
  Press("back");  // ends the sale, not the visit
  Press("collectiveSaleButton");
  scene::BackKeyEvent::Press();
  Settle();
  Press("collectiveSaleButton");
}

TEST_F(InventoryJourney, WarnsOfLooseRunesOncePerInterval) {
  for (int id = 1000; id < 1080; ++id)
    ChangePlayer(engine::Format("rune {{ list {{ key: {0} value {{ id: {0} rune_id: 201 level: 1 }} }} }}", id));
  Open("character_top");
  EXPECT_THAT(Texts(), Contains(HasSubstr("loose runes")));
  EXPECT_FALSE(InventoryModel(app::StoredContext::Instance()).TakeRuneOverflowWarning());
}

}  // namespace

}  // namespace items
