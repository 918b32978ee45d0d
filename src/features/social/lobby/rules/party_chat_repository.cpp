#include "features/social/lobby/rules/party_chat_repository.h"

#include "engine/text/blank.h"
#include "net/realtime/realtime_context.h"
#include "proto/social.pb.h"
#include "streaming/party.pb.h"
#include "zuzoderaz/chat.pb.h"

namespace social {
namespace {

using ChatLine = IChatRepository::Message;

bool IsPartyPost(const net::ChatPost& post) {
  return net::FindChatCategory(post->message().channel()) == net::ChatCategory::Party;
}

bool IsChatEvent(const IPartyEvents::Notice& notice) {
  return notice->raise_event().code() == ChatRepository::kChatEventCode;
}

ChatLine LineOfPost(const net::ChatPost& post) { return ChatLine(post, &post->message()); }

ChatLine LineOfEvent(const IPartyEvents::Notice& notice) {
  const auto line = std::make_shared<zuzoderaz::ChatMessage>();
  line->set_uid(notice->sender_player_id());
  line->set_message(notice->raise_event().message());
  return line;
}

}  // namespace

void ChatRepository::SendMessage(const std::string& message) {
  if (!party.IsInRoom() || engine::IsBlank(message)) return;
  LumoParty::RaiseEvent event;
  event.set_group(LumoParty::ReceiverGroup::All);
  event.set_code(kChatEventCode);
  event.set_message(message);
  party.RaiseEvent(event);
}

rx::Observable<ChatLine> ChatRepository::ObserveMessage() {
  const auto posts = net::RealtimeContext::Instance().GetChatMessageHistory().ObserveAdd();
  const auto events = party.ObserveRaiseEvent();
  return posts.Where(IsPartyPost).Select(LineOfPost).Merge(events.Where(IsChatEvent).Select(LineOfEvent));
}

}  // namespace social
