// Posting to the chat, also from outside its window:
//
//   if (const auto error = co_await ChatSubmitUtility::SubmitGuildChat(ChatSubmitUtility::CreateRecruitChatBody(text)))
//   …
//
// A post ends with the relay's refusal, or with null. A banned player is told so, and nothing is sent.

#pragma once

#include <string>

#include "net/chat/realtime_system.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

struct ChatSubmitUtility {
  using Outcome = engine::Task<net::RelayError>;

  static zuzoderaz::ChatBody CreateMessageBody(const std::string& text);
  // These two describe the current party; InvalidOperation without one.
  static zuzoderaz::ChatBody CreateRecruitChatBody(const std::string& text);
  static zuzoderaz::ChatBody CreateReinforcementChatBody();
  static std::string CreateRecruitMessageString();

  static Outcome SubmitCurrentWorldChat(const zuzoderaz::ChatBody& body);  // the channel that the player chose last
  static Outcome SubmitGuildChat(const zuzoderaz::ChatBody& body);
  static Outcome SubmitFriendChat(uint64_t playerId, const zuzoderaz::ChatBody& body);
  static Outcome SubmitGroupChat(uint32_t groupId, const zuzoderaz::ChatBody& body);
  static Outcome SubmitChat(std::string channel, zuzoderaz::ChatBody body);
};

}  // namespace social
