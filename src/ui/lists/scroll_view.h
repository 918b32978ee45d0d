// Long lists with few objects: as many cells as can be seen, which move along while the player scrolls and show other
// items then. The list itself only knows how many items there are:
//
//   engine::Ref<ui::VerticalScrollView> players{this, "players"};
//
//   players->UseCells<PlayerRow>();
//   players->ResetList(count, [this](auto& cell, int index) { cell.template Get<PlayerRow>()->Show(data[index]); });
//
// ScrollListController shows a list of records this way.

#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <vector>

#include "engine/ui/layout_pass.h"
#include "engine/ui/widget.h"
#include "ui/lists/element_template.h"

namespace engine {
class ScrollArea;
}

namespace ui {

class ScrollView : public engine::Widget {
 public:
  using CellCallback = std::function<void(engine::SceneObject& cell, int index)>;

  ~ScrollView() override;

  // What the cells are where no layout says it.
  template <class TView>
  void UseCells() {
    element.MakeByDefault(engine::kKind<TView>);
  }
  void SetCellSize(glm::vec2 size);  // from the next reset on
  // Cells that stand in the layout already: a list that reuses items makes only those that it lacks.
  void AddCells(const std::vector<engine::SceneObject*>& instantiated);

  // Shows the start of a list of so many items. `update` fills a cell whenever it comes to show another one; each cell
  // that is used is first told to `created`, kept ones too. Without `reuseItems` all cells are new.
  void ResetList(int viewListCount, CellCallback update, CellCallback created = {}, bool reuseItems = false);
  void ClearList(bool isDestroy);
  // Tells when a cell leaves one item for another: time to release what was held for the first.
  void SetOnUpdateCell(std::function<void(int before, int after)> told) { onUpdateCell = std::move(told); }

  // Brings an item to the middle, as far as the list goes. Below zero is the start.
  void MoveToTargetIndex(int targetIndex);
  glm::vec2 PositionOf(int index) const;  // the content's, with that item in the middle
  int IndexInMiddle() const;
  // Back to where GetContentPosition() was.
  void MoveToTargetPosition(glm::vec2 position);
  glm::vec2 GetContentPosition() const;
  float GetNodeSize() const;                                               // from one row to the next
  float StartPadding() const { return static_cast<float>(startPadding); }  // before the first

  // Scrolling fills no cells meanwhile.
  void StopUpdate();
  void RestartUpdate();

  engine::ScrollArea& Area() const;

 protected:
  explicit ScrollView(engine::Axis axis);
  void Created() override;
  void LateUpdate() override;

 private:
  struct Cell {
    engine::Weak<engine::SceneObject> object;
    int index = 0;  // of the item that it shows
  };

  int Along() const { return static_cast<int>(axis); }
  int Across() const { return 1 - Along(); }
  glm::vec2 Room() const;
  int Columns() const;
  int CellCount() const;
  float Length() const;
  float Scrolled() const;
  float ScrolledTo(float position) const;
  glm::vec2 CellSize() const;
  void PrepareContent();
  bool MakeCell();
  void SetUpCell(Cell& cell, int index);
  void PlaceCell(const Cell& cell) const;
  void FillCells();
  void Follow();
  void ShowRows();

  const engine::Axis axis;
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  ElementTemplate element{this, "element"};
  engine::Ref<engine::SceneObject> empty{this, "empty", engine::Optional,
                                         engine::LaidOut{"null"}};  // says why there are no items, if the layout has it
  engine::Setting<float> cellWidth{this, "cellWidth", 300}, cellHeight{this, "cellHeight", 80};
  engine::Setting<int> constraintCount{this, "constraintCount", 1};       // cells in a row, or in a column
  engine::Setting<int> instantiateMaxCount{this, "instantiateMaxCount"};  // 0: as many as can be seen
  engine::Setting<bool> fitsColumns{this, "fitsColumns"};                 // as many as fit, stretched to fill a row
  engine::Setting<bool> isScroll{this, "isScroll", true};
  engine::Setting<bool> autoFittingFlag{this, "autoFittingFlag"};  // single cells span the list
  engine::Setting<int> cellPadding{this, "cellPadding", 40};       // between the rows, …
  engine::Setting<int> startPadding{this, "startPadding"}, endPadding{this, "endPadding"};  // … before and after them

  // The cell of item i is the one at i % cellCount.
  std::vector<Cell> cells;
  int cellCount = 1;
  int viewListCount = 0;
  int firstRow = 0;         // that has cells
  size_t createdCells = 0;  // that were told to `createdCell`
  glm::vec2 filledRoom{0};  // for which there are cells
  CellCallback createdCell, updateCell;
  std::function<void(int, int)> onUpdateCell;
  rx::SerialDisposable scrolling;
  bool isFollowing = false;
};

class VerticalScrollView : public ScrollView {
 public:
  VerticalScrollView() : ScrollView(engine::Axis::Vertical) {}
};

class HorizontalScrollView : public ScrollView {
 public:
  HorizontalScrollView() : ScrollView(engine::Axis::Horizontal) {}
};

}  // namespace ui
