#include "features/home/housing/placement/roriz_placement_view.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/home/housing/placement/placement_flows.h"
#include "features/home/housing/room/roriz_room.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "features/home/housing/rules/roriz_item_repository.h"
#include "scene/back_key_event.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace home {
namespace {

// Wallpaper, floor and rug have the same centre, so their markers are moved apart.
glm::vec3 MarkerOffset(RorizInteriorAreaType area) {
  using enum RorizInteriorAreaType;
  if (area == WallPaper) return {-4.25f, 4.2f, 5};
  if (area == FloorBoard) return {-2.6f, 0, -1.4f};
  if (area == SpecialFloor) return {1.2f, 0, -1.4f};
  return area == TableSet ? glm::vec3(0, 0.7f, 0) : glm::vec3(0);
}

}  // namespace

void RorizSettingIconButtonView::Show(const char* glyph, bool isOccupied, bool isLocked, engine::DateTime returnsAt) {
  returnDate = returnsAt;
  icon->SetSprite(engine::Glyph(glyph));
  icon->SetColor(engine::ThemeColor(isLocked ? "muted" : "heading"));
  rootLock->SetActive(isLocked);
  rootEmpty->SetActive(!isLocked && !isOccupied);
  rootTimer->SetActive(returnDate > app::AppDateTime::Now());
  Update();
}

void RorizSettingIconButtonView::Update() {
  if (!rootTimer->IsActive()) return;
  const auto seconds = static_cast<int64_t>(std::max((returnDate - app::AppDateTime::Now()).TotalSeconds(), 0.0));
  textTimer->SetText(seconds >= 3600 ? RemainingTimeText(seconds)
                                     : engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

void RorizPlacementView::Created() {
  content->SetActive(false);
  RunOn(tapped.Observe(), [this](uint32_t place) { return Change(place); });
  subscriptions << back->ObserveClick().Subscribe([this](auto) { isFinished = true; });
}

engine::Task<bool> RorizPlacementView::RunAsync(RorizRoom& shownRoom, RorizConstants::ViewMode mode,
                                                bool isTutorialRoom) {
  room = shownRoom;
  isTutorial = isTutorialRoom;
  isInterior = mode == RorizConstants::ViewMode::InteriorSetting;
  isFinished = false;
  isSettingGoods = false;
  title->SetText(isInterior ? app::Term("Field/Rearrange") : app::Term("Field/GoodsInstallation"));
  quantityRoot->SetActive(!isInterior);
  content->SetActive(true);
  if (isInterior)
    AddInteriorMarkers();
  else
    AddSummonItemMarkers();
  Refresh();

  const rx::Guard backKey(scene::BackKeyEvent::RedirectTo(*back));
  co_await engine::Until([this] { return isFinished && !isChanging; });
  content->SetActive(false);
  for (const auto& [place, shown] : std::exchange(markers, {})) {
    if (shown) shown->Object().Destroy();
  }
  co_return isSettingGoods;
}

void RorizPlacementView::AddMarker(uint32_t place, engine::SceneObject& anchor, const glm::vec3& offset) {
  auto& added = engine::InstantiateChild(*marker, *markerRoot);
  added.Object().SetName("place" + std::to_string(place));
  added.Follow(anchor, offset);
  added.Subscriptions() << added.Button().ObserveClick().Subscribe([this, place](auto) { tapped.OnNext(place); });
  markers[place] = added;
}

void RorizPlacementView::AddInteriorMarkers() {
  for (const InteriorArea& area : InteriorAreas())
    AddMarker(static_cast<uint32_t>(area.type), room->Stage().GetInteriorPosition(area.type), MarkerOffset(area.type));
}

void RorizPlacementView::AddSummonItemMarkers() {
  constexpr RorizSummonItemType kTutorialSlot = 101;
  for (const RorizSummonItemType slot : SummonItemSlots())
    AddMarker(slot, room->Stage().GetSummonItemPosition(slot), {});
  RorizSettingIconButtonView& taught = *markers[kTutorialSlot];
  taught.Subscriptions() << ui::TutorialEventMaker::BindToButton(
      taught.Button(), ui::TutorialEvCode::Field_RorizGoodsPositionIconS1Button);
}

void RorizPlacementView::Refresh() {
  const RorizItemRepository items(app::StoredContext::Instance());
  for (const auto& [place, shown] : markers) {
    if (isInterior) {
      const auto area = static_cast<RorizInteriorAreaType>(place);
      const bool isOccupied = room->GetInterior(area) != nullptr;
      const bool canChange = (isOccupied && IsRemovable(area)) || items.IsHaveInterior(area);
      shown->Show(KindOf(ConvertType(area)).glyph, isOccupied, !canChange);
    } else {
      const bool isOccupied = room->GetSummonItem(place) != nullptr;
      const SummonItemChangeCondition condition = room->GetItemChangeCondition(place);
      const bool canChange = condition.isChange && (isOccupied || items.IsHaveSummonItem(SizeOfSlot(place)));
      shown->Show(KindOf(SizeOfSlot(place)).glyph, isOccupied, !canChange, condition.returnDate);
    }
  }
  for (size_t i = 0; i < quantities.size(); ++i) quantities[i]->Show(static_cast<SummonItemSize>(i + 1));
}

engine::Task<> RorizPlacementView::Change(uint32_t place) {
  isChanging = true;
  const rx::Guard done([self = engine::Weak(*this)] {
    if (self) self->isChanging = false;
  });
  if (isInterior) {
    co_await ChooseInterior(room, static_cast<RorizInteriorAreaType>(place));
  } else if (co_await ChooseSummonItem(room, place, isTutorial)) {
    isSettingGoods = !isTutorial;
    isFinished |= isTutorial;
  }
  if (room) Refresh();
}

}  // namespace home
