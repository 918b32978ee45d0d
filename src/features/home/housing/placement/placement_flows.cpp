#include "features/home/housing/placement/placement_flows.h"

#include "app/stored_data/stored_context.h"
#include "features/home/housing/placement/select_item_dialog.h"
#include "features/home/housing/room/roriz_model.h"
#include "features/home/housing/room/roriz_room.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "master/queries/items.h"
#include "net/api/roriz_api.h"
#include "pmaster/item.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace home {
namespace {

using app::Term;

// Returns the question before a change that sends visitors or other items away; empty if it doesn't.
std::string SummonItemWarning(const RorizRoom& room, RorizSummonItemType slot, bool isRemoval) {
  const RorizSummonItem* const current = room.GetSummonItem(slot);
  const bool hasVisitor = current && current->IsExistsCharaAny();
  if (isRemoval) return hasVisitor ? Term("Field/RemoveItemMessageByChara") : Term("Field/RemoveItemMessage");
  const auto conflicting = room.GetSummonItemInConflictArea(slot);
  if (std::ranges::any_of(conflicting, &RorizSummonItem::IsExistsCharaAny))
    return Term("Field/ExchangeItemMessageByConflictAreaAndChara");
  if (!conflicting.empty()) return Term("Field/ExchangeItemMessageByConflictArea");
  return hasVisitor ? Term("Field/ExchangeItemMessage").ToString() : "";
}

}  // namespace

engine::Task<> ChooseApItem(bool isTutorial) {
  const RorizChoice choice = co_await SelectUseItem(proto::ItemCategory::RorizApItem, 0, isTutorial);
  if (!choice) co_return;
  // The tutorial blocks taps on the question.
  const bool isBurning = !isTutorial && ApStateOf(app::StoredContext::Instance()) == ApState::Burning;
  if (isBurning && !co_await ui::Confirm(Term("Field/ExchangeAPItemMessage"))) co_return;

  co_await net::RorizApi::ApItemSetAsync(RorizConstants::RoomId, choice->item->id());
  ui::GeneralMessage::Instance().PostFront(Term("Field/SettingAPItemMessage", master::ItemName(*choice->item)));
  ui::TutorialEventSystem::Notify(ui::TutorialEvCode::Field_RorizSelectUseApItemCompleted);
  if (!isTutorial) RorizLocalPush::Send(false);
}

engine::Task<> ChooseInterior(engine::Weak<RorizRoom> room, RorizInteriorAreaType area) {
  const RorizChoice choice =
      co_await SelectUseItem(proto::ItemCategory::RorizFurniture, static_cast<uint32_t>(area), false);
  if (!choice) co_return;
  if (choice->isSetting) {
    if (!IsRemovable(area)) co_return co_await ui::Inform(Term("Field/RemoveInteriorErrorMessage"));
    if (!co_await ui::Confirm(Term("Field/RemoveInteriorMessage"))) co_return;
  }

  const uint32_t itemId = choice->isSetting ? 0 : choice->item->id();
  puser::RorizFurnitureSetting setting = StoredFurnitureSetting(app::StoredContext::Instance());
  app::SetItem(setting, area, itemId);
  const std::vector<uint32_t> itemIds = app::ToArray(setting);
  co_await net::RorizApi::FurnitureSetAsync(RorizConstants::RoomId, itemIds);
  co_await OrCancel(room).ChangeInterior(itemId, area);
  if (itemId != 0)
    ui::GeneralMessage::Instance().Post(Term("Field/SettingInteriorMessage", master::ItemName(*choice->item)));
}

engine::Task<bool> ChooseSummonItem(engine::Weak<RorizRoom> room, RorizSummonItemType slot, bool isTutorial) {
  const RorizChoice choice = co_await SelectUseItem(proto::ItemCategory::RorizItem, slot, isTutorial);
  if (!choice) co_return false;
  const std::string warning = SummonItemWarning(OrCancel(room), slot, choice->isSetting);
  if (!warning.empty() && !co_await ui::Confirm(warning)) co_return false;

  const uint32_t itemId = choice->isSetting ? 0 : choice->item->id();
  co_await net::RorizApi::ItemSetAsync(RorizConstants::RoomId, slot, itemId);
  co_await OrCancel(room).ChangeSummonItem(itemId, slot);
  ui::TutorialEventSystem::Notify(ui::TutorialEvCode::Field_RorizSelectUseSummonItemCompleted);
  if (itemId != 0)
    ui::GeneralMessage::Instance().Post(Term("Field/SettingSummonItemMessage", master::ItemName(*choice->item)));
  co_return itemId != 0;
}

}  // namespace home
