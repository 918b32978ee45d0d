#include "features/social/chat/dialogs/direct_channel_selection_dialog.h"

#include "app/text/localized_format_string.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;
using engine::Task;

void DirectChannelListNode::SetChannel(const DirectChannel& channel) {
  profile->SetPlayerSummaryData(channel.summary);
  alertIcon->SetActive(channel.isUnread);
  deleteButton->SetInteractable(channel.hasMessage);
}

void DirectChannelSelectionDialog::Created() {
  InformationDialogView::Created();
  list.emplace(*scroll);
  subscriptions << pagingView->ObservePageChange().Subscribe([this](int page) { loading = ShowPage(page).Owned(); });
  RunOn(rx::Observable<DirectChannel>(removals), [this](const DirectChannel& channel) { return Remove(channel); });
}

void DirectChannelSelectionDialog::Setup(DirectChannelCallbacks value) {
  using enum DirectChannelCategory;
  callbacks = std::move(value);
  tabs.emplace(*categoryTabs);
  tabs->Setup(
      {tabs->CreateTabNode(Direct, Term("Chat/PrivateLabel")), tabs->CreateTabNode(Friend, Term("Chat/Friends"))});
  subscriptions << tabs->ObserveTabChanged().Subscribe(
      [this](DirectChannelCategory category) { loading = Load(category).Owned(); });
}

Task<> DirectChannelSelectionDialog::Load(DirectChannelCategory category) {
  channels = co_await DirectChannels::LoadAsync(category);
  co_await ShowPage(1);
}

Task<> DirectChannelSelectionDialog::ShowPage(int page) {
  constexpr int kPageSize = 50;
  // The page may be left over from a tab with more pages.
  const int total = int(channels.size()), first = std::min((page - 1) * kPageSize, total);
  DirectChannels::List rows(channels.begin() + first, channels.begin() + std::min(total, first + kPageSize));
  std::vector<uint64_t> ids;
  for (const auto& row : rows) ids.push_back(row.playerId);
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(ids);
  for (size_t i = 0; i < rows.size(); ++i) rows[i].summary = summaries[i];
  // The server no longer knows these players.
  std::erase_if(rows, [](const DirectChannel& row) { return !row.summary->player; });
  pagingView->SetPage(page, total, kPageSize);
  ShowRows(rows);
}

void DirectChannelSelectionDialog::ShowRows(const DirectChannels::List& rows) {
  ofRows.Clear();
  list->SetList(
      rows, [](DirectChannelListNode& row, const DirectChannel& channel) { row.SetChannel(channel); },
      [this](DirectChannelListNode& row, const DirectChannel&) {
        ofRows << row.ObserveSelect().Subscribe([this, &row](auto) {
          const proto::PlayerSummary partner = *list->GetPair(row)->model.summary->player;
          SendResult();
          callbacks.onSelected(partner);
        }) << row.ObserveDelete().Subscribe([this, &row](auto) {
          removals.OnNext(DirectChannel(list->GetPair(row)->model));
        });
      },
      true);
}

Task<> DirectChannelSelectionDialog::Remove(DirectChannel channel) {
  const proto::PlayerSummary partner = *channel.summary->player;
  const std::string question =
      Term("Chat/Delete").ToString() + "\n" + Term("Chat/DeleteFriendChat?", partner.nickname()).ToString();
  if (!co_await ui::Confirm(question)) co_return;
  channels = co_await DirectChannels::RemoveAsync(tabs->Selected(), channel.playerId);
  callbacks.onRemoved(partner);
  co_await ShowPage(1);
  co_await ui::Inform(Term("Chat/DeletedFriendChat"));
}

rx::Disposable OpenDirectChannelSelection(DirectChannelCallbacks callbacks) {
  return ui::OpenClosable<DirectChannelSelectionDialog>(
      [callbacks](DirectChannelSelectionDialog& view) { view.Setup(callbacks); });
}

}  // namespace social
