#include "features/home/housing/rules/roriz_areas.h"

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "features/home/housing/rules/roriz_constants.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/stored_data.pb.h"

namespace home {
namespace {

using Area = RorizInteriorAreaType;

constexpr InteriorArea kInteriorAreas[] = {
    {Area::WallPaper, "wall"},        {Area::FloorBoard, "floor"},     {Area::TableSet, "table"},
    {Area::SpecialFloor, "special1"}, {Area::WallMedium_1, "middle1"}, {Area::WallMedium_2, "middle2"},
    {Area::WallMedium_3, "middle3"},  {Area::WallMedium_4, "middle4"}, {Area::WallMedium_5, "middle5"},
    {Area::WallSmall_1, "small1"},    {Area::WallSmall_2, "small2"},   {Area::WallSmall_3, "small3"},
    {Area::WallSmall_4, "small4"},    {Area::WallSmall_5, "small5"},   {Area::WallSmall_6, "small6"},
};

constexpr struct AreaRange {
  Area first, last;
  FurnitureType accepted;
} kAreaRanges[] = {
    {Area::WallPaper, Area::WallPaper, proto::RorizFurnitureType::WallPaper},
    {Area::FloorBoard, Area::FloorBoard, proto::RorizFurnitureType::FloorBoard},
    {Area::TableSet, Area::TableSet, proto::RorizFurnitureType::TableSet},
    {Area::Corner_1, Area::Corner_2, proto::RorizFurnitureType::Corner},
    {Area::Floor_1, Area::Floor_6, proto::RorizFurnitureType::Floor},
    {Area::SpecialFloor, Area::SpecialFloor, proto::RorizFurnitureType::SpecialFloor},
    {Area::WallMedium_1, Area::WallMedium_5, proto::RorizFurnitureType::WallMedium},
    {Area::WallSmall_1, Area::WallSmall_13, proto::RorizFurnitureType::WallSmall},
};

FurnitureType AcceptedType(Area area) {
  for (const AreaRange& range : kAreaRanges) {
    if (range.first <= area && area <= range.last) return range.accepted;
  }
  return proto::RorizFurnitureType::None;
}

constexpr RorizSummonItemType kSummonItemSlots[] = {301, 302, 303, 304, 101, 102, 201, 202, 401,
                                                    203, 204, 402, 205, 206, 403, 207, 208, 404};

}  // namespace

std::span<const InteriorArea> InteriorAreas() { return kInteriorAreas; }

FurnitureType ConvertType(Area area) {
  const bool isUnbuilt = Area::Corner_1 <= area && area <= Area::Floor_6;
  return isUnbuilt ? proto::RorizFurnitureType::None : AcceptedType(area);
}

bool EnableSetting(Area area, FurnitureType type) {
  const FurnitureType accepted = AcceptedType(area);
  if (accepted == proto::RorizFurnitureType::WallMedium && type == proto::RorizFurnitureType::WallSmall) return true;
  return accepted != proto::RorizFurnitureType::None && type == accepted;
}

bool IsRemovable(Area area) { return EnableSetting(area, proto::RorizFurnitureType::WallSmall); }

puser::RorizFurnitureSetting StoredFurnitureSetting(const app::StoredContext& stored) {
  const auto record = app::FindRecord(stored.Get<proto::StoredRorizFurnitureSetting>(), RorizConstants::RoomId);
  return record ? *record : puser::RorizFurnitureSetting();
}

// The fields of a preset have the same names as those of a setting.
puser::RorizFurnitureSetting PresetFurnitureSetting(uint32_t presetId) {
  const pmaster::RorizRoomPreset& preset = *master::Find<pmaster::RorizRoomPreset>(presetId);
  puser::RorizFurnitureSetting setting;
  for (int i = 0; i < setting.descriptor()->field_count(); ++i) {
    const auto* const field = setting.descriptor()->field(i);
    if (const auto* const source = preset.descriptor()->FindFieldByName(field->name()))
      setting.GetReflection()->SetUInt32(&setting, field, preset.GetReflection()->GetUInt32(preset, source));
  }
  return setting;
}

puser::RorizFurnitureSetting RorizInteriorSettings(const puser::RorizFurnitureSetting& setting) {
  const auto event = master::AprilFoolMaster::FindInSession();
  if (!event || !master::Find<pmaster::RorizRoomPreset>(event->roriz_room_preset_id())) return setting;
  return PresetFurnitureSetting(event->roriz_room_preset_id());
}

std::span<const RorizSummonItemType> SummonItemSlots() { return kSummonItemSlots; }

SummonItemSize SizeOfSlot(RorizSummonItemType slot) {
  const bool exists = std::ranges::find(kSummonItemSlots, slot) != std::end(kSummonItemSlots);
  return exists ? static_cast<SummonItemSize>(slot / 100) : proto::RorizItemType::None;
}

std::vector<RorizSummonItemType> ConflictingSlots(RorizSummonItemType slot) {
  const auto row = master::Find<pmaster::RorizItemArea>(slot);
  if (!row) return {};
  std::vector slots{row->except_roriz_item_area_id_1(), row->except_roriz_item_area_id_2(),
                    row->except_roriz_item_area_id_3()};
  std::erase(slots, 0u);
  return slots;
}

uint32_t SummonItemLimit(SummonItemSize size) {
  constexpr uint32_t kDefaults[] = {2, 4, 4, 1};
  if (size < proto::RorizItemType::Small || size > proto::RorizItemType::Large) return 0;
  return master::MasterUtil::GetConstantValue<uint32_t>("roriz_item_set_max_count_" + std::to_string(size),
                                                        kDefaults[size - 1]);
}

std::vector<puser::RorizItemArea> StoredItemAreas(const app::StoredContext& stored) {
  std::vector<puser::RorizItemArea> areas;
  for (const auto& [key, area] : stored.Get<proto::StoredRorizItemArea>()) {
    if (key >> 16 == RorizConstants::RoomId) areas.push_back(*area);
  }
  return areas;
}

std::vector<RorizVisit> VisitsOf(const puser::RorizItemArea& area) {
  std::vector<RorizVisit> visits{
      {1, area.roriz_visitor_lineup_id_1(), area.received_flag1() != 0, area.lineup_return_at1()},
      {2, area.roriz_visitor_lineup_id_2(), area.received_flag2() != 0, area.lineup_return_at2()},
      {3, area.roriz_visitor_lineup_id_3(), area.received_flag3() != 0, area.lineup_return_at3()},
  };
  std::erase_if(visits, [](const RorizVisit& visit) { return visit.lineupId == 0; });
  return visits;
}

}  // namespace home
