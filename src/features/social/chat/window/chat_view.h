// The widgets of the chat window: tabs, posts and input field. It contains no logic.

#pragma once

#include <set>

#include "engine/ui/input_field.h"
#include "engine/ui/toggle.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_message_queue.h"
#include "features/social/chat/rules/chat_option.h"
#include "features/social/chat/window/announcement.h"
#include "features/social/chat/window/chat_boilerplate_list_view.h"
#include "features/social/chat/window/chat_message_element.h"
#include "ui/buttons/badge_view.h"
#include "ui/controls/radio_button_group.h"
#include "ui/lists/variable_scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

class ChatView : public engine::Component {
 public:
  ChatView();
  ~ChatView() override;

  void Setup(const ChatOption& option, bool chatIsBanned);

  // ---- tabs
  void SetCategory(ChatCategory category);
  void EnableTab(ChatCategory category, bool isEnabled);
  void UpdateBadges(const std::set<ChatCategory>& unread);
  // Emits the selected category, then each selection, even of the same one.
  rx::Observable<ChatCategory> ObserveCategory() const { return selectedCategory; }

  // ---- the channel; without one nothing can be posted
  void SetChannel(const std::string& name, bool isSelected);
  rx::Observable<ChatCategory> ObserveChannelSelect() const;
  rx::Observable<ChatType> ObserveWorldChatType() const;
  void SetAnnouncement(const std::optional<Announcement>& value);

  // ---- posts, the newest first
  void SetMessages(const ChatPosts& posts, const std::string& emptyText);
  void InsertMessages(const ChatPosts& posts);  // adds newer posts
  void AddMessages(const ChatPosts& posts);     // adds older posts
  void SetActiveNewMessage(bool isActive);
  bool ShowsLatest() const;
  bool IsListTouched() const;
  void MoveToLatestMessagePosition();
  // Emits 0 at the newest post to 1 at the oldest; values beyond that if the list is pulled.
  rx::Observable<float> ObserveScrollValueChanged() const { return scrollValue; }

  // ---- the input
  rx::Observable<std::string> ObserveMessageSubmit() const;
  // Removes a submitted text from the input field. Set phrases were never in it.
  void ClearMessageInput(const std::string& text);
  void ShowDraft();  // shows the draft of the selected channel
  rx::Observable<rx::Unit> ObserveCustomize() const { return customizeButton->ObserveClick(); }

 private:
  void Created() override;
  void SetUpTabs();
  void FollowCategory();
  void ShowPhrases(bool isOn);
  void Submit();

  engine::Ref<ui::TabButtonGroup> categoryTabs{this, "categoryTabs"};
  engine::Ref<engine::Text> channelName{this, "channelName"};
  engine::Ref<engine::Button> channelButton{this, "channelButton"}, guildBoardButton{this, "guildBoardButton"};
  engine::Ref<ui::BadgeView> channelBadge{this, "channelBadge"};
  engine::Ref<ui::RadioButtonGroup> worldChatType{this, "worldChatType"};
  engine::Ref<ChatAnnouncement> announce{this, "announce"};
  engine::Ref<ui::VariableScrollView> messageList{this, "messageList"};
  engine::Ref<engine::SceneObject> emptyInfo{this, "emptyInfo"}, banNotice{this, "banNotice"};
  engine::Ref<engine::Text> emptyInfoText{this, "emptyInfoText"};
  engine::Ref<engine::Button> newMessageButton{this, "newMessageButton"};
  engine::Ref<ChatBoilerplateListView> phrases{this, "phrases"};
  engine::Ref<engine::Toggle> phrasesToggle{this, "phrasesToggle"};
  engine::Ref<engine::Button> customizeButton{this, "customizeButton"}, sendButton{this, "sendButton"};
  engine::Ref<engine::InputField> messageInput{this, "messageInput"};

  std::vector<ChatCategory> enabledByServer;
  std::map<ChatCategory, ui::TabNodePtr> tabs;
  std::set<ChatCategory> activeTabs;
  std::set<ChatCategory> unreadCategories;
  rx::BehaviorSubject<ChatCategory> selectedCategory{ChatCategory::World};
  ChatCategory category = ChatCategory::World;
  std::optional<ui::VariableInfiniteScroll<net::ChatPost, ChatMessageElement>> scroll;
  rx::Subject<float> scrollValue;
  rx::Subject<std::string> submitted;
  std::string chosenPhrase;  // selected, but not posted yet
};

}  // namespace social
