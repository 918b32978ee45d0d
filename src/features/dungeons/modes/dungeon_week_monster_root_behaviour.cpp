/*
 * Puts seven day buttons in the place of an area list. A tapped day is looked up as an area and
 * passed to SelectArea, which calls ShowArea to move the highlight, so taps and the first
 * selection take the same path.
 */
#include "features/dungeons/modes/dungeon_week_monster_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "features/dungeons/modes/rules/dungeon_week_monster.h"
#include "features/dungeons/modes/rules/dungeon_week_monster_challenge_rights.h"

namespace dungeons {

DungeonWeekMonsterRootBehaviour::DungeonWeekMonsterRootBehaviour()
    : ModeScreen({.type = DungeonType::WeekMonster,
                  .tutorial = proto::FunctionalTutorialID::DungeonWeekDay,
                  .repeats = Repeats::ByButton}) {}

void DungeonWeekMonsterRootBehaviour::OpenAreas() {
  for (int i = 0; i < 7; ++i) {
    const auto day = engine::DayOfWeek(i);
    areaSelectView->SetAvailable(day, GetDungeonAreaByDayOfWeek(dungeon, day) != nullptr);
  }
  subscriptions << areaSelectView->ObserveDay().Subscribe([this](engine::DayOfWeek day) {
    // The lookup is made at the tap, so it uses the areas of the latest ReloadDungeon. A day
    // without an area is ignored.
    if (const auto area = GetDungeonAreaByDayOfWeek(dungeon, day)) SelectArea(area);
  });
  SelectArea(FirstArea());
}

AreaPtr DungeonWeekMonsterRootBehaviour::FirstArea() const {
  if (const auto named = FindArea(dungeon.areas, arg->viewAreaId)) return named;
  const auto todays = GetDungeonAreaByDayOfWeek(dungeon, DungeonDate(app::AppDateTime::Now()).DayOfWeek());
  // front() needs at least one area, which StartAsync ensures for a layout without an
  // areaListView.
  return todays ? todays : dungeon.areas.front();
}

void DungeonWeekMonsterRootBehaviour::ShowArea(const AreaPtr& area) {
  areaSelectView->SetSelected(GetTargetDayOfWeek(area->Area()));
}

}  // namespace dungeons
