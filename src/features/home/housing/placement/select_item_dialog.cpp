#include "features/home/housing/placement/select_item_dialog.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/ui/button.h"
#include "features/home/housing/placement/housing_item_icon.h"
#include "features/home/housing/roriz_dialog.h"
#include "master/master_util.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"

namespace home {
namespace {

std::string TitleOfCategory(uint32_t category) {
  if (category == proto::ItemCategory::RorizApItem) return app::Term("Field/LightsSetting");
  return category == proto::ItemCategory::RorizFurniture ? app::Term("Field/Rearrange")
                                                         : app::Term("Field/GoodsInstallation");
}

bool IsTutorialItem(uint32_t itemId) {
  return itemId == master::MasterUtil::GetConstantValue<uint32_t>("tutorial_roriz_ap_item") ||
         itemId == master::MasterUtil::GetConstantValue<uint32_t>("tutorial_roriz_item");
}

}  // namespace

engine::Task<RorizChoice> SelectUseItem(proto::ItemCategory::Enum category, uint32_t type, bool isTutorial) {
  return RunRorizDialog<RorizSelectUseItemDialogView>([=](auto& view) { view.Setup(category, type, isTutorial); },
                                                      ui::TutorialEvCode::Field_RorizSelectUseItemDialogOpen);
}

void RorizNodeSelectUseItemView::Setup(const RorizSelectUseItemData& data, std::function<void()> onTap,
                                       bool isTutorial) {
  shown.Clear();
  icon->SetItemIconData(common::ItemIconData::From(*data.item, data.quantity, master::IsUseInfinite(*data.item)));
  itemName->SetText(master::ItemName(*data.item));
  placedMark->SetActive(data.isSetting);
  shown << button->ObserveClick().Subscribe([onTap = std::move(onTap)](auto) { onTap(); });
  constexpr auto kCode = ui::TutorialEvCode::Field_RorizSelectUseItemNode;
  if (isTutorial && IsTutorialItem(data.item->id()) && !ui::TutorialEventSystem::Contains(kCode))
    shown << ui::TutorialEventMaker::BindToButton(*button, kCode);
}

void RorizSelectUseItemDialogView::Setup(proto::ItemCategory::Enum category, uint32_t type, bool isTutorial) {
  title->SetText(TitleOfCategory(category));
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  RunOn(tapped.Observe(), [this](const RorizSelectUseItemData& entry) { return Choose(entry); });
  entries.emplace(*list).SetList(RorizItemRepository(app::StoredContext::Instance()).CreateItemList(category, type),
                                 [this, isTutorial](auto& node, const RorizSelectUseItemData& entry) {
                                   node.Setup(entry, [this, entry] { tapped.OnNext(entry); }, isTutorial);
                                 });
}

engine::Task<> RorizSelectUseItemDialogView::Choose(RorizSelectUseItemData entry) {
  audio::SeHelper::Select();
  if (entry.isSetting && entry.item->type() != proto::ItemCategory::RorizApItem) co_return SendResult(entry);
  if (co_await RunRorizDialog<RorizConfirmSetItemDialogView>(
          [entry](auto& view) { view.Setup(entry); }, ui::TutorialEvCode::Field_RorizSelectConfirmItemDialogOpen))
    SendResult(entry);
}

void RorizConfirmSetItemDialogView::Setup(const RorizSelectUseItemData& entry) {
  title->SetText(TitleOfCategory(entry.item->type()));
  itemName->SetText(master::ItemName(*entry.item));
  description->SetText(master::MasterUtil::GetText(entry.item->text_description()));
  subscriptions << ShowHousingItem(*icon, *entry.item);

  const bool isSummonItem = entry.item->type() == proto::ItemCategory::RorizItem;
  setQuantity->Object().SetActive(isSummonItem);
  if (isSummonItem) setQuantity->Show(SizeOfSlot(entry.type));
  const bool canSet = !isSummonItem || RorizItemRepository(app::StoredContext::Instance()).CanSetSummonItem(entry.type);
  buttonSet->Object().SetActive(canSet);
  cannotSet->SetActive(!canSet);

  subscriptions << buttonSet->ObserveClick().Subscribe([this](auto) { SendResult(true); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
}

}  // namespace home
