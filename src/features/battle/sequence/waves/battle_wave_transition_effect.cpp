/*
 * Runs a wave change as a chain of coroutines. An opening brings the allies into the area and lets
 * ordinary enemies appear; then the camera is set up for the fight, the music starts, and either
 * the bosses make their entrance or a banner plays. The opening depends on the wave before: the
 * party may enter, walk to another area, loop through the same one, or stay while only enemies
 * appear. The methods read the field's current wave when they need it, so the field must already
 * be at the new wave. ForceWaveChange sets up the wave without the animations.
 */
#include "features/battle/sequence/waves/battle_wave_transition_effect.h"

#include "audio/bgm_helper.h"
#include "audio/sound.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/sequence/presenters/battle_adv_controller.h"
#include "features/battle/sequence/waves/battle_time.h"
#include "features/battle/sequence/waves/enemy_entry.h"
#include "features/battle/sequence/waves/wave_move.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "features/battle/stage/map/battle_wave_move_view.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "features/battle/state/rules/movement/wave_move_setting_data.h"
#include "figures/models/mesh_renderer_controller.h"
#include "figures/presets/battle_settings.h"
#include "proto/enum_battle.pb.h"

namespace battle {
namespace {

using engine::Task;

// Forces the Entry state and waits until the character leaves it or the state machine reports it
// done. Idle is set only if the character is still in Entry, so a state that something else has
// set meanwhile is kept.
Task<> PlayAllyCharacterEntry(BattleCharacterCore& ally) {
  if (!ally.HasState(CharacterState::Entry) || ally.Data().IsDead()) co_return;
  ally.ForceState(CharacterState::Entry);
  co_await engine::Until(
      [&ally] { return !ally.IsState(CharacterState::Entry) || ally.StateMachine().IsDoneCurrentState(); });
  if (ally.IsState(CharacterState::Entry)) ally.ForceState(CharacterState::Idle);
}

// Doesn't wait for the entries. Each task is handed to the model disposer of its ally, not to this
// object.
void StartEntries(const std::vector<ControllerPtr>& allies) {
  for (const auto& ally : allies) ally->GetModelDisposer() << PlayAllyCharacterEntry(ally->ActiveCharacter()).Owned();
}

// Returns a guard that turns the obstacles off again when it goes out of scope, even if the
// coroutine that holds it is cancelled. The weak pointer covers a way that is null or has been
// destroyed by then.
rx::Guard UseObstacles(engine::Weak<BattleWaveMoveView> way) {
  if (way) way->SetObstacles(true);
  return rx::Guard([way] {
    if (way) way->SetObstacles(false);
  });
}

}  // namespace

const WaveData& BattleWaveTransitionEffect::Wave() const { return with.field.CurrentWave(); }

std::vector<ControllerPtr> BattleWaveTransitionEffect::Allies() const {
  return with.supplier.GetControllersOf(with.field.AllyTeam());
}

std::vector<ControllerPtr> BattleWaveTransitionEffect::Enemies() const {
  return with.supplier.GetControllersOf(with.field.EnemyTeam());
}

std::vector<ControllerPtr> BattleWaveTransitionEffect::MovableAllies() const {
  auto allies = Allies();
  std::erase_if(allies, [](const auto& ally) { return ally->Data().IsNotMoveSituation(); });
  return allies;
}

void BattleWaveTransitionEffect::SetCurrentWave(engine::SeededRandom random) {
  ChooseAllyPattern(random);
  with.mapView.UpdateBattleAreaTransform(Wave().positionNo);
}

// allyPatternNum counts from 1, the pattern number of the map from 0. With 3 patterns, a value of
// 2 selects pattern 1, while 0 or 4 is out of range and leads to a draw with random.Next(3).
void BattleWaveTransitionEffect::ChooseAllyPattern(engine::SeededRandom random) {
  const int area = Wave().positionNo;
  const int fixed = Wave().allyPatternNum, count = with.mapView.GetAllyPatternNum(area);
  with.mapView.SetAllyPatternNo(area, fixed >= 1 && fixed <= count ? fixed - 1 : random.Next(count));
}

void BattleWaveTransitionEffect::PlayWaveMusic() const { audio::BgmHelper::PlayById(Wave().bgmId); }

// Also lifts the camera pause of the boss entrance, because a task cancelled during the entrance
// doesn't reach the line that ends it.
void BattleWaveTransitionEffect::Stop() {
  subscriptions.Clear();
  isTransition = false;
  with.camera.WaveTransition(false);
  with.camera.SetUpdatePause(false);
}

// Each ally is put on its marker before SaveInitialOrientation and StartWave, so that both start
// from the final position. The camera follows last, when the characters are in their places.
void BattleWaveTransitionEffect::ForceWaveChange() {
  Stop();
  for (const auto& ally : Allies()) {
    ally->moveState.Release();
    ally->Moving().EnableAI(true);
    WaveMove::Place(*ally, with.mapView.GetModelMarker(Wave().positionNo, true, ally->Deck()->Index()));
    ally->SaveInitialOrientation();
    ally->StartWave();
  }
  for (const auto& enemy : Enemies()) {
    enemy->moveState.Release();
    // Moves enemies back that are at their target: the wave would take that position as their place.
    if (enemy->InBattle()) enemy->SetBasePosition(enemy->waveInitializePosition);
    // In a played transition, ShowEnemy makes this call as part of the enemy's entry.
    enemy->ShowModel(ModelHideType::Create);
    enemy->SaveInitialOrientation();
    enemy->StartWave();
  }
  with.camera.UpdateStageMasterData(Wave());
  with.camera.UpdateDetectionPosition(true);
  with.camera.ResetCamera();
  PlayWaveMusic();
}

// The steps run strictly in order, and isTransition is true from the first to the last. A task
// cancelled midway leaves it true until Stop is called.
Task<> BattleWaveTransitionEffect::PlayWaveTransitionEffect(engine::SeededRandom random) {
  isTransition = true;
  for (const auto& ally : Allies()) ally->Moving().EnableAI(true);
  for (const auto& enemy : Enemies()) enemy->MeshRendererController().PauseDefaultBrekerMaterialEffect();
  co_await PlayOpening(random);

  // Asked after the opening, since an ally's ability to move can change while the opening plays.
  const auto movable = MovableAllies();
  with.camera.InitializeTargetAlly(movable.empty() ? Allies() : movable);  // the camera needs at least one target
  for (const auto& ally : Allies()) ally->SaveInitialOrientation();
  for (const auto& enemy : Enemies()) enemy->SaveInitialOrientation();
  with.mapView.UpdateBattleAreaTransform(Wave().positionNo);
  with.camera.UpdateStageMasterData(Wave());
  PlayWaveMusic();

  const bool hasBossStart = Wave().bossStartId != BossStartEffectId::None;
  if (hasBossStart) {
    with.story.StanbyBossEntry(Wave().stageSequenceId);
    co_await EnemyEntry::PlayBossAppearEffect(Enemies(), Wave(), with.camera, *with.uiView.appearBossNameView,
                                              with.contentsType == proto::ContentsType::Demo);
  }
  // Ends the mode that BeginWaveMove has turned on for a walk. After a boss entrance it is already
  // off.
  with.camera.WaveTransition(false);
  with.camera.UpdateDetectionPosition(true);
  // A boss entrance takes the place of the banner, so in that case only the menu objects are
  // animated, as the counterpart of the call in BeginWaveMove.
  const Task<> start = hasBossStart ? with.uiView.PlayMenuObjectsAnimation(true) : PlayBattleStartEffect();
  co_await start;

  for (const auto& enemy : Enemies()) enemy->MeshRendererController().PauseCancelBrekerMaterialEffect();
  isTransition = false;
}

// Picks one opening and returns its task. The formation must be chosen before PlayLoop or
// PlayNormal starts, because both ask the map for the places of the allies.
Task<> BattleWaveTransitionEffect::PlayOpening(engine::SeededRandom random) {
  if (with.field.IsFirstWave() && with.contentsType == proto::ContentsType::Demo) {
    PlayFirstDemoWave();
    return engine::Finished();
  }
  if (with.field.IsFirstWave()) return PlayFirstWave();

  const int beforePositionNo = with.field.GetWave(with.field.CurrentWaveNumber() - 1).positionNo;
  const bool staysInArea = beforePositionNo == Wave().positionNo;
  // Way views are looked up by positionNo + 1, so staying in area 2 asks for the way from 3 to 3.
  // If the map has no such way, the allies keep their places and their formation.
  if (staysInArea && !with.mapView.GetWaveMoveView(beforePositionNo + 1, beforePositionNo + 1)) return PlayEnemyEntry();
  ChooseAllyPattern(random);
  return staysInArea ? PlayLoop() : PlayNormal(beforePositionNo);
}

Task<> BattleWaveTransitionEffect::PlayFirstWave() {
  StartEntries(Allies());
  StartEntries(with.supplier.GetGimickCharacters());
  // The wait shrinks with the battle's speed: at speed 2, a setting of 3 lasts 1.5 seconds. The
  // entries started above may still be running when it ends.
  co_await BattleSeconds(figures::BattleSettings::Settings().playerEntryWaitTime);
  Run(PlayEnemyEntry());
  with.camera.ResetBattleEntryCamera(Wave().positionNo);
}

// Starts no enemy entry. Enemies of this wave are shown by the boss entrance, if the wave has one.
void BattleWaveTransitionEffect::PlayFirstDemoWave() {
  StartEntries(Allies());
  Run(with.uiView.screenFade->FadeOut(figures::BattleSettings::Settings().demoStartFadeOutDuration));
}

// Bosses appear later, in PlayBossAppearEffect.
Task<> BattleWaveTransitionEffect::PlayEnemyEntry() const {
  if (Wave().bossStartId != BossStartEffectId::None) return engine::Finished();
  return EnemyEntry::PlayAllEnemyEntryEffect(Enemies());
}

Task<> BattleWaveTransitionEffect::PlayNormal(int beforePositionNo) {
  // Lives until the walk is over, so the obstacles stay on all the way. If there is no way between
  // the areas, it does nothing and the allies still walk.
  const rx::Guard obstacles = UseObstacles(with.mapView.GetWaveMoveView(beforePositionNo + 1, Wave().positionNo + 1));
  BeginWaveMove();
  co_await MoveToPlaces(Allies());
}

// The allies run out of the area, and run in again from the other side while the screen is black.
Task<> BattleWaveTransitionEffect::PlayLoop() {
  const int area = Wave().positionNo;
  const engine::Weak<BattleWaveMoveView> way = with.mapView.GetWaveMoveView(area + 1, area + 1);
  const rx::Guard obstacles = UseObstacles(way.Get());
  // Prevents a screen that stays black if the loop is cancelled between the two fades. After a
  // normal end the screen is already clear.
  const rx::Guard clearScreen([fade = engine::Weak(*with.uiView.screenFade)] {
    if (fade) fade->FadeOut(0).Forget();
  });
  const auto slotOf = [&](const ControllerPtr& ally) { return with.mapView.GetAllyIndex(ally->Deck()->Index()); };
  BeginWaveMove();
  // The fade and the runs go on together. WhenAll waits for the slowest, so no ally is moved to
  // the start of the way before the screen is black.
  std::vector<Task<>> leaving{FadeScreen(true)};
  for (const auto& ally : Allies()) leaving.push_back(WaveMove::Leave(ally, way->GetEndPosition(slotOf(ally))));
  co_await engine::WhenAll(std::move(leaving));

  // Chosen anew after the run out of the area. An ally that can't move now isn't put at the start
  // of the way.
  const auto runners = MovableAllies();
  for (const auto& ally : runners) WaveMove::Place(*ally, way->GetStartPosition(slotOf(ally)));
  // The runners have jumped to the other end of the way, so the camera is reset too, before the
  // screen clears.
  with.camera.ResetWaveMoveCamera();
  std::vector<Task<>> coming{FadeScreen(false), MoveToPlaces(runners)};
  co_await engine::WhenAll(std::move(coming));
}

// The shared start of both walks. Hiding the menu isn't awaited, so it doesn't delay the allies.
void BattleWaveTransitionEffect::BeginWaveMove() {
  with.camera.WaveTransition(true);
  with.camera.InitializeTargetAllyWaveMove(MovableAllies(), false);
  with.camera.MoveWaveCamera();
  Run(with.uiView.PlayMenuObjectsAnimation(false));
}

// Allies that can't walk are placed at the end.
Task<> BattleWaveTransitionEffect::MoveToPlaces(std::vector<ControllerPtr> allies) {
  // Reads the area once, so the walk and the final warp aim at the same markers.
  const auto placeOf = [this, area = Wave().positionNo](const ControllerPtr& ally) {
    return with.mapView.GetModelMarker(area, true, ally->Deck()->Index());
  };
  std::vector<Task<>> moves;
  for (const auto& ally : allies) moves.push_back(WaveMove::Leave(ally, placeOf(ally)));
  // Runs beside the walks, so enemies can appear while slower allies are still on their way.
  moves.push_back(FollowUntilFirstArrival());
  co_await engine::WhenAll(std::move(moves));
  // Goes through all allies, not through the parameter: in a loop, the parameter holds only the
  // runners.
  for (const auto& ally : Allies()) WaveMove::WarpIfNotMoved(*ally, placeOf(ally));
}

// The settings and the view name the fades from opposite sides: FadeIn brings in the black and
// takes loopFadeOut as its duration. The delays use plain seconds, so they don't follow the
// battle's speed.
Task<> BattleWaveTransitionEffect::FadeScreen(bool isToBlack) const {
  const auto& settings = WaveMoveSettingData::Get();
  co_await engine::Seconds(isToBlack ? settings.loopFadeOutDelay : settings.loopFadeInDelay);
  ScreenFadeView& screen = *with.uiView.screenFade;
  const Task<> fade = isToBlack ? screen.FadeIn(settings.loopFadeOut) : screen.FadeOut(settings.loopFadeIn);
  co_await fade;
}

// When the first ally arrives, the camera stops turning and the enemies appear.
Task<> BattleWaveTransitionEffect::FollowUntilFirstArrival() {
  const auto runners = MovableAllies();
  // Gives the walks a frame to begin. An ally counts as arrived when isWaveMove is false, so one
  // that hasn't set off yet would end the wait at once.
  co_await engine::NextFrame();
  // Without the check for an empty list, the wait would never end when no ally can move, because
  // any_of is false for it.
  co_await engine::Until([&runners] {
    return runners.empty() || std::ranges::any_of(runners, [](const auto& ally) { return !ally->isWaveMove; });
  });
  with.camera.DisableWaveCameraUpdateRotate();
  co_await PlayEnemyEntry();
}

// The order of the checks decides: the arena comes before everything, and an event wave that is
// also rare gets the event banner. The arena and first-wave banners are awaited to their end.
// Later banners are only started, and the method returns after the time from the settings, whether
// or not they have finished.
Task<> BattleWaveTransitionEffect::PlayBattleStartEffect() {
  const auto& settings = figures::BattleSettings::Settings();
  BattleUIView& ui = with.uiView;
  const bool isEvent = Wave().eventId != 0;
  const bool isRare = Wave().waveType == WaveType::Rare;
  if (with.contentsType == proto::ContentsType::Arena) {
    co_await ui.PlayArenaStart();
  } else if (with.field.IsFirstWave()) {
    const Task<> banner = isEvent ? ui.PlayStartEventWave() : isRare ? ui.PlayStartRareWave() : ui.PlayStartWave();
    co_await banner;
  } else if (isEvent) {
    Run(ui.PlayNextEventWave());
    co_await BattleSeconds(settings.nextWaveEffectTimeEvent);
  } else {
    Run(isRare ? ui.PlayNextRareWave() : ui.PlayNextWave());
    co_await BattleSeconds(isRare ? settings.nextWaveEffectTimeRare : settings.nextWaveEffectTime);
  }
}

}  // namespace battle
