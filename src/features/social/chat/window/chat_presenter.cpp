#include "features/social/chat/window/chat_presenter.h"

#include "app/text/localized_format_string.h"
#include "features/social/chat/window/chat_view.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;

void ChatPresenter::Setup(ChatCategory category) { view.SetCategory(category); }
void ChatPresenter::EnableTab(ChatCategory category, bool isEnabled) { view.EnableTab(category, isEnabled); }
void ChatPresenter::UpdateBadges(const std::set<ChatCategory>& unread) { view.UpdateBadges(unread); }

void ChatPresenter::ShowChannel(const std::string& label, const ChatPosts& posts, bool isSelected,
                                const std::string& emptyText) {
  newMessages.clear();
  view.SetActiveNewMessage(false);
  view.SetChannel(label, isSelected);
  view.SetMessages(posts, emptyText);
}

void ChatPresenter::OpenChannel(const std::string& label) { ShowChannel(label, {}, false, ""); }

void ChatPresenter::ChangeChannel(const std::string& label, const ChatPosts& posts, bool historyIsMissing) {
  ShowChannel(label, posts, true, Term(historyIsMissing ? "Chat/HistoryMissing" : "Chat/EmptyChat"));
}

void ChatPresenter::UnselectChannel(const std::string& label) {
  // Without a guild, the notice board can't be opened.
  const bool isGuild = ChannelHolder::Instance().category.Value() == ChatCategory::Guild;
  ShowChannel(isGuild ? "" : label, {}, false, Term(isGuild ? "Chat/NoGuild" : "Chat/NoChannel"));
}

void ChatPresenter::AddNewMessages(const ChatPosts& posts) {
  if (view.ShowsLatest() && newMessages.empty()) return view.InsertMessages(posts);
  newMessages.insert(newMessages.begin(), posts.begin(), posts.end());
  view.SetActiveNewMessage(true);
}

void ChatPresenter::DispatchNewMessages() {
  if (newMessages.empty()) return;
  view.SetActiveNewMessage(false);
  view.InsertMessages(std::exchange(newMessages, {}));
}

void ChatPresenter::AddOldMessages(const ChatPosts& posts) { view.AddMessages(posts); }

void ChatPresenter::MessageSubmitted(const std::string& text) {
  view.ClearMessageInput(text);
  DispatchNewMessages();
  view.MoveToLatestMessagePosition();
}

void ChatPresenter::ShowDraft() { view.ShowDraft(); }

void ChatPresenter::AlertDialog(const std::string& message) { dialogs << ui::Owned(ui::OpenOk(message, Term("OK"))); }

}  // namespace social
