#include "features/dungeons/tower/dungeon_tower_floor_list_item_view.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/canvas.h"
#include "pmaster/monster.pb.h"

namespace dungeons {

void DungeonTowerFloorListItemView::SetFloor(const DungeonTowerFloor& floor, const DungeonTowerFriends& friends) {
  using enum DungeonTowerFloorStatus;
  floorNumberText->SetText(app::Term("Tower/FloorNumber", floor.number));
  challengingFloor->SetActive(floor.status == Challenging);
  clearedFloor->SetActive(floor.status == Cleared);
  floorNumberLockObject->SetActive(floor.status == Lock);
  sweepEffect->SetActive(false);

  const auto& appearing = *floor.stage->AppearanceMonsters();
  const auto boss =
      std::ranges::find_if(appearing.Monsters(), [&](const auto* monster) { return appearing.IsBoss(*monster); });
  const bool hasBoss = boss != appearing.Monsters().end();
  bossMonsterView->Object().SetActive(hasBoss);
  if (hasBoss) bossMonsterView->Show({*boss, true, false});

  const size_t shown = std::min(friends.size(), friendIcons.size());
  for (size_t i = 0; i < friendIcons.size(); ++i) {
    friendIcons[i]->Object().SetActive(i < shown);
    if (i >= shown) continue;
    friendIcons[i]->LoadPlayer(friends[friends.size() - shown + i]);
    friendIcons[i]->Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(1 - 0.2f * static_cast<float>(shown - 1 - i));
  }
}

void DungeonTowerFloorListItemView::Follow(const rx::Observable<uint32_t>& selected,
                                           const rx::Observable<uint32_t>& swept, uint32_t number,
                                           const std::function<void()>& onTap) {
  bindings.Clear();
  bindings << selected.Subscribe([this, number](uint32_t floor) { selectedObj->SetActive(floor == number); });
  bindings << swept.Subscribe([this, number](uint32_t floor) { afterSweepClearedFloor->SetActive(floor >= number); });
  // A running sweep selects each floor before it marks it.
  bindings << swept.Skip(1).Subscribe([this, number](uint32_t floor) {
    if (floor == number && selectedObj->IsActive()) sweepEffect->SetActive(true);
  });
  bindings << button->ObserveClick().Subscribe([onTap](auto) { onTap(); });
}

}  // namespace dungeons
