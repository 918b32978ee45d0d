#include "engine/rx/sources.h"
#include "features/battle/battle_test.h"
#include "features/battle/flow/input/player_command_interactor.h"
#include "features/battle/flow/input/player_target_selector.h"
#include "features/battle/flow/input/tutorial_interactor.h"
#include "features/battle/flow/recording_presenter.h"
#include "realtime/events/data_packers.h"

namespace battle {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct PlayerInputTest : BattleTest, CallLog, IPlayerCommandPresenter, IPlayerTargetPresenter {
  using Result = messages::SkillInputResult;

  PlayerInputTest() {
    field.SetStatus(BattleStatus::Battle);
    subscriptions << selector.SubscribeTargetTapped(targetTaps);
  }

  rx::Observable<InputSkill> ObserveSkill() override { return skillTaps; }
  rx::Observable<InputSkill> ObserveSwitch() override { return {}; }
  rx::Observable<PotionType> ObservePotion() override { return potionTaps; }
  void ShowCancelMessage(const std::string& text) override { Note(text); }
  void Aim(int16_t, int16_t to) override { Note("Aim", to); }
  void Target(int16_t id) override { Note("Target", id); }
  void Untarget(int16_t id) override { Note("Untarget", id); }

  CommandDataSkill& Skill(int id) { return *hero.FindSkillCommand(id); }
  void Answer(int skillId, Result result) {
    Receive(EvCode::SkillInput, messages::SkillInputResponse{0, skillId, result});
  }

  rx::Subject<InputSkill> skillTaps;
  rx::Subject<PotionType> potionTaps;
  rx::Subject<DeckPtr> targetTaps;
  PlayerCommandInteractor commands{rx::Return(player), *this};
  PlayerTargetSelector selector{field, input, rx::Return(player), *this};
};

TEST_F(PlayerInputTest, CommandsChangeWithTheServersAnswer) {
  skillTaps.OnNext({0, 11});
  potionTaps.OnNext(PotionType::Hp);
  EXPECT_EQ(Sent(EvCode::SkillInput).at(0).Cast<int64_t>(), realtime::SkillDataPacker::Pack(0, 11));
  EXPECT_EQ(Sent(EvCode::PotionInput).at(0).Cast<PotionType>(), PotionType::Hp);
  EXPECT_EQ(Skill(11).state, CommandState::Ready);

  Answer(11, Result::MpShortage);
  Answer(99, Result::Succeeded);
  Answer(11, Result::Succeeded);
  EXPECT_THAT(Take(), ElementsAre("Battle/MPEmptyMessage"));
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_btl_01", "se_ui_btl_14"));
  EXPECT_EQ(Skill(11).state, CommandState::Execute);

  Skill(11).Cool(4);
  commands.Update(1);
  commands.Reset();
  EXPECT_EQ(Skill(11).coolTime.Progress(), 0.25f);
  EXPECT_EQ(Skill(11).state, CommandState::Ready);
}

TEST_F(PlayerInputTest, RefusedPotionSaysWhy) {
  hero.hp.SetCurrent(hero.hp.Max());
  Receive(EvCode::PotionInput, false);
  hero.hp.SetCurrent(1);
  Receive(EvCode::PotionInput, false);
  EXPECT_THAT(Take(), ElementsAre("Battle/PotionFullHpMessage", "Battle/PotionRefusedMessage"));
}

TEST_F(PlayerInputTest, ReservedSkillsAreClearedByASwitchOrPetrification) {
  for (const int id : {11, 12, 11, 13}) Answer(id, Result::Reserved);
  Answer(12, Result::Canceled);
  EXPECT_THAT((std::vector{Skill(11).reserveNumber, Skill(12).reserveNumber, Skill(13).reserveNumber}),
              ElementsAre(1, 0, 2));

  Receive(EvCode::SwitchInput, messages::SkillInputResponse{1, 0, Result::Succeeded});
  EXPECT_EQ(player->FindCharacter(1).switchCommand.state, CommandState::Execute);
  EXPECT_EQ(Skill(13).reserveNumber, 0);

  Answer(11, Result::Reserved);
  hero.ailment.Reserve(SampleAilment(proto::StatusAilment::Frozen), 1);
  EXPECT_TRUE(hero.reserveCommandList.IsEmpty());
}

TEST_F(PlayerInputTest, SkillsAreEnabledWhenNothingForbidsThem) {
  using enum CommandState;
  const auto seal = SampleAilment(proto::StatusAilment::Seal), guard = SampleAilment(proto::StatusAilment::AllGuard);
  const auto states = [this] { return std::vector{Skill(11).state, Skill(12).state, hero.switchCommand.state}; };
  hero.SetSealedNumbers({1});
  EXPECT_THAT(states(), ElementsAre(Ready, Ready, Ready));
  hero.ailment.Reserve(seal, 1);
  EXPECT_THAT(states(), ElementsAre(Disabled, Ready, Ready));
  hero.ailment.SetInactivity(true);
  hero.ailment.Reserve(guard, 1);
  EXPECT_THAT(states(), ElementsAre(Disabled, Disabled, Disabled));
  EXPECT_EQ(player->commandDataPotions[0].state, Disabled);
  hero.ailment.SetInactivity(false);
  EXPECT_THAT(states(), ElementsAre(Disabled, Disabled, Ready));
  hero.ailment.Remove(*guard);
  EXPECT_THAT(states(), ElementsAre(Disabled, Ready, Ready));
  hero.ailment.Remove(*seal);
  EXPECT_THAT(states(), ElementsAre(Ready, Ready, Ready));
}

TEST_F(PlayerInputTest, TargetChangesWithTheServersEcho) {
  targetTaps.OnNext(enemy);
  EXPECT_EQ(Sent(EvCode::TargetInput).at(0).Cast<int16_t>(), 1001);
  EXPECT_THAT(Take(), IsEmpty());
  for (const int id : {1001, 2, 1002, 1002, 0, 1009}) Receive(EvCode::TargetInput, static_cast<int16_t>(id));
  EXPECT_THAT(Take(), ElementsAre("Aim 1001", "Target 1001", "Target 2", "Aim 1002", "Untarget 1001", "Target 1002",
                                  "Aim 0", "Untarget 1002"));
}

TEST_F(PlayerInputTest, InvalidTapsAreNotSent) {
  targetTaps.OnNext(SampleDeck(2001, {.isGimick = true}));
  midway.isMidwayStartWaiting = true;
  targetTaps.OnNext(ally);
  midway.isMidwayStartWaiting = false;
  hero.hp.SetCurrent(0);
  targetTaps.OnNext(enemy);
  EXPECT_THAT(Sent(EvCode::TargetInput), IsEmpty());
  targetTaps.OnNext(ally);
  EXPECT_EQ(Sent(EvCode::TargetInput).size(), 1u);
}

TEST_F(PlayerInputTest, TargetsAreClearedWhenTheDeckDies) {
  selector.Resume(9, 1001);
  hero.hp.SetCurrent(0);
  hero.hp.DisplaySync();
  EXPECT_THAT(Take(), ElementsAre("Aim 1001", "Target 1001"));
  player->FindCharacter(1).ailment.Reserve(SampleAilment(proto::StatusAilment::TimedStone), 1);
  EXPECT_THAT(Take(), ElementsAre("Aim 0", "Untarget 1001"));
}

TEST_F(PlayerInputTest, TutorialRequestsWaitForTheirAnswer) {
  EXPECT_THROW(TutorialInteractor::Tutorial({1, 2, 3}).Get(), engine::ArgumentError);
  const auto request = TutorialInteractor::Tutorial({2, 1});
  const auto stop = TutorialInteractor::Stop();
  EXPECT_THAT(Sent(EvCode::Tutorial).at(0).Cast<std::vector<int32_t>>(), ElementsAre(2, 1));
  Receive(EvCode::TimeControlInput, true);
  EXPECT_TRUE(stop.IsDone());
  EXPECT_FALSE(request.IsDone());
  Receive(EvCode::Tutorial);
  EXPECT_TRUE(request.IsDone());
}

}  // namespace

}  // namespace battle
