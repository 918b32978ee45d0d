#include "../equipment_journey.h"
#include "app/stored_data/job_deck_queries.h"
#include "app/text/number_text.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/icons/avatar/avatar_view.h"
#include "features/story/tutorials/screen/screen_parts.h"
#include "net/api/job_api.h"

namespace character {
namespace {

using testing::Contains;
using testing::HasSubstr;

// The sample player's first deck has the fronts 501, 505 and 509; 513 and 514 are in its sub deck.
struct DeckJourney : EquipmentJourney {
  const puser::JobDeck& Deck(uint64_t id = 1) { return Stored().job_deck().list().at(id); }
  uint32_t CurrentIndex() { return Stored().job().list().at(1).job_deck_idx(); }
  static std::string Power() { return app::ToCommaString(TotalFightingPower()); }

  void Rename(const std::string& form, const std::string& name) {
    Press("editNameButton");
    Press(form + "/inputField");
    engine::Input::Current().Type(name);
    Press(form + "/button");
  }
};

TEST_F(DeckJourney, MainDeckEditsChangeThePower) {
  Open("character_deck");
  const std::string before = Power();

  PressPiece("line1", 501);
  RefuseNext("/job/deck/set");
  PressPiece("candidates", 513);
  Press("positiveButton");
  EXPECT_TRUE(FindIcon("line1", 501));

  PressPiece("line2", 505);
  PressPiece("candidates", 520);  // a second copy of the first line's front
  EXPECT_THAT(Texts(), Contains(HasSubstr("already in the main deck")));
  Press("positiveButton");

  PressPiece("line1", 501);
  PressPiece("candidates", 513);
  EXPECT_EQ(std::pair(Deck().line1_main_front(), Deck().line1_sub1_front()), std::pair(513ul, 501ul));
  EXPECT_TRUE(FindIcon("line1", 513));
  EXPECT_NE(Power(), before);
  EXPECT_THAT(Texts(), Contains(Power()));
  EXPECT_EQ(Requests("/job/deck/set"), 2);
}

TEST_F(DeckJourney, TakesTheRecommendedDecks) {
  Open("character_deck");
  Press("releaseAllButton");
  Press("positiveButton");
  EXPECT_THAT(app::MainEquipmentIds(Deck()), testing::ElementsAre(501));

  Press("recommendDeckButton");
  Press("buttonToSubmit");
  EXPECT_EQ(app::MainEquipmentIds(Deck()).size(), 12u);

  Press("subDeckButton");
  Press("recommendButton");
  Press("positiveButton");
  EXPECT_NE(Deck().line3_sub1_front(), 0u);
  Press("recommendButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("already the recommended")));
}

TEST_F(DeckJourney, FirstPlayTutorialTakesTheRecommendedDeck) {
  const auto shows = [](const char* words) { return testing::Value(Texts(), Contains(HasSubstr(words))); };
  const auto tapOver = [&](const std::string& name) {
    engine::simulation::PressAt(
        story::ScreenBounds(engine::RectTransform::Of(engine::simulation::FindVisible(name))).Center());
    Settle();
  };
  Open("tutorial_character_deck");
  WaitUntil([&] { return shows("let me"); });
  // The tutorial's mask takes every touch, and passes on only that for its target.
  WaitUntil([&] {
    tapOver(shows("Recommended deck") ? "buttonToSubmit" : "recommendDeckButton");
    return Requests("/job/deck/set") > 0;
  });
  WaitUntil([&] { return shows("more like it"); });
}

TEST_F(DeckJourney, FillsAndSwapsSubSlots) {
  Open("character_deck");
  Press("subDeckButton");
  PressIn("subLine2", "emptyButton");
  PressPiece("candidates", 519);
  Press("swapSub1");
  EXPECT_EQ(std::pair(Deck().line1_sub1_front(), Deck().line2_sub1_front()), std::pair(519ul, 513ul));

  Press("back");
  EXPECT_TRUE(FindIcon("line1", 501));
}

TEST_F(DeckJourney, ChangesTheSkinsOfALine) {
  Open("character_deck");
  PressIn("line1", "skinEditButton");
  Press("resetButton");
  EXPECT_TRUE(Shows("There is nothing to take out here."));
  Press("positiveButton");
  auto& avatar = *engine::simulation::FindVisible("skinEditView").GetInChildren<common::AvatarView>();
  WaitUntil([&] { return avatar.HasAvatar(); });
  int shown = 0;
  const rx::Guard counting(avatar.ObserveImage().Subscribe([&](auto) { ++shown; }));

  Press("head/checkButton");
  shown = 0;
  PressPiece("skins", 537);
  EXPECT_EQ(std::pair(Deck().line1_main_stylish_head(), Deck().line1_stylish_flag()), std::pair(537ul, 1u));
  WaitUntil([&] { return shown > 0; });

  Press("head/checkButton");
  EXPECT_EQ(std::pair(Deck().line1_main_stylish_head(), Deck().line1_stylish_flag()), std::pair(537ul, 0u));
}

TEST_F(DeckJourney, HeldSkinOfAnotherLineCanBeTakenFromIt) {
  Stored().mutable_job_deck()->mutable_list()->at(1).set_line2_main_stylish_head(537);
  Open("character_deck");
  PressIn("line1", "skinEditButton");
  Press("head/checkButton");  // opens the tab
  const engine::Button& icon = *FindIcon("skins", 537)->Button();
  ASSERT_FALSE(icon.IsUsable());
  const glm::vec2 point = engine::simulation::TouchablePoint(icon.Object());
  engine::Input::Current().PointerDown(0, point);
  WaitUntil([] { return journey::FindTouchable("deleteOrganizationButton") != nullptr; });
  engine::Input::Current().PointerUp(0, point);
  Press("deleteOrganizationButton");
  Press("positiveButton");
  EXPECT_EQ(Deck().line2_main_stylish_head(), 0u);
}

TEST_F(DeckJourney, CopiesADeckAndSetsItsPotions) {
  Open("character_deck");
  Press("copyButton");
  Press("rightButton");
  Press("pasteButton");
  Press("positiveButton");
  EXPECT_FALSE(app::IsChangedEquipment(Deck(1), Deck(2)));

  Press("battleSettingButton");
  Press("buttonToIncrease");
  Press("large/clickListener");
  Press("okButton");
  EXPECT_EQ(std::tuple(Deck(2).hp_use_at(), Deck(2).hp_use_order(), Deck(1).hp_use_at()), std::tuple(31, 3, 30));
}

TEST_F(DeckJourney, HeldPotionButtonStepsToTheLimit) {
  Open("character_deck");
  Press("battleSettingButton");
  auto& minus = engine::simulation::FindVisible("buttonToDecrease");
  const auto point = engine::simulation::TouchablePoint(minus);
  engine::Input::Current().PointerDown(0, point);
  WaitUntil([&] { return !minus.Get<engine::Button>()->IsInteractable(); });
  engine::Input::Current().PointerUp(0, point);
  Press("closeButton");
  EXPECT_EQ(Deck().hp_use_at(), 0u);
}

TEST_F(DeckJourney, StartsAndNamesADeckInAnotherGroup) {
  Open("character_deck");
  Press("switchDeckGroupButton");
  Press("Group 2/buttonTab");
  Press("Cell1/markButton");
  EXPECT_EQ(CurrentIndex(), 10u);
  EXPECT_THAT(Texts(), testing::IsSupersetOf({"Group 2", "Deck 2"}));

  Rename("editGroupTextForm", "Raids");
  Rename("editDeckTextForm", " Boss ");
  EXPECT_THAT(Texts(), testing::IsSupersetOf({"Raids", "Boss"}));
  EXPECT_TRUE(FindIcon("line3", 509));
}

TEST_F(DeckJourney, DeckKeepsItsLastFront) {
  LogIn();
  Await(net::DeckApi::JobDeckEquipmentRemoveAll(502));
  EXPECT_EQ(Deck(1).line1_main_rear() + Deck(2).line1_main_rear(), 0u);
  Await(net::DeckApi::JobDeckEquipmentRemoveAll(505));  // the second deck's only front
  EXPECT_EQ(Deck(1).line2_main_front(), 505u);
}

}  // namespace
}  // namespace character
