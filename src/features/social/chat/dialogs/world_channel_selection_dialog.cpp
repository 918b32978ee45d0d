#include "features/social/chat/dialogs/world_channel_selection_dialog.h"

#include "engine/ui/theme.h"
#include "features/social/chat/rules/channel_holder.h"

namespace social {

void WorldChannelListNode::UpdateNode(const WorldChannel& channel, bool isSelected) {
  constexpr float kLit = 0.8f, kDark = 0.2f;
  channelText->SetText(WorldChannelName(channel.number));
  selectionFrame->SetActive(isSelected);
  for (size_t i = 0; i < congestionImages.size(); ++i) {
    engine::Color color = engine::kWhite;
    color.a = i <= size_t(channel.congestion) ? kLit : kDark;
    congestionImages[i]->SetColor(color);
  }
}

void WorldChannelSelectionDialog::Created() {
  list.emplace(*scrollView);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

engine::Task<> WorldChannelSelectionDialog::Load(net::ChatCategory category) {
  const auto channels = co_await WorldChannelSelector::ListAsync(ChannelRange::Of(category));
  const int selected = ChannelHolder::Instance().worldChannelIndex.GetChannelIndexToCategory(category);
  list->SetList(
      channels,
      [selected](WorldChannelListNode& row, const WorldChannel& channel) {
        row.UpdateNode(channel, channel.Index() == selected);
      },
      [this](WorldChannelListNode& row, const WorldChannel&) {
        ofRows << row.ObserveClick().Subscribe([this, &row](auto) {
          if (const auto* const pair = list->GetPair(row)) SendResult(pair->model.Index());
        });
      });
  if (selected >= 0) list->MoveToTargetIndex(selected - channels.front().Index());
}

rx::Disposable OpenWorldChannelSelection(net::ChatCategory category, std::function<void(int index)> onSelected) {
  return ui::OpenChoice<WorldChannelSelectionDialog>(
      [category](WorldChannelSelectionDialog& view) { view.Run(view.Load(category)); }, std::move(onSelected));
}

}  // namespace social
