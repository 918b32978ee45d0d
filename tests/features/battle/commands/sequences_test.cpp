#include <gmock/gmock.h>

#include "features/battle/battle_test.h"
#include "features/battle/commands/sequences/possession_effect_controller.h"
#include "features/battle/commands/sequences/possession_effect_settings.h"
#include "features/battle/commands/sequences/support_skill_presenter.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"
#include "features/battle/flow/stage/support_skill_play_data.h"

namespace battle {
namespace {

// Three characters that have left the stage, so their effects aren't played.
struct ReleasedTargets : figures::ISkillTargets {
  std::vector<figures::TargetCharacter> UniqueTargets() const override {
    return std::vector<figures::TargetCharacter>(3);
  }
  std::vector<figures::TargetCharacter> UniqueEnemyTargets() const override { return UniqueTargets(); }
  std::vector<figures::TargetCharacter> ExtractTargets(int, figures::OperationType,
                                                       std::span<const figures::OperationType>) const override {
    return UniqueTargets();
  }
};

class Sequences : public BattleTest, ICutinModels, IScreenFlashPresenter, IStageLocator {
 protected:
  void HideForCutin(int16_t) override {}
  void ShowAllAfterCutin() override {}
  void FlashEnable(const engine::Color&, figures::FadeMode) override {}
  void FlashDisable() override {}
  glm::vec3 GetStageLocation(figures::StageLocationType, bool) const override { return {}; }
  float GetGroundHeight() const override { return 0; }

  SupportSkillUser User(const SupportSkillSequenceData& data, size_t units) {
    return {&data, stage, true, effects, {.skillUnits = std::vector<messages::SkillUnit>(units)}, targets, countHits};
  }

  StageEffectInteractor stage{field, *this, *this, *this};
  SequenceEffects effects;
  const std::shared_ptr<ReleasedTargets> targets = std::make_shared<ReleasedTargets>();
  int hits = 0;
  const OnHits countHits = [this](const auto&) { ++hits; };
};

TEST_F(Sequences, SupportSkillShowsItsRemainingHitsAtItsEnd) {
  const support::ExpectedError error("not enough hit track count. skill id:0. 1/3");
  SupportSkillSequenceData data;
  data.commandList = {{SupportSkillCommand::Hit, 0.25f, "", 0}, {SupportSkillCommand::PlayEffectTarget, 0.5f, "", 0}};
  auto& effect = data.playEffectTargetDataList.emplace_back();
  effect.delayMode = figures::EffectDelayMode::Right;
  effect.delayTime = 0.25f;

  auto user = User(data, 3);
  for (int step = 0; step < 3; ++step) {
    EXPECT_FALSE(user.UpdateSequence(0.25f));
    EXPECT_EQ(hits, 1);
  }
  EXPECT_TRUE(user.UpdateSequence(0.25f));
  EXPECT_EQ(hits, 3);
}

TEST_F(Sequences, AdditionalHitCommandsAreIgnored) {
  const support::ExpectedError error("Invalid hit track count");
  SupportSkillSequenceData data;
  data.commandList.assign(2, {SupportSkillCommand::Hit, 0, "", 0});
  EXPECT_TRUE(User(data, 1).UpdateSequence(0));
  EXPECT_EQ(hits, 1);
}

TEST_F(Sequences, PossessionReleaseShowsAllItsHits) {
  {
    PossessionEffectController controller(hero, player->types, stage);
    controller.Invoke({}, targets, countHits);
    figures::TimeManager::StopBattleLogic(true);
    Wait(1);
    EXPECT_EQ(hits, 0);
    figures::TimeManager::StopBattleLogic(false);
    Wait(1);
    EXPECT_EQ(hits, 1);
    controller.Invoke({}, targets, countHits);
  }
  EXPECT_EQ(hits, 2);
}

TEST(PossessionEffectSettings, MatchesChargesInAnyOrder) {
  using enum PossessionType;
  PossessionEffectSettings table{{{4, {PossessionA, PossessionB}, PossessionEffectSequences(2)}}};
  EXPECT_EQ(table.Find(4, {PossessionB, PossessionA}).size(), 2u);
  EXPECT_THROW(table.Find(4, {PossessionA}), engine::InvalidOperation);
  table.settings.push_back({-1, {}, PossessionEffectSequences(1)});
  EXPECT_EQ(table.Find(3, {PossessionA, PossessionB}).size(), 1u);
}

}  // namespace
}  // namespace battle
