#include <gmock/gmock.h>

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "features/battle/battle_test.h"
#include "features/battle/commands/buttons/command_messages.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/commands/player_ui_controller.h"
#include "features/battle/commands/possession/possession_view.h"
#include "features/battle/commands/potion/potion_menu_view.h"
#include "features/battle/commands/rules/command_filter.h"
#include "features/battle/commands/sample_commands.h"
#include "features/battle/flow/endings/continue_interactor.h"
#include "scene/back_key_event.h"
#include "support/pointer.h"
#include "ui/buttons/long_press.h"
#include "ui/messages/shown_view.h"

namespace battle {
namespace {

using engine::Part;
using testing::ElementsAre;

TEST(CommandFilter, RejectsInputsThatCannotSucceed) {
  const struct {
    const char* situation;
    void (*arrange)(BattleDeckData&, BattleCharacterData&);
    bool skill, change;
  } cases[] = {
      {"idle", [](auto&, auto&) {}, true, true},
      {"cooling", [](auto&, auto& front) { front.FindSkillCommand(11)->Cool(5); }, false, true},
      {"disabled", [](auto&, auto& front) { front.FindSkillCommand(11)->Reset(); }, false, true},
      {"queued", [](auto&, auto& front) { front.reserveCommandList.Add(*front.FindSkillCommand(12)); }, false, true},
      {"casting", [](auto&, auto& front) { front.FindSkillCommand(12)->state = CommandState::Cast; }, false, true},
      {"acting", [](auto&, auto& front) { front.FindSkillCommand(12)->state = CommandState::Execute; }, true, true},
      {"switching", [](auto& deck, auto&) { deck.characters[2]->switchCommand.state = CommandState::Execute; }, false,
       false},
  };
  for (const auto& c : cases) {
    const DeckPtr deck = CommandDeck();
    c.arrange(*deck, deck->ActiveCharacter());
    EXPECT_EQ(CanRequestSkill(*deck, *deck->ActiveCharacter().FindSkillCommand(11)), c.skill) << c.situation;
    EXPECT_EQ(CanRequestSwitch(*deck, {1}), c.change) << c.situation;
    EXPECT_FALSE(CanRequestSwitch(*deck, {0})) << c.situation;
  }
}

struct ContinueOffers : IContinuePresenter {
  void Setup(const ContinueModel&) override {}
  void Show() override { shown.push_back(true); }
  void Hide() override { shown.push_back(false); }
  std::vector<bool> shown;
};

class PlayerUI : public BattleTest {
 protected:
  PlayerUI() { field.SetStatus(BattleStatus::Battle); }

  template <class View>
  View& BuildView() {
    return engine::Build<View>(ui::FindLayer(scene::Window::Hierarchy::GeneralUI));
  }
  void Start() {
    supply.OnNext(deck);
    loop.Step();
  }
  engine::Button& Skill(int deckIndex, int slot) { return *bar.FindTutorialButton(120111 + deckIndex * 10 + slot); }
  engine::Button& PotionButton() { return Part<engine::Button>(bar, "hpPotionView/button"); }
  // Returns whether the button still reports a click after the long press.
  bool Hold(engine::Button& button, const std::function<void()>& meanwhile) {
    engine::PointerEvent event{.eligibleForClick = true};
    auto& press = *button.Object().Get<ui::LongPress>();
    press.OnPointerDown(event);
    Wait(0.6);
    meanwhile();
    press.OnPointerUp(event);
    return event.eligibleForClick;
  }
  std::vector<PossessionType> Charges() {
    std::vector<PossessionType> types;
    for (const char* icon : {"icons/0", "icons/1", "icons/2"})
      types.push_back(Part<PossessionIconView>(possession, icon).CurrentType());
    return types;
  }

  DeckPtr deck = CommandDeck();
  rx::Subject<DeckPtr> supply;
  ContinueOffers offers;
  PlayerCommandViewController& bar = BuildView<PlayerCommandViewController>();
  PotionMenuViewController& menu = BuildView<PotionMenuViewController>();
  PossessionView& possession = BuildView<PossessionView>();
  ContinueInteractor continues{field, 10, input, rx::Subject<rx::Unit>(), offers};
  PlayerUIController controller{
      field, input, supply, [](int16_t) { return nullptr; }, continues, {bar, menu, possession}};
};

TEST_F(PlayerUI, SkillOfAWaitingCharacterSwitchesItIn) {
  Start();
  support::Press(Skill(0, 1).Object());
  support::Press(Skill(1, 2).Object());
  support::Press(PotionButton().Object());
  ASSERT_EQ(Sent(EvCode::SkillInput).size(), 1u);
  ASSERT_EQ(Sent(EvCode::SwitchInput).size(), 1u);
  EXPECT_EQ(std::get<int64_t>(Sent(EvCode::SkillInput)[0].content), 12);
  EXPECT_EQ(std::get<int64_t>(Sent(EvCode::SwitchInput)[0].content), int64_t{1} << 32);
  EXPECT_EQ(Sent(EvCode::PotionInput).size(), 1u);
}

TEST_F(PlayerUI, RejectedInputPlaysASound) {
  Start();
  deck->ActiveCharacter().FindSkillCommand(11)->Cool(5);
  deck->commandDataPotions.front().Cool(5);
  loop.Step();
  support::Press(Skill(0, 0).Object());
  support::Press(PotionButton().Object());
  field.SetStatus(BattleStatus::MoveWave);
  support::Press(Skill(0, 1).Object());
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_btl_reject"));
  EXPECT_TRUE(Sent(EvCode::SkillInput).empty());
  EXPECT_TRUE(Sent(EvCode::PotionInput).empty());
}

TEST_F(PlayerUI, SkillsAreShownInTheirSlots) {
  const support::ExpectedError error("Over limit skill command slot view. count:3, max:3.");
  deck = CommandDeck({CommandCharacter(0, {1, 3})});
  Start();
  EXPECT_EQ(bar.FindTutorialButton(120111), nullptr);
  EXPECT_NE(bar.FindTutorialButton(120112), nullptr);
  EXPECT_EQ(bar.FindTutorialButton(120113), nullptr);
}

TEST_F(PlayerUI, DisabledSkillStaysDisabledAfterItsReservation) {
  Start();
  auto& skill = *deck->ActiveCharacter().FindSkillCommand(11);
  deck->ActiveCharacter().reserveCommandList.Add(skill);
  skill.state = CommandState::Disabled;
  loop.Step();
  deck->ActiveCharacter().reserveCommandList.Clear();
  loop.Step();
  EXPECT_FALSE(Skill(0, 0).IsInteractable());
}

TEST_F(PlayerUI, LongPressOnASkillShowsItsDescription) {
  Start();
  EXPECT_FALSE(Hold(Skill(0, 1), [&] { EXPECT_EQ(ShownText<SkillDescriptionView>("skillName"), "Skill 12"); }));
  Wait(1);
  EXPECT_TRUE(Shown<SkillDescriptionView>().empty());
}

TEST_F(PlayerUI, CancelMessagesDisappearAfterTwoSeconds) {
  for (const char* text : {"a", "b", "c", "d"}) bar.ShowCancelMessage(text);
  Wait(1.9);
  EXPECT_EQ(Shown<CancelMessageDisplay>().size(), 3u);
  EXPECT_EQ(ShownText<CancelMessageDisplay>("label"), "d");
  Wait(1);
  EXPECT_TRUE(Shown<CancelMessageDisplay>().empty());
}

TEST_F(PlayerUI, PotionMenuChangesWithTheServersEcho) {
  using namespace realtime::messages;
  Start();
  Hold(PotionButton(), [] {});
  support::Press(Part<engine::Button>(menu, "hpPotionMenuView/itemDisplays/1/button").Object());  // already chosen
  support::Press(Part<engine::Button>(menu, "hpPotionMenuView/itemDisplays/0/button").Object());
  const auto sent = Sent(EvCode::PotionSettingInput);
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_EQ(Part<engine::Text>(bar, "hpPotionView/countLabel").String(), "14");
  Receive(EvCode::PotionSettingInput, sent[0].content);
  EXPECT_EQ(Part<engine::Text>(bar, "hpPotionView/countLabel").String(), "999+");

  controller.Reset();
  Wait(1);
  EXPECT_TRUE(Shown<PotionMenuItemDisplay>().empty());
}

TEST_F(PlayerUI, BackKeyClosesThePotionMenu) {
  Start();
  Hold(PotionButton(), [] {});
  scene::BackKeyEvent::Press();
  Wait(1);
  EXPECT_TRUE(Shown<PotionMenuItemDisplay>().empty());
}

TEST_F(PlayerUI, ContinueIsOfferedWhenTheDeckHasDied) {
  Start();
  const auto setHp = [&](size_t index, int32_t hp) {
    deck->characters[index]->hp.SetCurrent(hp);
    deck->characters[index]->hp.DisplaySync();
  };
  offers.shown.clear();
  for (size_t index = 0; index < 3; ++index) {
    EXPECT_TRUE(offers.shown.empty());
    setHp(index, 0);
  }
  setHp(1, 50);
  setHp(2, 50);
  EXPECT_THAT(offers.shown, ElementsAre(true, false));
}

TEST_F(PlayerUI, ChargesDuringAReleaseAreShownAfterIt) {
  using enum PossessionType;
  Start();
  PossessionStatus& status = deck->ActiveCharacter().possession;
  status.Release({{PossessionA, PossessionB}, 0.4f});
  status.Reserve(0, PossessionC);
  status.Add(0, PossessionC);
  controller.Update(0.25f);
  EXPECT_THAT(Charges(), ElementsAre(PossessionA, PossessionB, None));
  controller.Update(0.25f);
  Wait(0.5);
  controller.Update(1.25f);
  EXPECT_THAT(Charges(), ElementsAre(None, None, None));
  controller.Update(0.25f);
  EXPECT_THAT(Charges(), ElementsAre(PossessionC, None, None));
}

}  // namespace
}  // namespace battle
