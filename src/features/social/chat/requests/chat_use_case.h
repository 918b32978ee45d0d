// The chat behind its window: which channel is shown, its history and what is posted there meanwhile.
//
// A channel of another kind stays subscribed if it is persistent, so that the feed in the menus goes on.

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

  virtual void Setup(ChatCategory category) = 0;  // selects its tab
  virtual void EnableTab(ChatCategory category, bool isEnabled) = 0;
  virtual void UpdateBadges(const std::set<ChatCategory>& unread) = 0;

  virtual void OpenChannel(const std::string& label) = 0;  // it is loading
  virtual void ChangeChannel(const std::string& label, const ChatPosts& posts) = 0;
  virtual void UnselectChannel(const std::string& label) = 0;
  virtual void AddNewMessages(const ChatPosts& posts) = 0;
  virtual void AddOldMessages(const ChatPosts& posts) = 0;
  virtual void MessageSubmitted(const std::string& text) = 0;  // it is on its way
  virtual void ShowDraft() = 0;                                // of the channel that is shown

  virtual void AlertDialog(const std::string& message) = 0;
};

class ChatUseCase : public engine::TaskOwner {
 public:
  explicit ChatUseCase(IChatPresenter& presenter) : presenter(presenter) {}
  ~ChatUseCase() { subscriptions.Dispose(); }

  // Once the chat is connected. Selects the tab of the last time, which is followed by ChangeCategory.
  void Setup();
  // Every frame: hands on what was received.
  void Update();
  // Each takes the place of the one before, which may still load.
  void ChangeCategory(ChatCategory category);
  void ChangeWorldChannel(ChatType type, int index);
  void ChangeGvgChannel(GvGChannelCategory view);
  void ChangeDirectChannel(const proto::PlayerSummary& partner);
  void ChangeGroupChannel(const zuzoderaz::ChatGroup& group);
  // The player has left these.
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
  std::unique_ptr<Conversation> shown;  // none while the next one loads
  rx::SerialDisposable opening;         // of the next one
};

// Tells when a list has come back to its newest item, and when it comes near the oldest: by a pull, the wheel or code.
class PullToRefresh {
 public:
  enum class Pull { None, Up, Down };  // at the newest, near the oldest
  // 0 to 1 within the list.
  Pull UpdateScrollPosition(float position);

 private:
  float lastPosition = 0;
};

}  // namespace social
