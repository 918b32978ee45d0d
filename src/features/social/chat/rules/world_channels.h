// The numbered public channels: 20 for everybody, followed by 2 for beginners.

#pragma once

#include <string>
#include <vector>

#include "engine/task/task.h"
#include "net/chat/chat_category.h"

namespace social {

enum class CongestionDegree { Low, Middle, High };

CongestionDegree CalcCongestionDegree(int listeners, int most);

struct WorldChannel {
  int number;
  CongestionDegree congestion;
  int Index() const { return number - 1; }
};

// "Channel 3". Beginners' channels are numbered from 1, too.
std::string WorldChannelName(int number);

// A range of channel indices.
struct ChannelRange {
  int offset = 0;
  int count = net::kWorldChannels + net::kBeginnerChannels;

  // Throws ArgumentError for other kinds of channels.
  static ChannelRange Of(net::ChatCategory category);
  bool Contains(int index) const { return offset <= index && index < offset + count; }
};

struct WorldChannelSelector {
  // Returns the player's last channel if it is in the range, or else the emptiest one, preferably a beginners' channel.
  // Throws Cancelled if the relay doesn't answer, after a message to the player.
  static engine::Task<int> DefaultChannelAsync(ChannelRange range);
  // Returns the name of the channel to join at login, with which the chat window opens.
  static engine::Task<std::string> ChooseAtLogin();
  static engine::Task<std::vector<WorldChannel>> ListAsync(ChannelRange range);
  static int SavedChannelIndex();  // -1 if none is saved
  static void SaveChannelIndex(int index);
};

}  // namespace social
