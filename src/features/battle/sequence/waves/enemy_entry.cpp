/*
 * Brings the enemies of a wave into view in one of two ways. Ordinary enemies start one after
 * another, each with an effect and a fade and flash of its materials. For bosses, all enemies are
 * shown first, the camera is set to the wave and paused, and then the entrances play in turn or
 * together. Both ways use ShowEnemy, which keeps the information UI of the enemy hidden.
 */
#include "features/battle/sequence/waves/enemy_entry.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/characters/enemy_battle_character_controller.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/sequence/waves/battle_time.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "figures/models/mesh_renderer_controller.h"
#include "figures/presets/battle_settings.h"

namespace battle {
namespace {

void ShowEnemy(BattleCharacterController& enemy) {
  enemy.ShowModel(ModelHideType::Create);
  enemy.SetInformationUiVisible(false);
}

engine::Task<> PlayEnemyEntryMaterialAnimation(figures::MeshRendererController& renderers) {
  const auto& settings = figures::BattleSettings::Settings();
  co_await AnimateInBattleTime(settings.enemyEntryDuration, [&](float progress) {
    renderers.Fade(0, settings.enemyEntryFade.Evaluate(progress));
    renderers.FlashGradient(progress, settings.enemyEntryFlash);
  });
  // Ends at 1 even if the curve of the settings ends at another value, and then removes the flash
  // from the materials.
  renderers.Fade(0, 1);
  renderers.RestoreMaterialEffectDefaults();
}

void PlayEnemyEntryEffect(BattleCharacterController& enemy) {
  const auto& settings = figures::BattleSettings::Settings();
  // The disposer of the model owns the task, because the task keeps a reference to the renderers
  // of that model.
  enemy.GetModelDisposer() << PlayEnemyEntryMaterialAnimation(enemy.MeshRendererController()).Owned();
  ShowEnemy(enemy);
  enemy.PlayEffect({.id = settings.enemyEntryEffectId,
                    .trigger = settings.enemyEntryTrigger,
                    .position = figures::LocationType::EffectSpineCenter});
}

// Doesn't show the name if `nameView` is null.
engine::Task<> PlayBossAppear(ControllerPtr character, bool isExtra, AppearBossNameView* nameView) {
  const auto enemy = std::dynamic_pointer_cast<EnemyBattleCharacterController>(character);
  // Other kinds of controllers have no entrance, so for them the task ends at once.
  if (!enemy) co_return;
  rx::Guard shownName;  // hides the name at the end of the entrance, even if it is cancelled
  const auto showName = [&shownName, nameView](const BattleCharacterData& data) {
    if (!nameView) return;
    nameView->Play(data.characterName);
    shownName = rx::Guard([view = engine::Weak(nameView)] {
      if (view) view->Stop();
    });
  };
  co_await enemy->OnAppear(showName, {}, isExtra);
}

}  // namespace

engine::Task<> EnemyEntry::PlayAllEnemyEntryEffect(std::vector<ControllerPtr> enemies) {
  for (const auto& enemy : enemies) {
    if (!enemy->IsReleased()) PlayEnemyEntryEffect(*enemy);
    // Also waits after the last enemy and for released ones. With 3 enemies and a delay of 0.2,
    // the task takes about 0.6 seconds at speed 1, and the last animation may still be running
    // when it returns.
    co_await BattleSeconds(figures::BattleSettings::Settings().enemyEntryDelay);
  }
}

// Takes the list and the wave by value, so both stay valid during the waits even if the field
// changes.
engine::Task<> EnemyEntry::PlayBossAppearEffect(std::vector<ControllerPtr> enemies, WaveData wave, BattleCamera& camera,
                                                AppearBossNameView& nameView, bool isExtra) {
  for (const auto& enemy : enemies) {
    enemy->SetWaveInitializePosition();  // the camera of the entrance uses this position
    ShowEnemy(*enemy);
  }
  camera.UpdateStageMasterData(wave);
  camera.WaveTransition(false);
  camera.UpdateDetectionPosition(true);
  camera.ResetCamera();
  camera.SetUpdatePause(true);

  AppearBossNameView* const names = isExtra ? nullptr : &nameView;
  // Standard awaits each entrance before the next. Synchronous starts them all and waits for the
  // longest; only bosses pass the name view there, since the entrances share it.
  if (wave.bossStartId == BossStartEffectId::Standard) {
    for (const auto& enemy : enemies) co_await PlayBossAppear(enemy, isExtra, names);
  } else if (wave.bossStartId == BossStartEffectId::Synchronous) {
    std::vector<engine::Task<>> entrances;
    for (const auto& enemy : enemies)
      entrances.push_back(PlayBossAppear(enemy, isExtra, enemy->Data().IsBoss() ? names : nullptr));
    co_await engine::WhenAll(std::move(entrances));
  } else {
    engine::LogError(engine::Format("PlayBossAppearEffect BossStartId is incorrect {0}", int(wave.bossStartId)));
  }
  // Also reached after an unknown id, which is only logged, so the camera doesn't stay paused.
  camera.SetUpdatePause(false);
}

}  // namespace battle
