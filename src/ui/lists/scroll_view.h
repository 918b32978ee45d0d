// Long lists with few objects: only enough cells to fill the view, which are reused for other items while the player
// scrolls. The list itself only knows the number of items:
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

  // Sets the class of the cells, if the layout doesn't define them.
  template <class TView>
  void UseCells() {
    element.MakeByDefault(engine::kKind<TView>);
  }
  void SetCellSize(glm::vec2 size);  // applies from the next reset on
  // Adds cells that exist in the layout. A list that reuses cells only creates missing ones.
  void AddCells(const std::vector<engine::SceneObject*>& instantiated);

  // Shows the start of a list with that number of items. `update` is called whenever a cell shows another item;
  // `created` is called first for each used cell, including reused ones. Without `reuseItems`, all cells are created
  // anew.
  void ResetList(int viewListCount, CellCallback update, CellCallback created = {}, bool reuseItems = false);
  void ClearList(bool isDestroy);
  // Called when a cell changes from one item to another, to release resources of the previous one.
  void SetOnUpdateCell(std::function<void(int before, int after)> told) { onUpdateCell = std::move(told); }

  // Scrolls an item to the middle, as far as the list allows. A negative index scrolls to the start.
  void MoveToTargetIndex(int targetIndex);
  glm::vec2 PositionOf(int index) const;  // the content's position with that item in the middle
  int IndexInMiddle() const;
  // Restores a position from GetContentPosition().
  void MoveToTargetPosition(glm::vec2 position);
  glm::vec2 GetContentPosition() const;
  float GetNodeSize() const;                                               // distance between two rows
  float StartPadding() const { return static_cast<float>(startPadding); }  // space before the first row
  float EndPadding() const { return static_cast<float>(endPadding); }      // space after the last row

  // Stops the updating of cells while scrolling.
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
    int index = 0;  // of the shown item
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
                                         engine::LaidOut{"null"}};  // explains why the list is empty; optional
  engine::Setting<float> cellWidth{this, "cellWidth", 300}, cellHeight{this, "cellHeight", 80};
  // Cells in each row, or in each column of a horizontal list.
  engine::Setting<int> constraintCount{this, "constraintCount", 1};
  // Maximum number of cells; 0 creates as many as are visible.
  engine::Setting<int> instantiateMaxCount{this, "instantiateMaxCount"};
  engine::Setting<bool> fitsColumns{this, "fitsColumns"};  // fits as many columns as possible and stretches them
  engine::Setting<bool> isScroll{this, "isScroll", true};
  // With one cell in each row, stretches it to the list's width.
  engine::Setting<bool> autoFittingFlag{this, "autoFittingFlag"};
  engine::Setting<int> cellPadding{this, "cellPadding", 40};  // distance between rows
  // Space before the first and after the last row.
  engine::Setting<int> startPadding{this, "startPadding"}, endPadding{this, "endPadding"};

  // Item i is in the cell with the index i % cellCount.
  std::vector<Cell> cells;
  int cellCount = 1;
  int viewListCount = 0;
  int firstRow = 0;         // first row with cells
  size_t createdCells = 0;  // number of cells passed to `createdCell`
  glm::vec2 filledRoom{0};  // view size for which cells were created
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
