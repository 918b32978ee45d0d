#include "ui/lists/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/log.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/values/rounding.h"
#include "schema/each_row.h"

namespace ui {
namespace {

using engine::RectTransform;

// Additional rows, which stay invisible until the content has moved by a whole row.
constexpr int kSpareRows = 2;
constexpr glm::vec2 kUpperLeft{0, 1};

// If showing an item throws, it is logged and its place stays empty.
void ShowItem(engine::SceneObject& cell, int index, const ScrollView::CellCallback& created,
              const ScrollView::CellCallback& update) {
  try {
    if (created) created(cell, index);
    if (update) update(cell, index);
  } catch (const engine::Cancelled&) {
    throw;
  } catch (...) {
    schema::LogLeftOut(nullptr);
    cell.SetActive(false);
  }
}

int DivideUp(int value, int by) { return (value + by - 1) / by; }

}  // namespace

ScrollView::ScrollView(engine::Axis axis) : axis(axis) {}
ScrollView::~ScrollView() = default;

engine::ScrollArea& ScrollView::Area() const { return *scrollRect; }

void ScrollView::SetCellSize(glm::vec2 size) {
  cellWidth = size.x;
  cellHeight = size.y;
}

void ScrollView::Created() {
  // Makes the space between cells draggable, too.
  engine::SceneObject& room = scrollRect->Viewport() ? scrollRect->Viewport()->Object() : scrollRect->Object();
  if (!room.Get<engine::Graphic>()) room.Add<engine::Image>().SetColor(engine::kClear);
  // don't show the text for an empty list while items are still loading.
  if (empty && !isFollowing) empty->SetActive(false);
}

// A list in a box gets its size from the layout pass, possibly after it was filled.
void ScrollView::LateUpdate() {
  if (isFollowing && Room() != filledRoom) Follow();
}

// ---- Measurements.

glm::vec2 ScrollView::Room() const {
  const RectTransform* const viewport = scrollRect->Viewport();
  return viewport ? viewport->Size() : scrollRect->Rectangle().Size();
}

int ScrollView::Columns() const {
  if (!fitsColumns) return std::max(1, constraintCount.Get());
  const float cell = glm::vec2(cellWidth.Get(), cellHeight.Get())[Across()] + static_cast<float>(cellPadding);
  return std::max<int>(1, engine::TruncateTo<int16_t>(Room()[Across()] / std::max(1.f, cell)));
}

float ScrollView::GetNodeSize() const {
  return std::max(1.f, glm::vec2(cellWidth.Get(), cellHeight.Get())[Along()] + static_cast<float>(cellPadding));
}

int ScrollView::CellCount() const {
  if (instantiateMaxCount > 0) return DivideUp(instantiateMaxCount, Columns()) * Columns();
  const float rows = Room()[Along()] / GetNodeSize();
  return Columns() * (engine::TruncateTo<int16_t>(rows) + kSpareRows);
}

float ScrollView::Length() const {
  const int rows = DivideUp(viewListCount, Columns());
  const float all = static_cast<float>(rows) * GetNodeSize() - static_cast<float>(rows > 0 ? cellPadding : 0);
  return std::max(1.f, all + static_cast<float>(startPadding + endPadding));
}

glm::vec2 ScrollView::CellSize() const {
  glm::vec2 size(cellWidth.Get(), cellHeight.Get());
  if (autoFittingFlag && Columns() == 1) size[Across()] = Room()[Across()];
  if (fitsColumns)
    size[Across()] =
        (Room()[Across()] - static_cast<float>(cellPadding * (Columns() + 1))) / static_cast<float>(Columns());
  return size;
}

// The content moves up or to the left to show later items.
glm::vec2 ScrollView::GetContentPosition() const { return scrollRect->Content()->AnchoredPosition(); }

float ScrollView::Scrolled() const {
  const glm::vec2 position = GetContentPosition();
  return axis == engine::Axis::Vertical ? position.y : -position.x;
}

float ScrollView::ScrolledTo(float position) const {
  const float hidden = Length() - Room()[Along()];
  return std::clamp(position, 0.f, std::max(0.f, hidden));
}

// ---- Cells.

void ScrollView::PrepareContent() {
  scrollRect->SetDirections(isScroll && axis == engine::Axis::Horizontal, isScroll && axis == engine::Axis::Vertical);
  RectTransform& content = *scrollRect->Content();
  // The list positions the cells itself, so disable other arrangements.
  for (engine::Component* const component : content.Object().Components()) {
    if (dynamic_cast<engine::LayoutController*>(component)) component->Destroy();
  }
  glm::vec2 size = Room();
  size[Along()] = Length();
  content.SetPlace({kUpperLeft, kUpperLeft, kUpperLeft, {0, 0}, size});
  scrollRect->SetVelocity({0, 0});
}

void ScrollView::AddCells(const std::vector<engine::SceneObject*>& instantiated) {
  for (engine::SceneObject* const cell : instantiated) {
    if (std::ranges::none_of(cells, [cell](const Cell& known) { return known.object == cell; }))
      cells.push_back({cell});
  }
}

bool ScrollView::MakeCell() {
  if (!element.Get()) {
    engine::LogError("`createPrefab` is null.");
    return false;
  }
  cells.push_back({engine::Instantiate(*element, &scrollRect->Content()->Object()).Object()});
  return true;
}

void ScrollView::SetUpCell(Cell& cell, int index) {
  cell.index = index;
  cell.object->SetName("Cell" + std::to_string(index));
  cell.object->SetParent(&scrollRect->Content()->Object());
  RectTransform::Of(*cell.object).SetPlace({kUpperLeft, kUpperLeft, kUpperLeft, {0, 0}, CellSize()});
  PlaceCell(cell);
  cell.object->SetActive(true);
}

void ScrollView::PlaceCell(const Cell& cell) const {
  const float size = CellSize()[Across()], room = Room()[Across()];
  const auto columns = static_cast<float>(Columns());
  const float gap = std::max(0.f, room - size * columns) / (columns + 1);
  glm::vec2 place;
  place[Along()] = static_cast<float>(cell.index / Columns()) * GetNodeSize() + static_cast<float>(startPadding);
  place[Across()] = gap + static_cast<float>(cell.index % Columns()) * (gap + size);
  RectTransform::Of(*cell.object).SetAnchoredPosition({place.x, -place.y});
}

void ScrollView::ResetList(int count, CellCallback update, CellCallback created, bool reuseItems) {
  ClearList(!reuseItems);
  viewListCount = std::max(0, count);
  updateCell = std::move(update);
  createdCell = std::move(created);
  if (empty) empty->SetActive(viewListCount == 0);
  engine::LayoutNow(Object());
  FillCells();
  RestartUpdate();
}

void ScrollView::FillCells() {
  filledRoom = Room();
  cellCount = CellCount();
  firstRow = 0;
  PrepareContent();
  const auto used = static_cast<size_t>(std::min(cellCount, viewListCount));
  for (size_t slot = 0; slot < used; ++slot) {
    if (slot == cells.size() && !MakeCell()) break;
    const int index = static_cast<int>(slot), before = cells[slot].index;
    SetUpCell(cells[slot], index);
    engine::SceneObject& cell = *cells[slot].object;
    const bool isNew = slot >= createdCells;
    createdCells = std::max(createdCells, slot + 1);
    if (!isNew && before != index && onUpdateCell) onUpdateCell(before, index);
    ShowItem(cell, index, isNew ? createdCell : nullptr, updateCell);
  }
  for (size_t spare = used; spare < cells.size(); ++spare) cells[spare].object->SetActive(false);
}

void ScrollView::ClearList(bool isDestroy) {
  StopUpdate();
  viewListCount = 0;
  createdCells = 0;
  std::erase_if(cells, [](const Cell& cell) { return !cell.object; });
  for (const Cell& cell : cells) isDestroy ? cell.object->Destroy() : cell.object->SetActive(false);
  if (isDestroy) cells.clear();
  PrepareContent();
}

// ---- Scrolling.

void ScrollView::StopUpdate() {
  scrolling.Clear();
  isFollowing = false;
}

void ScrollView::RestartUpdate() {
  isFollowing = true;
  scrolling = scrollRect->ObserveScroll().Subscribe([this](auto) { Follow(); });
  ShowRows();
}

void ScrollView::Follow() {
  if (Room() == filledRoom) return ShowRows();
  // The list's size has changed, so it shows another number of rows.
  const glm::vec2 position = GetContentPosition();
  FillCells();
  MoveToTargetPosition(position);
}

void ScrollView::ShowRows() {
  // Number of rows that are scrolled out of view.
  const float passed = (Scrolled() - static_cast<float>(startPadding)) / GetNodeSize();
  const int lastFirstRow = DivideUp(std::max(0, viewListCount - cellCount), Columns());
  // A row moves to the other end when the row beyond it is invisible, too, and returns when it becomes visible again.
  if (passed > static_cast<float>(firstRow + 1))
    firstRow = std::min(engine::TruncateTo<int>(std::ceil(passed)) - 1, lastFirstRow);
  else if (passed < static_cast<float>(firstRow))
    firstRow = std::max(engine::TruncateTo<int>(std::floor(passed)), 0);

  const int first = firstRow * Columns(), end = std::min(first + cellCount, viewListCount);
  for (int index = first; index < end; ++index) {
    const auto slot = static_cast<size_t>(index % cellCount);
    if (slot >= cells.size() || cells[slot].index == index || !cells[slot].object) continue;
    const int before = std::exchange(cells[slot].index, index);
    PlaceCell(cells[slot]);
    if (onUpdateCell) onUpdateCell(before, index);
    cells[slot].object->SetActive(true);  // hidden if the previous item couldn't be shown
    ShowItem(*cells[slot].object, index, {}, updateCell);
  }
}

void ScrollView::MoveToTargetIndex(int index) {
  if (index >= viewListCount)
    return engine::LogError(engine::Format("index out of range. {0}/{1}.", index, viewListCount - 1));
  MoveToTargetPosition(PositionOf(index));
}

glm::vec2 ScrollView::PositionOf(int index) const {
  const float start =
      static_cast<float>(std::max(0, index) / Columns()) * GetNodeSize() + static_cast<float>(startPadding);
  const float above = (Room()[Along()] - GetNodeSize()) / 2;
  const float scrolled = ScrolledTo(start - above);
  glm::vec2 position = GetContentPosition();
  position[Along()] = axis == engine::Axis::Vertical ? scrolled : -scrolled;
  return position;
}

int ScrollView::IndexInMiddle() const {
  const float middle = Scrolled() + Room()[Along()] / 2 - static_cast<float>(startPadding);
  const int row = engine::TruncateTo<int>(std::floor(middle / GetNodeSize()));
  return std::clamp(row * Columns(), 0, std::max(0, viewListCount - 1));
}

void ScrollView::MoveToTargetPosition(glm::vec2 position) {
  // Limit the position, as the list may have become shorter.
  float& along = position[Along()];
  along = axis == engine::Axis::Vertical ? ScrolledTo(along) : -ScrolledTo(-along);
  scrollRect->SetVelocity({0, 0});
  if (glm::distance(position, GetContentPosition()) < 1e-5f) return;
  scrollRect->Content()->SetAnchoredPosition(position);
  RestartUpdate();
}

}  // namespace ui
