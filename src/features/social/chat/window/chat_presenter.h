// Shows the state of the chat in the window. New posts wait while the player reads older ones.

#pragma once

#include "features/social/chat/requests/chat_use_case.h"

namespace social {

class ChatView;

class ChatPresenter : public IChatPresenter {
 public:
  explicit ChatPresenter(ChatView& view) : view(view) {}
  ~ChatPresenter() override { dialogs.Dispose(); }

  void Setup(ChatCategory category) override;
  void EnableTab(ChatCategory category, bool isEnabled) override;
  void UpdateBadges(const std::set<ChatCategory>& unread) override;
  void OpenChannel(const std::string& label) override;
  void ChangeChannel(const std::string& label, const ChatPosts& posts, bool historyIsMissing) override;
  void UnselectChannel(const std::string& label) override;
  void AddNewMessages(const ChatPosts& posts) override;
  void AddOldMessages(const ChatPosts& posts) override;
  void MessageSubmitted(const std::string& text) override;
  void ShowDraft() override;
  void AlertDialog(const std::string& message) override;

  void DispatchNewMessages();

 private:
  void ShowChannel(const std::string& label, const ChatPosts& posts, bool isSelected, const std::string& emptyText);

  ChatView& view;
  ChatPosts newMessages;
  rx::CompositeDisposable dialogs;
};

}  // namespace social
