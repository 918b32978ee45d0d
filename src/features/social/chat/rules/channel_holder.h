// The selected channels, which are kept while the chat window is closed.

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

// The kinds of posts. Only the server writes the last three.
enum class ChatType : uint32_t {
  Message = 1,
  PartyRecruit,
  GvgLiveCommentary,
  GvgLiveCommentarySystem,
  GvgLiveCommentarySimple,
};

// The filter for posts in a war's channel.
enum class GvGChannelCategory { Default, Live, LiveSimple };

// The last selected world and beginner channels. An index is the channel's number - 1; -1 is none.
class SelectedChannelIndex {
 public:
  int ChannelIndex() const { return selectedChannelIndex; }
  void SetChannelIndex(int index);
  ChatCategory SelectedCategory() const;
  int GetChannelIndexToCategory(ChatCategory category) const;
  void Reset(ChatCategory category);

 private:
  // Throws ArgumentError for other kinds of channels.
  template <class Self>
  static auto& IndexOf(Self& self, ChatCategory category);

  int selectedChannelIndex = -1;
  int worldChannelIndex = -1;
  int beginnerChannelIndex = -1;
};

struct ChannelHolder : app::Singleton<ChannelHolder> {
  // Returns the category from the settings. For public channels it is the last selected kind.
  ChatCategory GetDefaultCategory() const;

  rx::ReactiveProperty<ChatCategory> category{ChatCategory::World};
  ChatCategory defaultCategory = ChatCategory::World;  // a copy of the chat setting

  SelectedChannelIndex worldChannelIndex;
  ChatType worldChatType = ChatType::Message;  // messages or recruitments

  rx::ReactiveProperty<std::string> gvgChannel;  // empty while the player is in no war
  GvGChannelCategory gvgChannelCategory = GvGChannelCategory::Default;

  std::optional<proto::PlayerSummary> directPlayer;
  std::optional<zuzoderaz::ChatGroup> group;

  std::string channel;                        // the channel in the window; empty while the next one loads
  std::map<std::string, std::string> drafts;  // unsent texts by channel
};

}  // namespace social
