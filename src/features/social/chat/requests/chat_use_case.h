// The logic of the chat window: the selected channel, its history and its new posts.
//
// Persistent channels stay subscribed when the player selects another kind of channel, so that the feed in the menus
// continues.

#pragma once

#include <set>
#include <string>

#include "engine/task/task_owner.h"
#include "features/social/chat/requests/conversation.h"
#include "features/social/chat/requests/joined_channel.h"
#include "features/social/chat/rules/channel_holder.h"

namespace social {

struct IChatPresenter {
  virtual ~IChatPresenter() = default;

  virtual void Setup(ChatCategory category) = 0;  // selects the category's tab
  virtual void EnableTab(ChatCategory category, bool isEnabled) = 0;
  virtual void UpdateBadges(const std::set<ChatCategory>& unread) = 0;

  virtual void OpenChannel(const std::string& label) = 0;  // called while the channel loads
  virtual void ChangeChannel(const std::string& label, const ChatPosts& posts, bool historyIsMissing) = 0;
  virtual void UnselectChannel(const std::string& label) = 0;
  virtual void AddNewMessages(const ChatPosts& posts) = 0;
  virtual void AddOldMessages(const ChatPosts& posts) = 0;
  virtual void MessageSubmitted(const std::string& text) = 0;  // called when the text is being sent
  virtual void ShowDraft() = 0;                                // shows the draft of the selected channel

  virtual void AlertDialog(const std::string& message) = 0;
};

class ChatUseCase : public engine::TaskOwner {
 public:
  explicit ChatUseCase(IChatPresenter& presenter) : presenter(presenter) {}
  ~ChatUseCase() { subscriptions.Dispose(); }

  // Call it once the chat is connected. It selects the last tab, which calls ChangeCategory.
  void Setup();
  // Call it in every frame; it passes on the received posts.
  void Update();
  // Each function replaces the selected channel, also one that is still loading.
  void ChangeCategory(ChatCategory category);
  void ChangeWorldChannel(ChatType type, int index);
  void ChangeGvgChannel(GvGChannelCategory view);
  void ChangeDirectChannel(const proto::PlayerSummary& partner);
  void ChangeGroupChannel(const zuzoderaz::ChatGroup& group);
  // Call these when the player has left a conversation or a group.
  void RemoveDirectChannel(uint64_t playerId);
  void RemoveGroupChannel(uint32_t groupId);

  void LoadOldMessages();
  engine::Task<> SubmitMessageAsync(std::string text);

 private:
  void FollowParty();
  void ChangePublicCategory(ChatCategory category);
  engine::Task<> OpenDefaultChannel(ChatCategory category);
  void ChangeChannel(const std::string& channel, const std::string& label);
  engine::Task<> Open(std::string channel, std::string label);
  engine::Task<> Leave(std::string label);
  void CloseConversation(const std::string& label);
  void UnselectChannel();
  void OnRefused(const zuzoderaz::Error& error, const std::string& label);
  void OnClosed(const std::string& channel);
  void ForgetConversation();
  engine::Task<> AddOldMessages();

  IChatPresenter& presenter;
  ChannelHolder& holder = ChannelHolder::Instance();
  JoinedChannel joined;
  std::unique_ptr<Conversation> shown;  // null while the next conversation loads
  rx::SerialDisposable opening;         // the next conversation, while it loads
};

// Detects when the player scrolls a list back to its newest item, or near its oldest, by a pull, the mouse wheel or
// code.
class PullToRefresh {
 public:
  enum class Pull { None, Up, Down };  // back at the newest item, near the oldest item
  // `position` is 0 to 1 within the list.
  Pull UpdateScrollPosition(float position);

 private:
  float lastPosition = 0;
};

}  // namespace social
