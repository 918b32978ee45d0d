/*
 * Opens the weekday dungeon and lets the player move between its days. StartAsync finds the
 * dungeon first, because the steps after it read it; it then wires the day selector and shows the
 * first area. Later choices of a day go through ShowArea as well, which keeps the selector and the
 * details on the same area.
 */
#include "features/dungeons/modes/week_monster/dungeon_week_monster_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/dungeons/modes/week_monster/rules/dungeon_week_monster.h"
#include "features/dungeons/modes/week_monster/rules/dungeon_week_monster_challenge_rights.h"
#include "scene/navigation/scene.h"

namespace dungeons {

engine::Task<> DungeonWeekMonsterRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr auto kTutorial = proto::FunctionalTutorialID::DungeonWeekDay;
  const auto arg = DungeonArgOf(scene, DungeonType::WeekMonster);
  dungeon = DungeonWeekMonsterFinder(arg->contentsId).Find();
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = dungeon.content->Name(), .help = kTutorial});
  PlayMusicOf(*dungeon.content);

  BindDays();
  ShowArea(FirstArea(arg->viewAreaId), arg->viewStageId);
  PlayStagesOf(*areaDetailView, scene, arg);
  subscriptions << dungeon.content->Boost().IsBoostObservable().Subscribe(
      [this](bool isBoosted) { boostMark->SetActive(isBoosted); });
  if (!app::IsFunctionalTutorialDone(app::StoredContext::Instance(), kTutorial))
    scene.Run(common::CarouselDialogLauncher::Launch(kTutorial));
  co_return;
}

AreaPtr DungeonWeekMonsterRootBehaviour::FirstArea(uint32_t namedAreaId) const {
  // The area that the argument names wins, then today's; the first area serves when today has
  // none.
  if (const auto named = FindArea(dungeon.areas, namedAreaId)) return named;
  const auto todays = GetDungeonAreaByDayOfWeek(dungeon, DungeonDate(app::AppDateTime::Now()).DayOfWeek());
  return todays ? todays : engine::At(dungeon.areas, 0);
}

void DungeonWeekMonsterRootBehaviour::BindDays() {
  for (int i = 0; i < 7; ++i) {
    const auto day = engine::DayOfWeek(i);
    // A day without an area is marked as unavailable here, and the handler below ignores it too.
    areaSelectView->SetAvailable(day, GetDungeonAreaByDayOfWeek(dungeon, day) != nullptr);
  }
  subscriptions << areaSelectView->ObserveDay().Subscribe([this](engine::DayOfWeek day) {
    if (const auto area = GetDungeonAreaByDayOfWeek(dungeon, day)) ShowArea(area);
  });
}

void DungeonWeekMonsterRootBehaviour::ShowArea(const AreaPtr& area, uint32_t stageId) {
  // The area must have a playable weekday, or GetTargetDayOfWeek throws before the details change.
  areaSelectView->SetSelected(GetTargetDayOfWeek(area->Area()));
  areaDetailView->AreaView().SetDungeonArea(area, stageId);
}

}  // namespace dungeons
