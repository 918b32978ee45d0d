#include "features/social/chat/window/chat_view.h"

#include "engine/text/blank.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "features/guild/hall/dialogs/guild_board_dialog.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/rules/chat_setting.h"
#include "features/social/chat/window/chat_tab.h"
#include "scene/navigation/scene_helper.h"
#include "ui/tabs/tab_button_view.h"

namespace social {
namespace {

// Party and war tabs show only during a party or war.
bool IsAlwaysThere(ChatCategory category) { return category != ChatCategory::Party && category != ChatCategory::Gvg; }

bool IsPublic(ChatCategory category) { return net::ToSubscriptionCategory(category) == ChatCategory::World; }

}  // namespace

ChatView::ChatView() = default;
ChatView::~ChatView() = default;

void ChatView::Created() {
  scroll.emplace(*messageList, [](ChatMessageElement& row, const net::ChatPost& post) { row.SetData(post); });
  subscriptions << messageList->ObserveScroll().Subscribe([this](float value) { scrollValue.OnNext(value); });
  SetActiveNewMessage(false);
  subscriptions << newMessageButton->ObserveClick().Subscribe([this](auto) {
    constexpr float kJustPastTheNewest = -0.00011f;
    MoveToLatestMessagePosition();
    scrollValue.OnNext(kJustPastTheNewest);
  });
  RunOn(guildBoardButton->ObserveClick(), [] { return guild::GuildBoardDialogView::Open(); });
  subscriptions << sendButton->ObserveClick().Subscribe([this](auto) { Submit(); });
  messageInput->SetSubmitButton(*sendButton);

  subscriptions << phrasesToggle->ObserveOn().Subscribe([this](bool isOn) { ShowPhrases(isOn); });
  subscriptions << phrases->ObserveSelectedBoilerPlate().Subscribe([this](const std::string& phrase) {
    chosenPhrase = phrase;
    phrasesToggle->SetOn(false);
  });
  FollowCategory();
}

void ChatView::FollowCategory() {
  subscriptions << selectedCategory.Subscribe([this](ChatCategory selected) {
    category = selected;
    phrasesToggle->SetOn(false);
    worldChatType->Object().SetActive(IsPublic(category));
    UpdateBadges(unreadCategories);
  });
}

void ChatView::Submit() {
  messageInput->Edit();  // lets the player continue typing while the text is sent
  if (!engine::IsBlank(messageInput->String())) submitted.OnNext(messageInput->String());
}

rx::Observable<std::string> ChatView::ObserveMessageSubmit() const {
  return submitted.Observe().Merge(phrases->ObserveSelectedBoilerPlate());
}

void ChatView::ClearMessageInput(const std::string& text) {
  if (text == std::exchange(chosenPhrase, "")) return;
  const std::string typed = messageInput->String();
  if (typed.starts_with(text)) messageInput->SetText(typed.substr(text.size()));
}

void ChatView::ShowDraft() {
  auto& holder = ChannelHolder::Instance();
  messageInput->SetText(holder.drafts[holder.channel]);
}

void ChatView::ShowPhrases(bool isOn) {
  messageList->Object().SetActive(!isOn);
  if (!isOn) return phrases->Hide();
  const bool isFighting = scene::SceneHelper::IsInBattle() || scene::SceneHelper::IsInGvgField();
  const auto& setting = ChatSetting::Instance();
  phrases->Show(isFighting ? setting.battlePhrase : setting.areaPhrase);
}

// ---- tabs

void ChatView::Setup(const ChatOption& option, bool chatIsBanned) {
  subscriptions << messageInput->ObserveText().Skip(1).Subscribe([](const std::string& text) {
    auto& holder = ChannelHolder::Instance();
    holder.drafts[holder.channel] = text;
  });
  enabledByServer = option.enableCategories;
  for (const ChatCategory each : kChatCategories) {
    if (IsAlwaysThere(each)) activeTabs.insert(each);
    const auto node = CreateChatTab(each);
    subscriptions << node->onSelect.Subscribe([this, each](auto) { selectedCategory.OnNext(each); });
    tabs[each] = node;
  }
  SetUpTabs();
  subscriptions << ChatSetting::Instance().ObserveChangeCategoryOrder().Subscribe([this](const auto&) {
    SetUpTabs();
    const auto& holder = ChannelHolder::Instance();
    SetCategory(holder.gvgChannel.Value().empty() ? holder.GetDefaultCategory() : ChatCategory::Gvg);
  });
  worldChatType->SelectByValue(ChannelHolder::Instance().worldChatType == ChatType::Message ? "Talk" : "Recruit");
  banNotice->SetActive(chatIsBanned);
}

void ChatView::SetUpTabs() {
  const auto order = CompleteTabOrder(ChatSetting::Instance().chatCategoryOrder);
  std::vector<ui::TabNodePtr> nodes;
  for (const ChatCategory each : order) nodes.push_back(tabs.at(each));
  categoryTabs->Setup(nodes);
  for (const ChatCategory each : order) categoryTabs->FindView(tabs.at(each))->SetFrame(ChatCategoryColor(each));
  for (const ChatCategory each : order) EnableTab(each, activeTabs.contains(each));
}

void ChatView::EnableTab(ChatCategory which, bool isEnabled) {
  isEnabled ? void(activeTabs.insert(which)) : void(activeTabs.erase(which));
  const bool isOffered = isEnabled && std::ranges::count(enabledByServer, which) > 0;
  if (auto* const tab = categoryTabs->FindView(tabs.at(which))) tab->Object().SetActive(isOffered);
}

void ChatView::SetCategory(ChatCategory which) {
  messageInput->OnDeselect();  // ends the input, or Return would post the text to the new channel
  categoryTabs->SelectNode(tabs.at(which));
}

void ChatView::UpdateBadges(const std::set<ChatCategory>& unread) {
  unreadCategories = unread;
  const auto isUnread = [&](ChatCategory each) { return unread.contains(each); };
  isUnread(category) ? channelBadge->Show(0) : channelBadge->Hide();
  for (const auto& [each, node] : tabs) node->isShowBadge = isUnread(each);
}

// ---- the channel

void ChatView::SetChannel(const std::string& name, bool isSelected) {
  channelName->SetText(name);
  channelButton->Object().SetActive(!name.empty());
  messageInput->SetInteractable(isSelected);
  ShowDraft();
  sendButton->SetInteractable(isSelected);
  phrasesToggle->SetInteractable(isSelected);
}

rx::Observable<ChatCategory> ChatView::ObserveChannelSelect() const {
  return channelButton->ObserveClick().Select([this](auto) { return category; });
}

rx::Observable<ChatType> ChatView::ObserveWorldChatType() const {
  return worldChatType->ObserveSelectedValue().Skip(1).Select(
      [](const std::string& value) { return value == "Talk" ? ChatType::Message : ChatType::PartyRecruit; });
}

void ChatView::SetAnnouncement(const std::optional<Announcement>& value) {
  announce->SetAnnouncement(value);
  guildBoardButton->Object().SetActive(value && value->type == Announcement::Type::Guild);
}

// ---- posts

void ChatView::SetMessages(const ChatPosts& posts, const std::string& emptyText) {
  emptyInfo->SetActive(posts.empty());
  emptyInfoText->SetText(emptyText);
  scroll->SetData(posts);
}

void ChatView::InsertMessages(const ChatPosts& posts) {
  if (!posts.empty()) emptyInfo->SetActive(false);
  scroll->InsertDataRange(0, posts);
}

void ChatView::AddMessages(const ChatPosts& posts) { scroll->InsertDataRange(scroll->Data().size(), posts); }

void ChatView::SetActiveNewMessage(bool isActive) { newMessageButton->Object().SetActive(isActive); }

bool ChatView::ShowsLatest() const { return scroll->CurrentIndex() == 0; }

bool ChatView::IsListTouched() const {
  return std::ranges::any_of(engine::Input::Current().Touches(), [this](const engine::Touch& touch) {
    return messageList->Rectangle().ContainsScreenPoint(touch.position);
  });
}

void ChatView::MoveToLatestMessagePosition() { scroll->MovePositionAt(0); }

}  // namespace social
