/*
 * Sends hits, hate targets, coin totals and wave changes to the stage's presenters and checks what
 * the views, labels, effects and camera then show. Characters come from the CharacterStage
 * fixture, and the presenters find them by id and index through the shared supplier, so a
 * character must join before a hit names it. Most effects run on frame time, which is why waits
 * stand between an action and its check.
 */
#include "engine/camera/camera.h"
#include "engine/camera/virtual_camera.h"
#include "engine/scene/build.h"
#include "features/battle/characters/character_stage.h"
#include "features/battle/stage/hits/battle_hit_effect_presenter.h"
#include "features/battle/stage/hits/boss_hate_target_presenter.h"
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"
#include "features/battle/stage/variations/battle_field_mark_presenter.h"
#include "features/battle/stage/variations/battle_treasure_presenter.h"
#include "features/battle/stage/variations/battle_treasure_ui_view.h"
#include "figures/presets/hit_effect_presets.h"
#include "ui/layout_components.h"

namespace battle {
namespace {

class StageHits : public CharacterStage {
 protected:
  BattleVariationUI variation;
  // Takes references to the members before it, so variation has to stay declared first.
  HitEffectPresenter hits{supplier, variation};
};

TEST_F(StageHits, HeavyHitsOnAlliesShakeTheCamera) {
  auto& lens = engine::SceneObject::Make("lens");
  lens.Add<engine::Camera>();
  lens.Add<engine::CameraBrain>();
  const auto& framing = engine::SceneObject::Make("framing").Add<engine::VirtualCamera>();
  Player();
  Enemy();
  // Damage of 50 leaves the camera still and 51 shakes it, while a critical hit shakes it even
  // with 1. Neither index 1 of the player's deck nor the enemy 1001 causes a shake, not even with
  // a critical 900.
  const struct {
    int16_t id;
    uint8_t index;
    int damage;
    bool isCritical, shakes;
  } cases[] = {{1, 0, 50, false, false},
               {1, 0, 51, false, true},
               {1, 0, 1, true, true},
               {1, 1, 900, true, false},
               {1001, 0, 900, true, false}};
  for (const auto& c : cases) {
    // Lets the shake of the previous case end, or the fourth case would still see the noise of the
    // third.
    Wait(0.5);
    hits.DamageHp(c.id, c.index, c.damage, c.isCritical, 0, 0, false);
    EXPECT_EQ(framing.noise.has_value(), c.shakes) << c.damage;
  }

  // The check comes 0.4 seconds after the first hit but only 0.2 after the second, so an end timer
  // left over from the first shake would show here.
  hits.Poison(1, 0, 100);
  Wait(0.2);
  hits.Poison(1, 0, 100);
  Wait(0.2);
  EXPECT_TRUE(framing.noise.has_value()) << "the first shake's end stopped the second";
}

TEST_F(StageHits, WaitingCharactersShowOnlyNumbers) {
  auto& player = Player();
  const auto labels = Collect<DamageLabel>(player.events.damageLabel);
  const auto reserveLabels = Collect<std::pair<uint8_t, DamageLabel>>(player.events.reserveDamageLabel);
  const auto heals = [] {
    return figures::Effect::Instance().ActiveCount(figures::HitOperationEffectPresets::Instance().healHp.effectId);
  };
  // Index 1 is waiting while index 0 fights. The four calls together give one reserve label, no
  // ordinary label and no heal effect.
  hits.Miss(1, 1, false, true);
  hits.HpRegeneration(1, 1, 10, true);
  hits.DotParalysis(1, 1, 0);
  hits.HealHp(1, 1, 10, true);
  EXPECT_EQ(labels->size(), 0u);
  EXPECT_EQ(reserveLabels->size(), 1u);
  EXPECT_EQ(heals(), 0);

  hits.HealHp(1, 0, 10, true);
  EXPECT_EQ(labels->size(), 1u);
  EXPECT_EQ(heals(), 1);
  // No deck with the id 9 has joined, and this is an error rather than a hit that is ignored.
  EXPECT_ANY_THROW(hits.HealHp(9, 0, 10, true));
}

TEST_F(StageHits, BossMarkFollowsItsTargetUntilTheBossDies) {
  const auto& first = Player().Deck()->recieveTarge;
  const auto& second = Join(2, {.isAllyMember = true}, glm::vec3(1)).Deck()->recieveTarge;
  auto& boss = Enemy();
  BossHateTargetPresenter hate(supplier);
  hate.Bind(1, boss);

  boss.Data().hateTarget = int16_t{1};
  EXPECT_TRUE(first.IsBossHateTarget(1));
  boss.Data().hateTarget = int16_t{2};
  // The death of another enemy must not clear the mark that belongs to boss 1001.
  hate.Dead(Enemy(1002).Data());
  EXPECT_FALSE(first.IsBossHateTarget(1));
  EXPECT_TRUE(second.IsBossHateTarget(1));
  hate.Dead(boss.Data());
  EXPECT_FALSE(second.IsBossHateTarget(1));

  // The binding outlives Dead: a new target is marked again, and only then does Release take the
  // mark away.
  boss.Data().hateTarget = int16_t{1};
  EXPECT_TRUE(first.IsBossHateTarget(1));
  boss.Release();  // as at the end of a wave
  EXPECT_FALSE(first.IsBossHateTarget(1));
}

TEST_F(StageHits, ServersCoinTotalsReplaceTheClientsCount) {
  auto& view = engine::Build<BattleTreasureUIView>();
  BattleTreasurePresenter treasure(view, {1, 0.8f, 0.6f, 0.4f, 0}, field);
  HitEffectPresenter treasureHits(supplier, treasure);
  const auto shown = [&] {
    // Gives the view 0.6 seconds of frames before its texts are read, as they need not change at
    // once.
    Wait(0.6);
    std::string texts = engine::Part<engine::Text>(view, "textDodo").String() + " " +
                        engine::Part<engine::Text>(view, "textCritical").String();
    for (int rank = 0; rank < 5; ++rank) {
      const auto& label = engine::Part<engine::Text>(view, "listObjRank/" + std::to_string(rank));
      if (label.Object().IsActive()) texts += " " + label.String();
    }
    return texts;
  };
  EXPECT_EQ(shown(), "0 0 B");

  SetHp(Enemy().Data(), 700);
  // The two hits without the third argument's flag add up to 900 + 300 = 1,200, more than the
  // enemy's 700 HP. The flagged hit of 80 is counted apart, in the critical text.
  treasureHits.Dodo(1001, 0, false, true, 900);
  treasureHits.Dodo(1001, 0, false, false, 300);
  treasureHits.Dodo(1001, 0, true, false, 80);
  EXPECT_EQ(shown(), "1,200 80 S");
  // The server's 1000 + 500 replace the local 1,200 and its 90 replaces the 80. Sending the status
  // twice shows that totals are set and not added.
  for (int sync = 0; sync < 2; ++sync) treasure.SetTreasureBattleStatus({1000, 500, 90});
  EXPECT_EQ(shown(), "1,500 90 S");
}

TEST_F(StageHits, EscortsCastEndsWithTheLastWaveOfItsRound) {
  ui::RegisterLayoutComponents();
  BattleFieldData escortField{TeamData::Create(), {}, std::vector<WaveData>(7), 1, 0};
  auto& view = engine::Build<BattleFieldGimickStatusView>();
  // With three waves to a round, seven waves form the rounds 1 to 3, 4 to 6 and 7. The cast is
  // measured against 100, so a battle time of 25 gives the ratio 0.25.
  BattleFieldMarkPresenter escort(view, escortField, 3, 100);
  const ControllerPtr gimick = Make(2001, {.isGimick = true});
  escort.BindGimickCharacter(gimick);

  escortField.SetStatus(BattleStatus::Battle);
  EXPECT_TRUE(gimick->IsState(CharacterState::Cast));
  escortField.totalBattleTime = 25.f;
  // Defeating wave 2 leaves the round open, and defeating wave 3 completes it. The ratio is read
  // before each advance, while the round is still running.
  for (const uint8_t wave : {2, 3}) {
    EXPECT_FLOAT_EQ(view.Round(0).GetCastRatio(), 0.25f);
    escortField.AdvanceWave(wave);
    escort.AnnihilationEnemy();
    Wait(0.5);
    EXPECT_EQ(view.Round(0).IsSucsess(), wave == 3);
  }

  // The seventh wave forms a round on its own.
  escortField.AdvanceWave(7);
  // Joining in wave 7 marks the earlier round as done and starts the third at 12 / 100 = 0.12.
  escort.SetMidwayStartView(12);
  EXPECT_TRUE(view.Round(1).IsSucsess());
  EXPECT_FLOAT_EQ(view.Round(2).GetCastRatio(), 0.12f);

  // Losing the escorted character hides the view and must also finish the interlude, or whoever
  // waits for it would wait forever.
  gimick->Release();
  EXPECT_FALSE(view.Object().IsActive());
  EXPECT_TRUE(escort.WaitInterlude().IsDone());
}

}  // namespace
}  // namespace battle
