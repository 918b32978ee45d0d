#include "features/home/housing/rules/roriz_item_repository.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "master/look_up.h"
#include "master/queries/housing.h"
#include "pmaster/item.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/stored_data.pb.h"

namespace home {

using Category = proto::ItemCategory;

uint32_t HousingTypeOf(const pmaster::Item& item) {
  if (item.type() == Category::RorizFurniture) {
    const auto furniture = master::RorizFurnitureMaster::FindById(item.id());
    return furniture ? furniture->type() : 0;
  }
  const auto summonItem = master::RorizItemMaster::FindById(item.id());
  return summonItem ? summonItem->type() : 0;
}

std::vector<uint32_t> RorizItemRepository::PlacedItemIds() const {
  std::vector<uint32_t> ids = app::ToArray(StoredFurnitureSetting(stored));
  for (const auto& [key, area] : stored.Get<proto::StoredRorizItemArea>()) ids.push_back(area->item_id());
  return ids;
}

std::vector<RorizItemRepository::Data> RorizItemRepository::GetList(Category::Enum category) const {
  const std::vector<uint32_t> placed = PlacedItemIds();
  std::vector<Data> list;
  for (const auto& [key, owned] : stored.Get<proto::StoredItem>()) {
    const auto item = master::Find<pmaster::Item>(owned->item_id());
    if (!item || static_cast<int>(item->type()) != category || owned->quantity() == 0) continue;
    const auto placedCount = static_cast<uint32_t>(std::ranges::count(placed, item->id()));
    list.push_back({&*item, static_cast<int>(HousingTypeOf(*item)), owned->quantity(), placedCount});
  }
  std::ranges::sort(list, {}, [](const Data& data) { return data.item->id(); });
  return list;
}

bool RorizItemRepository::IsHaveLight() const { return !GetList(Category::RorizApItem).empty(); }

bool RorizItemRepository::IsHaveSummonItem(SummonItemSize size) const {
  return std::ranges::any_of(GetList(Category::RorizItem),
                             [size](const Data& data) { return data.type == size && data.GetQuantityFree() > 0; });
}

bool RorizItemRepository::IsHaveInterior(RorizInteriorAreaType area) const {
  return std::ranges::any_of(GetList(Category::RorizFurniture), [area](const Data& data) {
    return EnableSetting(area, static_cast<FurnitureType>(data.type)) && data.GetQuantityFree() > 0;
  });
}

uint32_t RorizItemRepository::PlacedCount(SummonItemSize size) const {
  uint32_t count = 0;
  for (const Data& data : GetList(Category::RorizItem)) count += data.type == size ? data.settingQuantity : 0;
  return count;
}

bool RorizItemRepository::CanSetSummonItem(RorizSummonItemType slot) const {
  const SummonItemSize size = SizeOfSlot(slot);
  const uint32_t placed = PlacedCount(size), limit = SummonItemLimit(size);
  return placed < limit || (placed == limit && app::GetSummonItem(stored, slot) != 0);
}

std::vector<RorizSelectUseItemData> RorizItemRepository::CreateItemList(Category::Enum category, uint32_t type) const {
  if (category == Category::RorizApItem) return CreateApItemList();
  const bool isFurniture = category == Category::RorizFurniture;
  if (!isFurniture && category != Category::RorizItem)
    throw engine::ArgumentError("Invalid Proto.ItemCategory! " + Category::Enum_Name(category), "category");

  const auto area = static_cast<RorizInteriorAreaType>(type);
  std::vector<RorizSelectUseItemData> entries;
  for (const Data& data : GetList(category)) {
    const bool fits =
        isFurniture ? EnableSetting(area, static_cast<FurnitureType>(data.type)) : data.type == SizeOfSlot(type);
    if (fits && data.GetQuantityFree() > 0) entries.push_back({data.item, type, false, data.GetQuantityFree()});
  }
  const uint32_t placedId =
      isFurniture ? app::GetItem(StoredFurnitureSetting(stored), area) : app::GetSummonItem(stored, type);
  if (const auto placed = master::Find<pmaster::Item>(placedId)) entries.push_back({&*placed, type, true, 1});
  return entries;
}

std::vector<RorizSelectUseItemData> RorizItemRepository::CreateApItemList() const {
  const uint32_t burning = ApStateOf(stored) == ApState::Burning ? app::GetRorizAp(stored)->item_id() : 0;
  std::vector<RorizSelectUseItemData> entries;
  for (const Data& data : GetList(Category::RorizApItem))
    entries.push_back({data.item, 0, burning == data.item->id(), data.haveQuantity});
  return entries;
}

rx::Observable<rx::Unit> RorizItemRepository::ObserveUpdate() const { return stored.ObserveStoredDataDelta().AsUnit(); }

}  // namespace home
