#include "features/items/blacksmith/blacksmith_journey.h"

#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "features/items/blacksmith/list/possession_equipment.h"
#include "features/items/blacksmith/sell_runes.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/story/tutorials/screen/screen_parts.h"
#include "net/api/equipment_api.h"
#include "scene/back_key_event.h"

namespace items {
namespace {

using testing::Contains;
using testing::HasSubstr;

PossessionEquipment& TheList() {
  return *engine::simulation::FindVisible("possessionEquipment").Get<PossessionEquipment>();
}

TEST_F(BlacksmithJourney, LockedTabTellsItsCondition) {
  for (auto& [id, job] : *Stored().mutable_job()->mutable_list()) job.set_level(1);
  OpenAt(SubTitleType::LimitBreak, 9999);
  EXPECT_EQ(arg->baseEquipmentId, 0u);
  Press("OptionChange");
  EXPECT_THAT(Texts(), Contains(HasSubstr("10")));
  Press("positiveButton");
  EXPECT_EQ(arg->subTitle, SubTitleType::LimitBreak);
}

TEST_F(BlacksmithJourney, ReopensTheLastTabAndBase) {
  OpenAt(SubTitleType::LevelUp);
  PressPiece(519);
  Press("Enhancement");
  scene::Transition::Jump("character_deck");
  WaitUntil([] { return Scene() == "character_deck"; });
  Press("back");
  WaitForText("Chance of success");
}

TEST_F(BlacksmithJourney, MaterialLockedAfterItsChoiceIsDropped) {
  OpenAt(SubTitleType::LevelUp, 519);
  PressPiece(522);
  EXPECT_THAT(Texts(), Contains("1 / 50"));
  Await(net::EquipmentApi::Lock(522));
  WaitForText("0 / 50");
}

TEST_F(BlacksmithJourney, BackKeyClearsTheChoiceFirst) {
  OpenAt(SubTitleType::LevelUp, 519);
  PressPiece(522);
  EXPECT_THAT(Texts(), Contains("1 / 50"));
  scene::BackKeyEvent::Press();
  WaitForText("0 / 50");
  scene::BackKeyEvent::Press();
  WaitUntil([] { return Scene() != "blacksmith"; });
}

TEST_F(BlacksmithJourney, HoldingADisabledPieceOpensItsDetails) {
  OpenAt(SubTitleType::LevelUp);
  engine::SceneObject& atItsCap = engine::simulation::FindVisible("equipment501/button");
  ASSERT_FALSE(atItsCap.Get<engine::Button>()->IsUsable());
  const glm::vec2 point = engine::simulation::TouchablePoint(atItsCap);
  engine::Input::Current().PointerDown(0, point);
  WaitForText(EquipmentName(Piece(501)));
  engine::Input::Current().PointerUp(0, point);
  EXPECT_EQ(arg->baseEquipmentId, 0u);
}

TEST_F(BlacksmithJourney, BaseListKeepsItsScrollPosition) {
  for (uint64_t id = 9000; id < 9080; ++id) Give(id, "equipment_id: 10002 rarity: 1 level: 1");
  OpenAt(SubTitleType::LevelUp);
  ui::ScrollView& view = *TheList().Object().GetAllInChildren<ui::ScrollView>().front();
  const glm::vec2 top = view.GetContentPosition();
  view.MoveToTargetIndex(60);
  Settle();
  const glm::vec2 left = view.GetContentPosition();
  ASSERT_NE(left.y, top.y);

  PressPiece(TheList().Model().Shown().at(60).equipment->Id());
  EXPECT_EQ(view.GetContentPosition().y, top.y);
  Press("removeButton");
  EXPECT_NEAR(view.GetContentPosition().y, left.y, 1);
}

TEST_F(BlacksmithJourney, RunesAreChosenByQuantity) {
  const uint64_t coins = Coins();
  OpenAt(SubTitleType::LevelUp);
  PossessionEquipment& list = TheList();
  list.Open({.tabs = {InventoryCategory::StackedRune}, .selectMax = 5}, {}, {});
  Press("rune705/button");
  Press("decisionButton");
  EXPECT_THAT(list.Model().RuneSelection().GetSelectedRuneIds(), testing::ElementsAre(705, 706));

  const auto sale = SellRunes({{list.Model().Runes().Find(701)}}, 1);
  Settle();
  EXPECT_THAT(Texts(), Contains(HasSubstr("rare rune")));
  Press("positiveButton");
  Press("positiveButton");
  WaitUntil([&sale] { return sale.IsDone(); });
  EXPECT_EQ(Piece(501).rune1(), 0u);
  EXPECT_FALSE(Stored().rune().list().contains(701));
  EXPECT_GT(Coins(), coins);
}

struct BlacksmithTutorialJourney : BlacksmithJourney {
  void Begin(const std::string& sceneName) {
    Give(501, "equipment_id: 10001 rarity: 2 level: 1");
    ChangePlayer(R"(item { list { key: 5011 value { item_id: 5011 quantity: 3 acquired_at: "1" } }
                           list { key: 8011 value { item_id: 8011 quantity: 3 acquired_at: "1" } } })");
    OpenAt(SubTitleType::None, 0, sceneName);
    WaitForText("Bram");
  }
  // Taps each button until the tutorial lets the tap through. The taps before that turn the guide's pages.
  void Follow(std::initializer_list<const char*> targets) {
    for (const char* target : targets) {
      player.WaitUntil([target] { return FindButton(target) != nullptr; }, target);
      const engine::Weak<engine::Button> button(FindButton(target));
      bool isClicked = false;
      const rx::Guard listening(button->ObserveClick().Subscribe([&isClicked](auto) { isClicked = true; }));
      const auto tap = [&] {
        if (!isClicked) engine::simulation::PressAt(story::ScreenBounds(button->Rectangle()).Center());
        return isClicked;
      };
      player.WaitUntil(tap, target);
    }
  }
  static engine::Button* FindButton(const char* name) {
    try {
      return engine::simulation::FindVisible(name).Get<engine::Button>();
    } catch (const engine::InvalidOperation&) {
      return nullptr;
    }
  }
};

TEST_F(BlacksmithTutorialJourney, GuidesALevelUpThenAnEnhancement) {
  Begin("tutorial_blacksmith_level_up");
  Follow({"equipment501/button", "item5011/button", "decisionButton", "decision", "positiveButton"});
  WaitForText("Level up!");
  PressBackKey();
  Press("negativeButton");  // of the question whether to quit, which lies over the result
  Follow({"closeButton", "Enhancement", "item8011/button", "decision", "positiveButton", "closeButton", "buttonHome"});
  EXPECT_GT(Piece(501).level(), 1u);
  EXPECT_EQ(Piece(501).enhancement(), 1u);
}

TEST_F(BlacksmithTutorialJourney, GuidesAnEnhancement) {
  Begin("tutorial_blacksmith_enhance");
  Follow({"Enhancement", "equipment501/button", "item8011/button", "decision", "positiveButton", "closeButton",
          "buttonHome"});
  EXPECT_EQ(Piece(501).enhancement(), 1u);
}

}  // namespace
}  // namespace items
