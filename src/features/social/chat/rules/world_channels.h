// The numbered public channels: 20 for everybody, and 2 for beginners after them.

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

// "Channel 3"; beginners' channels count from 1 too.
std::string WorldChannelName(int number);

// Channels by their index.
struct ChannelRange {
  int offset = 0;
  int count = net::kWorldChannels + net::kBeginnerChannels;

  // An ArgumentError for other kinds of channels.
  static ChannelRange Of(net::ChatCategory category);
  bool Contains(int index) const { return offset <= index && index < offset + count; }
};

struct WorldChannelSelector {
  // The player's last choice if it is in the range, else the emptiest, and of those beginners' before others. Throws
  // Cancelled if the relay can't tell; the player was told so.
  static engine::Task<int> DefaultChannelAsync(ChannelRange range);
  // The name of the one that a login enters; the chat window will open there.
  static engine::Task<std::string> ChooseAtLogin();
  static engine::Task<std::vector<WorldChannel>> ListAsync(ChannelRange range);
  static int SavedChannelIndex();  // -1: none
  static void SaveChannelIndex(int index);
};

}  // namespace social
