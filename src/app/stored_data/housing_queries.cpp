#include "app/stored_data/housing_queries.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/names.h"
#include "proto/stored_data.pb.h"

namespace app {

using google::protobuf::FieldDescriptor;
using puser::RorizFurnitureSetting;
using enum RorizInteriorAreaType;

namespace {

constexpr RorizInteriorAreaType kAreas[] = {WallPaper,    FloorBoard,   TableSet,     SpecialFloor, WallMedium_1,
                                            WallMedium_2, WallMedium_3, WallMedium_4, WallMedium_5, WallSmall_1,
                                            WallSmall_2,  WallSmall_3,  WallSmall_4,  WallSmall_5,  WallSmall_6};

// The record's fields have the order of `kAreas`.
const FieldDescriptor* SlotOf(RorizInteriorAreaType area) {
  const auto found = std::ranges::find(kAreas, area);
  if (found == std::end(kAreas))
    throw engine::InvalidOperation("Not Undefined enum.RorizInteriorAreaType: " + engine::EnumName(area));
  const int first = RorizFurnitureSetting::kWallPaperItemIdFieldNumber;
  return RorizFurnitureSetting::descriptor()->FindFieldByNumber(first + static_cast<int>(found - kAreas));
}

}  // namespace

uint32_t GetItem(const RorizFurnitureSetting& room, RorizInteriorAreaType area) {
  return room.GetReflection()->GetUInt32(room, SlotOf(area));
}
void SetItem(RorizFurnitureSetting& room, RorizInteriorAreaType area, uint32_t itemId) {
  room.GetReflection()->SetUInt32(&room, SlotOf(area), itemId);
}
std::vector<uint32_t> ToArray(const RorizFurnitureSetting& room) {
  std::vector<uint32_t> items;
  for (const auto area : kAreas) items.push_back(GetItem(room, area));
  return items;
}

uint32_t GetSummonItem(const StoredContext& stored, uint32_t place) {
  constexpr uint32_t kFirstRoom = 1 << 16;  // the key combines the room's number and the place
  const auto item = FindRecord(stored.Get<proto::StoredRorizItemArea>(), kFirstRoom | place);
  return item ? item->item_id() : 0;
}

RecordPtr<puser::RorizAp> GetRorizAp(const StoredContext& stored) {
  return FindRecord(stored.Get<proto::StoredRorizAp>(), 1);
}

}  // namespace app
