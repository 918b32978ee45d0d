// The scrolling list of a mode's areas.

#pragma once

#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/dungeon_area.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

class DungeonAreaListView : public engine::Component {
 public:
  // Scrolls to the list's saved position, or else to its target area, which then counts as selected.
  void SetDungeonAreaList(const DungeonAreaList& list);
  void MoveToTargetId(uint32_t areaId);
  glm::vec2 GetScrollPosition() const { return scrollView->GetContentPosition(); }

  rx::Observable<AreaPtr> SelectDungeonArea() const { return selected; }

 private:
  engine::Ref<engine::Text> contentsDescriptionText{this, "contentsDescriptionText"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  std::vector<AreaPtr> areas;
  rx::Subject<AreaPtr> selected;
  rx::CompositeDisposable taps;
};

}  // namespace dungeons
