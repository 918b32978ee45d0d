/*
 * Shows the book of visitors and the page of one visitor, both filled from
 * RorizCharaBookRepository. A tap on a cell sends its equipment id through the book's subject,
 * which opens the page, and a tap on a reward row sends the reward through the page's subject to
 * Receive. When the repository reports an update, Refresh reads the entries again and fills the
 * views anew.
 */
#include "features/home/housing/book/chara_book_dialog.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/home/housing/book/complete_reward_dialog.h"
#include "features/home/housing/roriz_dialog.h"
#include "figures/composers/create_character_data.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "net/api/roriz_api.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/roriz.pb.h"
#include "puser/roriz.pb.h"

namespace home {
namespace {

// Makes a new repository object for each call, on top of the shared stored context.
RorizCharaBookRepository CharaBook() { return RorizCharaBookRepository(app::StoredContext::Instance()); }

}  // namespace

engine::Task<> OpenCharaBook() {
  co_await RunRorizDialog<RorizCharaBookDialogView>([](auto& view) { view.Setup(); });
}

void ShowVisitorPicture(ui::AssetBundleImage& image, const CharaBookData& entry) {
  image.SetAssetPath(assets::AssetPath(std::to_string(entry.master->resource_id())));
  image.SetTint(engine::ThemeColor(entry.user ? "white" : "control"));
}

std::string VisitorName(const CharaBookData& entry) {
  return master::MasterUtil::GetText(master::Find<pmaster::Equipment>(entry.master->equipment_id())->text_name());
}

void RorizCharaBookNodeView::Setup(const CharaBookData& entry, engine::DateTime lastOpenDate,
                                   std::function<void()> onTap) {
  ShowVisitorPicture(*imageChara, entry);
  charaName->SetText(VisitorName(entry));
  textClosenessCount->SetText(app::ToCommaString(entry.Closeness()));
  badgeNew->SetActive(entry.IsNewEntry(lastOpenDate));
  badgeEnableReceive->SetActive(entry.IsReceiveReward());
  badgeComplete->SetActive(entry.IsComplete());
  // Assigning to the serial disposable ends the previous subscription. Without this, a second
  // Setup on the same cell would leave the old handler active, and one tap would report two
  // visitors.
  taps = button->ObserveClick().Subscribe([onTap = std::move(onTap)](auto) { onTap(); });
}

void RorizCharaBookDialogView::Setup() {
  // The old date must be read before the next line replaces it. The cells compare their entries
  // with it, so the badges for new entries stay while the dialog is open.
  lastOpenDate = CharaBook().GetDialogOpenDate();
  CharaBook().UpdateDialogOpenDate();
  charas = CharaBook().GetDialogList();
  // The controller must exist before Refresh, which dereferences it.
  cells.emplace(*scrollView);
  Refresh();

  // Both sources matter to Refresh: the cells and the counter follow the book, and the badge on
  // the reward button follows the complete rewards.
  const auto changes =
      CharaBook().ObserveUpdate().Merge(RorizCompleteRewardRepository(app::StoredContext::Instance()).ObserveUpdate());
  subscriptions << changes.Subscribe([this](auto) { Refresh(); });
  RunOn(buttonCompleteReward->ObserveClick(), OpenCompleteRewards);
  RunOn(tapped.Observe(), [](uint32_t equipmentId) {
    return RunRorizDialog<RorizCharaBookDetailDialogView>([equipmentId](auto& view) { view.Setup(equipmentId); });
  });
}

void RorizCharaBookDialogView::Refresh() {
  // Looks each entry up again by its id and writes it back to the same place. The states become
  // current, while the order from Setup stays.
  for (CharaBookData& entry : charas) entry = CharaBook().FindById(entry.master->equipment_id());
  cells->SetList(charas, [this](RorizCharaBookNodeView& cell, const CharaBookData& entry) {
    // The handler keeps a copy of the id and not the entry, which is only a reference here.
    cell.Setup(entry, lastOpenDate, [this, id = entry.master->equipment_id()] { tapped.OnNext(id); });
  });
  // With 12 complete visitors in a list of 80, the term receives 12 and 80.
  completeCounter->SetText(app::Term("Field/CharaBookComplete", CharaBook().GetCompleteNum(), charas.size()));
  badgeReceiveCompleteReward->SetActive(
      RorizCompleteRewardRepository(app::StoredContext::Instance()).IsReceiveReward());
}

void RorizCharaBookDetailDialogView::Setup(uint32_t id) {
  equipmentId = id;
  // Visitors who haven't come yet are shown only as a dark picture.
  const bool hasVisited = static_cast<bool>(CharaBook().FindById(id).user);
  // The choice between avatar and picture is made once for the page. Refresh sets the picture's
  // content but doesn't change which of the two is active.
  avatar->Object().SetActive(hasVisited);
  imageChara->Object().SetActive(!hasVisited);
  if (hasVisited) avatar->LoadAvatar(figures::CreateCharacterData::ForEquipment(*master::Find<pmaster::Equipment>(id)));
  rows.emplace(*rewardList);
  Refresh();
  subscriptions << CharaBook().ObserveUpdate().Subscribe([this](auto) { Refresh(); });
  RunOn(tapped.Observe(), [this](const pmaster::RorizVisitorPointReward* reward) { return Receive(reward); });
}

void RorizCharaBookDetailDialogView::Refresh() {
  const CharaBookData entry = CharaBook().FindById(equipmentId);
  ShowVisitorPicture(*imageChara, entry);
  charaName->SetText(VisitorName(entry));
  textDescription->SetText(master::MasterUtil::GetText(entry.master->text_description_id_1()));
  textClosenessCount->SetText(app::ToCommaString(entry.Closeness()));
  // The user record is null for a visitor who hasn't come yet, so the count is then 0.
  textVisitCount->SetText(app::ToCommaString(entry.user ? entry.user->visit_count() : 0));
  // The closeness is captured by value because entry is a local variable. A closeness of 40 with a
  // target of 100 gives the text "40 / 100" and a gauge of 0.4.
  rows->SetList(entry.GetRewards(), [this, closeness = entry.Closeness()](auto& row, const auto& reward) {
    const uint32_t target = reward.master->value();
    row.Show({app::Term("Field/ClosenessCondition", target), closeness, target, reward.state,
              common::BonusFactory::CreateListByGroupID(reward.master->reward_group_id())},
             [this, master = reward.master] { tapped.OnNext(master); });
  });
}

// The items are shown only after the server call has returned, so an error in the call skips them.
// The pointer is read again after the wait, and its record must live that long.
engine::Task<> RorizCharaBookDetailDialogView::Receive(const pmaster::RorizVisitorPointReward* reward) {
  co_await net::RorizApi::RewardVisitorPointAsync(equipmentId, reward->seq());
  co_await common::ItemGet::Open(common::BonusFactory::CreateListByGroupID(reward->reward_group_id()));
}

}  // namespace home
