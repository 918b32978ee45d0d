#include "features/battle/characters/map_stage.h"
#include "support/expected_error.h"

namespace battle {
namespace {

class CharactersOnAMap : public figures::SampleFigures, protected MapStage {
 protected:
  CharactersOnAMap() : MapStage(static_cast<figures::SampleFigures&>(*this)) {}
};

TEST_F(CharactersOnAMap, EnemiesAreHiddenInTheNextSlotAtFirst) {
  auto& player = Create(MakeDeck(1, kPlayer));
  Create(MakeDeck(1005, {}));
  auto& second = Create(MakeDeck(1001, {}));

  EXPECT_TRUE(player.ActiveCharacter().IsVisible());
  EXPECT_THAT(player.Direction().GetDirection(), IsAbout(glm::vec3(0, 0, 1)));
  EXPECT_TRUE(second.ActiveCharacter().IsHideFlag(ModelHideType::Create));
  EXPECT_THAT(second.GetBasePosition(), IsAbout(map.GetModelPosition(0, false, 1)));
  EXPECT_THAT(second.Direction().GetDirection(), IsAbout(glm::vec3(0, 0, -1)));
}

TEST_F(CharactersOnAMap, LastEnemysDeathSlowsTheBattle) {
  auto& player = Create(MakeDeck(1, kPlayer));
  auto& first = Create(MakeDeck(1001, {}));
  auto& last = Create(MakeDeck(1002, {}));
  player.Deck()->target.enemyId = int16_t{1001};

  SetHp(first.Data(), 0);
  EXPECT_TRUE(first.IsDownStartState());
  EXPECT_EQ(player.Deck()->target.enemyId.Value(), 0);
  EXPECT_FALSE(player.IsSlowed());
  SetHp(last.Data(), 0);
  EXPECT_TRUE(player.IsSlowed());
  SetHp(player.Data(), 0);  // poison may kill the player after the victory
  EXPECT_EQ(wavesWon, 1);
}

TEST_F(CharactersOnAMap, WaveIsWonOnceIfItsLastEnemiesDieTogether) {
  Create(MakeDeck(1, kPlayer));
  const std::array enemies{&Create(MakeDeck(1001, {})).Data().hp, &Create(MakeDeck(1002, {})).Data().hp};
  for (auto* const hp : enemies) hp->SetDisapprovalDeath(true);
  for (auto* const hp : enemies) {
    hp->SetCurrent(0);
    hp->DisplaySync();
  }
  for (auto* const hp : enemies) hp->SetDisapprovalDeath(false);
  EXPECT_EQ(wavesWon, 1);
}

TEST_F(CharactersOnAMap, EnemyWithoutAPanelCanBeFought) {
  Create(MakeDeck(1, kPlayer));
  bindStatusViews = [](const auto&) { throw engine::InvalidOperation("more bosses than 3"); };
  const support::ExpectedError error("more bosses than 3");
  SetHp(Create(MakeDeck(1001, {})).Data(), 0);
  EXPECT_EQ(wavesWon, 1);
}

TEST_F(CharactersOnAMap, DeathDisablesCommandsUntilARevival) {
  const DeckPtr deck = MakeDeck(1, kPlayer);
  BattleCharacterData &front = deck->FindCharacter(0), &waiting = deck->FindCharacter(1);
  SetHp(waiting, 0);
  auto& player = Create(deck);
  Create(MakeDeck(1001, {}));
  EXPECT_EQ(waiting.switchCommand.state, CommandState::Disabled);
  EXPECT_TRUE(player.GetCharacter(1).IsDownState());

  SetHp(front, 0);
  EXPECT_EQ(front.commandDataSkills[0].state, CommandState::Disabled);
  EXPECT_EQ(playerDeaths, 1);
  SetHp(front, 100);
  EXPECT_EQ(front.commandDataSkills[0].state, CommandState::Ready);
  EXPECT_TRUE(player.IsState(CharacterState::WakeUp));
}

TEST_F(CharactersOnAMap, DeathOfAWaitingCharacterKeepsTheActiveOne) {
  const DeckPtr opponent = MakeDeck(1001, {.isActor = true});
  Create(MakeDeck(1, kPlayer));
  auto& enemy = Create(opponent);
  enemy.StartWave();
  SetHp(opponent->FindCharacter(1), 0);
  EXPECT_TRUE(enemy.IsInformationUiVisible());
  SetHp(opponent->FindCharacter(0), 0);
  EXPECT_FALSE(enemy.IsInformationUiVisible());
}

}  // namespace
}  // namespace battle
