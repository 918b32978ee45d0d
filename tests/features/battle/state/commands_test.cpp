/*
 * Checks the rules behind the battle's command buttons: potions, skills and the switch of
 * characters, and how commands are restored when a battle is resumed. The models compare a
 * command's state with what they saw at their last Update and publish only the changes. Tests
 * therefore change a command, call Update and look at the recorded events, where a missing or
 * repeated one is an error.
 */
#include <gmock/gmock.h>

#include "features/battle/sample_field.h"
#include "features/battle/state/rules/commands/button_models.h"
#include "features/battle/state/rules/commands/potion_menu_model.h"
#include "features/battle/state/rules/server/battle_data_helper.h"

namespace battle {
namespace {

struct BattleCommandsTest : testing::Test, SampleField {
  template <class T>
  void Note(const rx::Observable<T>& stream, const std::string& word) {
    // The word is copied into the callback, since the argument is gone when events arrive later.
    subscriptions << stream.Subscribe([this, word](const T&) { seen += word + " "; });
  }

  CommandDataSkill& skill = *hero.FindSkillCommand(11);
  CommandDataPotion& potion = *player->FindPotionCommand(PotionType::Hp);
  // Declared before the subscriptions, so it outlives the callbacks that append to it.
  std::string seen;
  rx::CompositeDisposable subscriptions;
};

TEST_F(BattleCommandsTest, PotionButtonUsesTheLowestAvailableRank) {
  EXPECT_EQ(potion.Current().data.id, 1u);
  PotionMenuModel menu(potion.package);
  // A setting for MP must leave the HP package at its rank 2.
  menu.Apply({realtime::messages::PotionSettingType::MpRank, 3});
  EXPECT_EQ(potion.package.Rank(), 2);
  menu.Apply(menu.RankInput(3));
  menu.Apply(menu.ToggleAutoInput());
  EXPECT_EQ(potion.RelatedNumber(), 5);
  EXPECT_FALSE(potion.package.IsAuto());

  // With stock, the button offers the lowest rank, potion 1. With none left it falls back to
  // potion 3, that of the rank chosen in the menu.
  for (auto& stock : player->potions) stock.num = 0;
  EXPECT_EQ(potion.Current().data.id, 3u);
}

TEST_F(BattleCommandsTest, SkillButtonFollowsItsCommand) {
  SkillModel model(skill);
  Note(model.ObserveReady(), "ready");
  Note(model.ObserveCast(), "cast");
  Note(model.ObserveCastExit(), "cast-exit");
  Note(model.ObserveDisabled(), "disabled");
  Note(model.ObserveEnabled(), "enabled");
  Note(model.ObserveCoolTimeStarted(), "cooling");
  Note(model.ObserveCoolTimeExit(), "cooled");
  using enum CommandState;
  // The second Ready adds nothing. Leaving Cast for Disabled gives both "cast-exit" and
  // "disabled", and the return gives "ready" before "enabled".
  for (const auto state : {Ready, Ready, Cast, Disabled, Ready}) {
    skill.state = state;
    model.Update();
  }
  skill.Cool(10, 2);
  for (int step = 0; step < 4; ++step) {
    // Update precedes the passing of time, so the start of the cool time is seen before any of it
    // has run off. Later passes must not repeat "cooled".
    model.Update();
    skill.UpdateCoolTime(4);
  }
  EXPECT_EQ(seen, "ready cast cast-exit disabled ready enabled cooling cooled ");
}

TEST_F(BattleCommandsTest, SwitchIsReservedForTheWholeDeck) {
  SwitchReserveShare share;
  auto& second = player->FindCharacter(1).switchCommand;
  SwitchModel models[] = {{hero.switchCommand, share}, {second, share}};
  subscriptions << share.ObserveReserve().Subscribe([this](bool any) { seen += any ? "on " : "off "; });
  const auto set = [&](CommandData& command, CommandState state) {
    command.state = state;
    // Both models share the reservation, so both are updated after either command changes.
    for (auto& model : models) model.Update();
  };
  set(hero.switchCommand, CommandState::Execute);
  set(second, CommandState::Execute);
  set(hero.switchCommand, CommandState::Ready);
  // The first "off" is the value on subscribing. The second reservation adds no "on", and the
  // hero's return to Ready no "off", because the other character is still reserved. Only the last
  // one to leave switches it off.
  EXPECT_EQ(seen, "off on ");
  set(second, CommandState::Disabled);
  EXPECT_EQ(seen, "off on off ");
}

TEST_F(BattleCommandsTest, PotionButtonStaysDisabledWithoutPotions) {
  PotionModel model(potion);
  std::vector<bool> usable;
  subscriptions << model.ObserveEnable().Merge(model.ObserveCoolTimeExit()).Subscribe([&](bool on) {
    usable.push_back(on);
  });
  model.Update();
  // The stock runs out together with the start of the cool time, so its end must not enable the
  // button again.
  for (auto& stock : player->potions) stock.num = 0;
  potion.Cool(20);
  model.Update();
  potion.UpdateCoolTime(20);
  model.Update();
  EXPECT_EQ(usable, (std::vector{true, false}));
}

TEST_F(BattleCommandsTest, StunKeepsThePotionsCoolTime) {
  PotionModel model(potion);
  std::vector<bool> usable;
  subscriptions << model.ObserveEnable().Subscribe([&](bool on) { usable.push_back(on); });
  potion.Cool(20);
  for (const auto state : {CommandState::Disabled, CommandState::Ready}) {
    // The stun ends while the 20 seconds are still running, so the Ready state alone must not
    // enable the button.
    potion.state = state;
    model.Update();
  }
  EXPECT_EQ(usable, std::vector{false});
}

TEST_F(BattleCommandsTest, ResumeRestoresCommands) {
  auto& sealedBefore = *hero.FindSkillCommand(12);
  // Local seals, a reservation, a cast and a switch are set up first, to show that the server's
  // state replaces them.
  for (auto& each : hero.commandDataSkills) each.Seal(SealFlag::T1);
  sealedBefore.Seal(SealFlag::T2);
  hero.reserveCommandList.Add(skill);
  skill.state = CommandState::Cast;
  hero.switchCommand.state = CommandState::Execute;

  realtime::messages::DeckResponse deck;
  // Nothing is expected of potion 77, index 5 or skill 99 themselves, but the entries beside them
  // must still be applied.
  deck.potions = {{77, 1}, {3, 4}};
  deck.hpPotionSetting = {false, 3};
  deck.characters.resize(2);
  deck.characters[0].index = 5;
  deck.characters[1].activeSkills = {{99, 1, 1, 5, 5}, {11, 1, 1, 10, 4}};
  BattleDataHelper::ResumePotions(*player, deck);
  BattleDataHelper::ResumeCommands(*player, deck.characters, {{}, {{2, 1}, {1, 5}}, {true, 1}, {{3, 8, UINT32_MAX}}});

  // Of 10 seconds, 4 are left: (10 - 4) / 10 = 0.6.
  EXPECT_FLOAT_EQ(skill.coolTime.Progress(), 0.6f);
  EXPECT_EQ(skill.reserveNumber, 0);
  EXPECT_EQ(skill.state, CommandState::Ready);
  EXPECT_EQ(sealedBefore.state, CommandState::Ready);
  EXPECT_EQ(hero.FindSkillCommand(13)->state, CommandState::Disabled);
  EXPECT_EQ(hero.AttackCommand()->state, CommandState::Ready);
  EXPECT_EQ(potion.package.Rank(), 3);
  EXPECT_FALSE(potion.package.IsAuto());
  EXPECT_EQ(potion.RelatedNumber(), 4);
  EXPECT_FLOAT_EQ(potion.coolTime.Progress(), 0.75f);
  // The pending switch moves from the hero to character 1.
  EXPECT_EQ(hero.switchCommand.state, CommandState::Ready);
  EXPECT_EQ(player->FindCharacter(1).switchCommand.state, CommandState::Execute);
}

}  // namespace

}  // namespace battle
