// Posting to the chat, also from outside its window:
//
//   if (const auto error = co_await ChatSubmit::ToGuild(ChatSubmit::RecruitBody(text))) …
//
// A post ends with the relay's refusal, or with null. A banned player is told so, and nothing is sent.

#pragma once

#include <string>

#include "net/realtime/realtime_system.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

struct ChatSubmit {
  using Outcome = engine::Task<net::RelayError>;

  static zuzoderaz::ChatBody MessageBody(const std::string& text);
  // These two describe the current party; InvalidOperation without one.
  static zuzoderaz::ChatBody RecruitBody(const std::string& text);
  static zuzoderaz::ChatBody ReinforcementBody();
  static std::string DefaultRecruitText();

  static Outcome ToCurrentWorld(const zuzoderaz::ChatBody& body);  // the channel that the player chose last
  static Outcome ToGuild(const zuzoderaz::ChatBody& body);
  static Outcome ToFriend(uint64_t playerId, const zuzoderaz::ChatBody& body);
  static Outcome ToGroup(uint32_t groupId, const zuzoderaz::ChatBody& body);
  static Outcome ToChannel(std::string channel, zuzoderaz::ChatBody body);
};

}  // namespace social
