#include "../equipment_journey.h"
#include "scene/back_key_event.h"
#include "support/heard_sounds.h"

namespace character {
namespace {

using testing::Contains;

using CharacterDetailJourney = EquipmentJourney;

TEST_F(CharacterDetailJourney, BackLeadsToTheListThenToThePortal) {
  Open("character_portal");
  Press("accessoryListMenuButton");
  Press("Accessory 2/buttonTab");
  PressPiece("list", 535);
  EXPECT_THAT(Texts(), Contains("Accessory"));

  Press("back");
  EXPECT_TRUE(FindIcon("list", 535));
  Press("back");
  EXPECT_EQ(Scene(), "character_portal");
}

TEST_F(CharacterDetailJourney, SellsMarkedPieces) {
  Open("character_detail");
  const uint64_t coins = Stored().player().dodo();
  Press("Rear/buttonTab");
  Press("beginSale");
  Press("back");  // ends the sale, not the visit
  Press("beginSale");
  scene::BackKeyEvent::Press();
  Settle();
  Press("beginSale");
  EXPECT_FALSE(FindIcon("list", 502)->Button()->IsInteractable());

  PressPiece("list", 528);
  RefuseNext("/equipment/sell");
  Press("sell");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("0 / 40"));

  PressPiece("list", 528);
  PressPiece("list", 529);
  Press("sell");
  EXPECT_THAT(Texts(), Contains("500"));
  Press("positiveButton");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 500);
  EXPECT_FALSE(FindIcon("list", 528));
}

TEST_F(CharacterDetailJourney, PlayerInformationShowsTheSkillBoardsGrowth) {
  Open("character_portal");
  Press("informationButton");
  EXPECT_THAT(Texts(), testing::IsSupersetOf({"Sword bearer", "Lv 32", "34%"}));  // 12 of 35 skill levels
  EXPECT_EQ(Requests("/guild/detail"), 0);
  const support::HeardSounds heard;
  Press("elixirButton");
  WaitUntil([] { return Scene() == "character_elixir"; });
  EXPECT_THAT(heard.cues, Contains("se_ui_sys_08")) << "the dialog closes";
}

TEST_F(CharacterDetailJourney, PlayerInformationLocksClosedContents) {
  Stored().clear_contents();
  Open("character_portal");
  Press("informationButton");
  Press("elixirButton");
  Press("positiveButton");
  EXPECT_EQ(Scene(), "character_portal");
}

}  // namespace
}  // namespace character
