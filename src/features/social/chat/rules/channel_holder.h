// Where the player is in the chat; kept while the chat window is closed.

#pragma once

#include <map>
#include <memory>
#include <optional>

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "net/chat/chat_category.h"
#include "proto/common.pb.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

using net::ChatCategory;

// What a post is. The last three are written by the server.
enum class ChatType : uint32_t {
  Message = 1,
  PartyRecruit,
  GvgLiveCommentary,
  GvgLiveCommentarySystem,
  GvgLiveCommentarySimple,
};

// Which posts of a war's channel are shown.
enum class GvGChannelCategory { Default, Live, LiveSimple };

// The world and beginner channels that were chosen last. An index is the channel's number - 1; -1 is none.
class SelectedChannelIndex {
 public:
  int ChannelIndex() const { return selectedChannelIndex; }
  void SetChannelIndex(int index);
  ChatCategory SelectedCategory() const;
  int GetChannelIndexToCategory(ChatCategory category) const;
  void Reset(ChatCategory category);

 private:
  // An ArgumentError for other kinds of channels.
  template <class Self>
  static auto& IndexOf(Self& self, ChatCategory category);

  int selectedChannelIndex = -1;
  int worldChannelIndex = -1;
  int beginnerChannelIndex = -1;
};

struct ChannelHolder : app::Singleton<ChannelHolder> {
  // What the settings say, or for the public ones the kind that is selected.
  ChatCategory GetDefaultCategory() const;

  rx::ReactiveProperty<ChatCategory> category{ChatCategory::World};
  ChatCategory defaultCategory = ChatCategory::World;  // mirrors the chat settings

  SelectedChannelIndex worldChannelIndex;
  ChatType worldChatType = ChatType::Message;  // talk or recruitments

  rx::ReactiveProperty<std::string> gvgChannel;  // empty outside a war
  GvGChannelCategory gvgChannelCategory = GvGChannelCategory::Default;

  std::optional<proto::PlayerSummary> directPlayer;
  std::optional<zuzoderaz::ChatGroup> group;

  std::string channel;                        // in the window; none while the next one loads
  std::map<std::string, std::string> drafts;  // of the next post in each channel
};

}  // namespace social
