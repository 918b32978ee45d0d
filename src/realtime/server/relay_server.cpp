#include "realtime/server/relay_server.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/characters.h"
#include "engine/text/format.h"
#include "proto/social.pb.h"
#include "realtime/events/message_protocol.h"
#include "realtime/relay/frames.h"
#include "schema/record.h"

namespace realtime {
namespace {

using Record = std::unique_ptr<google::protobuf::Message>;

Record Refuse(ErrorCode code, const std::string& why) {
  auto error = std::make_unique<zuzoderaz::Error>();
  error->set_code(static_cast<int32_t>(code));
  error->set_msg(why);
  return error;
}

std::set<std::string> ChannelsOf(std::string_view request) {
  const auto record = schema::Decode<zuzoderaz::Channel>(request);
  return {record->channels().begin(), record->channels().end()};
}

// Limits the size of a post. The client posts shorter texts, and to one channel at a time.
template <class Publication>
void RequireSize(const Publication& publication, const std::string& text, const std::string& attachment) {
  constexpr int kMostChannels = 10;
  const bool isTooHigh = std::ranges::count(text, '\n') > kMostLineBreaks;
  if (engine::CountCharacters(text) > kLongestPost || attachment.size() > kLongestAttachment || isTooHigh)
    throw engine::FormatError("The post is too long.");
  if (publication.channels_size() > kMostChannels) throw engine::FormatError("The post goes to too many channels.");
}

OpCode CodeOf(const google::protobuf::Message& reply) {
  if (reply.GetDescriptor() == zuzoderaz::Error::descriptor()) return OpCode::Error;
  return reply.GetDescriptor() == zuzoderaz::StatNumSub::descriptor() ? OpCode::StatNumSub : OpCode::Empty;
}

}  // namespace

struct RelayServer::Visitor {
  std::unique_ptr<Link> link;
  std::set<std::string> channels;
  uint64_t playerId = 0;  // 0 before the login
  bool isOver = false;

  void Send(const FrameHead& head, const google::protobuf::Message& record) const {
    link->Send(Serialize(head) + schema::Encode(record));
  }
};

RelayServer::RelayServer(Settings settings) : settings(std::move(settings)) {}
RelayServer::~RelayServer() = default;

void RelayServer::Accept(std::unique_ptr<Link> link) {
  visitors.push_back(std::make_unique<Visitor>(Visitor{std::move(link)}));
}

void RelayServer::Step() {
  for (const auto& visitor : visitors) {
    if (visitor->isOver) continue;
    visitor->isOver = visitor->link->State() == LinkState::Closed;
    try {
      Answer(*visitor);
    } catch (const engine::Error& error) {
      engine::LogWarning(engine::Format("A client of the relay is sent away: {0}", error.what()));
      visitor->isOver = true;
    }
  }
  std::erase_if(visitors, [](const auto& visitor) { return visitor->isOver; });
}

void RelayServer::Answer(Visitor& visitor) {
  while (const auto frame = visitor.link->Receive()) {
    const auto head = Deserialize<RequestHead>(*frame);
    const auto reply = Handle(visitor, head.code, std::string_view(*frame).substr(RequestHead::Size));
    visitor.Send({FrameType::Reply, head.messageId, CodeOf(*reply)}, *reply);
  }
}

Record RelayServer::Handle(Visitor& visitor, OpCode code, std::string_view request) {
  if (code == OpCode::Auth) Authenticate(visitor, std::string(request));
  if (visitor.playerId == 0) return Refuse(ErrorCode::Auth, "The session is not valid.");
  const auto isAdmitted = [&](const std::string& channel) { return settings.admits(visitor.playerId, channel); };
  switch (code) {
    case OpCode::Auth:
      break;
    case OpCode::Subscribe: {
      auto channels = ChannelsOf(request);
      if (!std::ranges::all_of(channels, isAdmitted))
        return Refuse(ErrorCode::ChatPermission, "The channel is closed.");
      visitor.channels.merge(channels);
      break;
    }
    case OpCode::Unubscribe:
      for (const auto& channel : ChannelsOf(request)) visitor.channels.erase(channel);
      break;
    case OpCode::StatNumSub: {
      auto counts = std::make_unique<zuzoderaz::StatNumSub>();
      for (const auto& channel : ChannelsOf(request)) {
        (*counts->mutable_nums())[channel] = CountSubscribers(channel);
      }
      return counts;
    }
    case OpCode::ChatPublish: {
      const auto publication = schema::Decode<zuzoderaz::ChatPublish>(request);
      const auto& channels = publication->channels();
      RequireSize(*publication, publication->body().message(), publication->body().attachment());
      if (publication->body().type() > kLastPlayersType) throw engine::FormatError("Players don't write such posts.");
      if (!std::ranges::all_of(channels, isAdmitted))
        return Refuse(ErrorCode::ChatPermission, "The channel is closed.");
      for (const auto& channel : channels) Post(visitor.playerId, channel, publication->body());
      break;
    }
    case OpCode::RelayPublish: {
      const auto publication = schema::Decode<zuzoderaz::RelayPublish>(request);
      RequireSize(*publication, "", publication->body().content());
      if (!std::ranges::all_of(publication->channels(), isAdmitted))
        return Refuse(ErrorCode::ChatPermission, "The channel is closed.");
      for (const auto& channel : publication->channels()) Publish(channel, OpCode::RelayRecieve, publication->body());
      break;
    }
    default:
      throw engine::FormatError(engine::Format("The relay knows no request {0}.", static_cast<int>(code)));
  }
  return std::make_unique<zuzoderaz::Empty>();
}

void RelayServer::Post(uint64_t playerId, const std::string& channel, const zuzoderaz::ChatBody& body) {
  proto::ChatPost post;
  *post.mutable_user() = settings.describe(playerId);
  auto& message = *post.mutable_message();
  message.set_channel(channel);
  message.set_uid(playerId);  // overrides the sender that the client claims
  message.set_type(body.type());
  message.set_tag(body.tag());
  message.set_stamp(body.stamp());
  message.set_message(body.message());
  message.set_attachment(body.attachment());
  message.set_posted_at(engine::Format("{0:x}", settings.now()));
  message.set_id(settings.store ? settings.store(post) : ++lastPostId);
  Publish(channel, OpCode::ChatRecieve, post);
}

// A player has one connection only: a new one closes the old one, which may be dead or belong to another device.
void RelayServer::Authenticate(Visitor& visitor, const std::string& token) {
  visitor.playerId = settings.findPlayer(token);
  if (visitor.playerId == 0) return;
  visitor.link->Keep();
  for (const auto& other : visitors)
    if (other.get() != &visitor && other->playerId == visitor.playerId) other->isOver = true;
}

int32_t RelayServer::CountSubscribers(const std::string& channel) const {
  const auto listens = [&](const auto& visitor) { return visitor->channels.contains(channel); };
  return static_cast<int32_t>(std::ranges::count_if(visitors, listens));
}

bool RelayServer::IsListening(uint64_t playerId, const std::string& channel) const {
  return std::ranges::any_of(visitors, [&](const auto& visitor) {
    return visitor->playerId == playerId && visitor->channels.contains(channel);
  });
}

void RelayServer::CloseToOthers(const std::string& channel) {
  const Record refusal = Refuse(ErrorCode::ChatPermission, channel);
  for (const auto& visitor : visitors) {
    if (!visitor->channels.contains(channel) || settings.admits(visitor->playerId, channel)) continue;
    visitor->channels.erase(channel);
    visitor->Send({FrameType::Message, 0, OpCode::Error}, *refusal);
  }
}

std::set<std::string> RelayServer::Channels() const {
  std::set<std::string> all;
  for (const auto& visitor : visitors) all.insert(visitor->channels.begin(), visitor->channels.end());
  return all;
}

void RelayServer::Publish(const std::string& channel, OpCode code, const google::protobuf::Message& record) const {
  for (const auto& visitor : visitors) {
    if (visitor->channels.contains(channel) && settings.admits(visitor->playerId, channel))
      visitor->Send({FrameType::Message, 0, code}, record);
  }
}

}  // namespace realtime
