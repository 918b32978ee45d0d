#include "features/dungeons/menu/area_list/dungeon_area_list_view.h"

#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"

namespace dungeons {
namespace {

// A short list has tall cards, with larger pictures and the rewards.
bool HasTallCards(size_t areas) { return areas <= 3; }

}  // namespace

void DungeonAreaListView::SetDungeonAreaList(const DungeonAreaList& list) {
  areas = list.details;
  contentsDescriptionText->SetText(list.description);

  const bool isTall = HasTallCards(areas.size());
  const auto fill = [this, isTall](engine::SceneObject& cell, int index) {
    auto& card = *cell.Get<DungeonAreaListItemView>();
    card.SetDungeonArea(engine::At(areas, index));
    if (isTall) card.ShowRewards();
  };
  const auto bind = [this](engine::SceneObject& cell, int) {
    taps << cell.Get<DungeonAreaListItemView>()->OnTap().Subscribe(
        [this](const AreaPtr& area) { selected.OnNext(area); });
  };
  taps.Clear();
  scrollView->UseCells<DungeonAreaListItemView>();
  scrollView->SetCellSize({0, isTall ? 264 : 150});
  scrollView->ResetList(static_cast<int>(areas.size()), fill, bind, true);

  if (list.targetScrollPosition != glm::vec2(0))
    scrollView->MoveToTargetPosition(list.targetScrollPosition);
  else
    MoveToTargetId(list.targetAreaId);
  if (const auto target = FindArea(areas, list.targetAreaId)) selected.OnNext(target);
}

void DungeonAreaListView::MoveToTargetId(uint32_t areaId) {
  const auto target = std::ranges::find(areas, areaId, &DungeonArea::Id);
  if (target != areas.end()) scrollView->MoveToTargetIndex(static_cast<int>(target - areas.begin()));
}

}  // namespace dungeons
