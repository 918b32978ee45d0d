#include "features/dungeons/stages/detail/dungeon_appearance_monster_view.h"

#include "features/dungeons/stages/detail/dungeon_monster_view.h"
#include "features/dungeons/stages/detail/show_cells.h"

namespace dungeons {

void DungeonAppearanceMonsterView::SetDungeonStage(const StagePtr& stage) {
  reloads.Clear();
  if (!stage || !stage->AppearanceMonsters()) return list->ClearList(false);
  reloads = stage->AppearanceMonsters()->ReloadObservable().Subscribe(
      [this, stage](auto) { Show(*stage->AppearanceMonsters()); });
}

void DungeonAppearanceMonsterView::Show(const DungeonStageAppearanceMonsters& appearing) {
  std::vector<ShownMonster> shown;
  if (const auto event = appearing.EventMonsters()) {
    for (const auto* monster : event->monsters) shown.push_back({monster, appearing.IsBoss(*monster), true});
  }
  for (const auto* monster : appearing.Monsters()) shown.push_back({monster, appearing.IsBoss(*monster), false});
  ShowCells<DungeonMonsterView>(*list, std::move(shown), &DungeonMonsterView::Show);
}

}  // namespace dungeons
