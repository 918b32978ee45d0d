#include "features/social/lobby/rules/party_chat_repository.h"

#include "app/stored_data/player_queries.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"
#include "features/social/party/rules/party_system.h"
#include "net/chat/realtime_context.h"
#include "proto/social.pb.h"
#include "realtime/relay/op_code.h"
#include "streaming/party.pb.h"
#include "zuzoderaz/chat.pb.h"

namespace social {
namespace {

using ChatLine = IChatRepository::Message;

bool IsPartyPost(const net::ChatPost& post) {
  return net::FindChatCategory(post->message().channel()) == net::ChatCategory::Party;
}

bool IsChatEvent(const party::RaiseEventResult& event) {
  return event.content.code() == static_cast<int32_t>(party::PartyEvCode::Chat) &&
         !app::IsBlocking(app::StoredContext::Instance(), event.playerId);
}

ChatLine LineOfPost(const net::ChatPost& post) { return ChatLine(post, &post->message()); }

ChatLine LineOfEvent(const party::RaiseEventResult& event) {
  const auto line = std::make_shared<zuzoderaz::ChatMessage>();
  line->set_uid(event.playerId);
  line->set_message(std::string(engine::FirstCharacters(event.content.message(), realtime::kLongestPost)));
  return line;
}

}  // namespace

void ChatRepository::SendMessage(const std::string& message) {
  if (!client.IsInRoom() || engine::IsBlank(message)) return;
  LumoParty::RaiseEvent event = party::RaiseEventFactory::ForAll(party::PartyEvCode::Chat);
  event.set_message(message);
  client.RaiseEventAsync(event).Forget();
}

rx::Observable<ChatLine> ChatRepository::ObserveMessage() {
  const auto posts = net::RealtimeContext::Instance().GetChatMessageHistory().ObserveAdd();
  const auto events = client.EventListener().ObserveRaiseEvent();
  return posts.Where(IsPartyPost).Select(LineOfPost).Merge(events.Where(IsChatEvent).Select(LineOfEvent));
}

}  // namespace social
