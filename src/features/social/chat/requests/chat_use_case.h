// The chat behind its window: which channel is shown, its history and what is posted there meanwhile.
//
// A channel of another kind stays subscribed if it is persistent, so that the feed in the menus goes on.

#pragma once

#include <set>
#include <string>

#include "engine/task/async_lock.h"
#include "engine/task/task_owner.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_message_queue.h"

namespace social {

struct IChatPresenter {
  virtual ~IChatPresenter() = default;

  virtual void Setup(ChatCategory category) = 0;  // selects its tab
  virtual void EnableTab(ChatCategory category, bool isEnabled) = 0;
  virtual void UpdateBadges(const std::set<ChatCategory>& unread) = 0;

  virtual void ChangeChannel(const std::string& label, const ChatPosts& posts) = 0;
  virtual void UnselectChannel(const std::string& label) = 0;
  virtual void AddNewMessages(const ChatPosts& posts) = 0;
  virtual void AddOldMessages(const ChatPosts& posts) = 0;
  virtual void MessageSubmitted(const std::string& text) = 0;  // it is on its way

  virtual void AlertDialog(const std::string& message) = 0;
};

class ChatUseCase : public engine::TaskOwner {
 public:
  explicit ChatUseCase(IChatPresenter& presenter) : presenter(presenter) {}
  // Leaves private conversations: what is posted there while no window shows it is unread.
  ~ChatUseCase();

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
  // If it is the one that is shown.
  void RemoveDirectChannel(uint64_t playerId);
  void RemoveGroupChannel(uint32_t groupId);

  void LoadOldMessages();
  engine::Task<> SubmitMessageAsync(std::string text);

 private:
  using Posts = std::optional<ChatPosts>;

  void FollowParty();
  engine::Task<> ChangePublicCategory(ChatCategory category);
  void ChangeChannel(const std::string& channel, const std::string& label);
  engine::Task<> ChangeChannelInTurn(std::string channel, std::string label, int change);
  engine::Task<bool> Leave();
  void UnselectChannel();
  void OnClosed(const std::string& channel);
  void ForgetConversation();
  bool IsShown(const net::ChatPost& post, const std::string& channel) const;
  engine::Task<Posts> LoadMessages(uint64_t oldestId, int change);
  engine::Task<> AddOldMessages(int change);

  IChatPresenter& presenter;
  ChannelHolder& holder = ChannelHolder::Instance();
  std::string joinedChannel;  // or about to be; empty: none is selected
  bool isShown = false;       // in the window, and no other has been chosen since
  uint64_t oldestMessageId = 0;
  bool hasNext = true;  // there may be older ones
  bool isPaging = false;
  ChatMessageQueue received;
  rx::SerialDisposable listening;
  rx::SerialDisposable choosing, paging;
  engine::AsyncLock changing;
  int changes = 0;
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
