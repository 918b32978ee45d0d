// Posts to the chat, also from outside the chat window:
//
//   if (const auto error = co_await ChatSubmitUtility::SubmitGuildChat(ChatSubmitUtility::CreateRecruitChatBody(text)))
//   …
//
// A post returns the relay's error, or null. A banned player sees a message, and nothing is sent.

#pragma once

#include <string>

#include "net/chat/realtime_system.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

struct ChatSubmitUtility {
  using Outcome = engine::Task<net::RelayError>;

  static zuzoderaz::ChatBody CreateMessageBody(const std::string& text);
  // Both functions describe the current party, and throw InvalidOperation without one.
  static zuzoderaz::ChatBody CreateRecruitChatBody(const std::string& text);
  static zuzoderaz::ChatBody CreateReinforcementChatBody();
  static std::string CreateRecruitMessageString();

  // Posts to the world channel that the player chose last.
  static Outcome SubmitCurrentWorldChat(const zuzoderaz::ChatBody& body);
  static Outcome SubmitGuildChat(const zuzoderaz::ChatBody& body);
  static Outcome SubmitFriendChat(uint64_t playerId, const zuzoderaz::ChatBody& body);
  static Outcome SubmitGroupChat(uint32_t groupId, const zuzoderaz::ChatBody& body);
  static Outcome SubmitChat(std::string channel, zuzoderaz::ChatBody body);
};

}  // namespace social
