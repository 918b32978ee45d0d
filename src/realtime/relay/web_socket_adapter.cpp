#include "realtime/relay/web_socket_adapter.h"

#include <map>
#include <optional>
#include <utility>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/net/web_socket.h"
#include "engine/rx/subject.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "proto/social.pb.h"
#include "realtime/events/message_protocol.h"
#include "realtime/relay/frames.h"
#include "schema/record.h"

namespace realtime {
namespace {

constexpr double SecondsUntilPing = 30, SecondsToAnswer = 10;

const google::protobuf::Descriptor* RecordOf(OpCode code) {
  switch (code) {
    case OpCode::Empty:
      return zuzoderaz::Empty::descriptor();
    case OpCode::Error:
      return zuzoderaz::Error::descriptor();
    case OpCode::StatNumSub:
      return zuzoderaz::StatNumSub::descriptor();
    case OpCode::ChatRecieve:
      return proto::ChatPost::descriptor();
    case OpCode::ChatBadge:
      return zuzoderaz::ChatBadge::descriptor();
    case OpCode::RelayRecieve:
      return zuzoderaz::RelayBody::descriptor();
    default:
      return nullptr;
  }
}

RelayMessage Read(OpCode code, std::string_view record) {
  if (record.empty()) return {code, nullptr};
  const auto* type = RecordOf(code);
  if (!type) throw engine::FormatError(engine::Format("code:{0}. Resolver not defined", static_cast<int>(code)));
  return {code, schema::Decode(*type, record)};
}

// Takes the place of a reply that will never come.
RelayMessage Uncompleted() {
  auto error = std::make_shared<zuzoderaz::Error>();
  error->set_code(static_cast<int32_t>(ErrorCode::Uncompleted));
  error->set_msg("uncompleted");
  return {OpCode::Error, std::move(error)};
}

}  // namespace

// Used on the main thread only; the socket's thread posts to it.
struct WebSocketAdapter::Connection : std::enable_shared_from_this<Connection> {
  std::optional<engine::WebSocket> socket;
  ConnectionState state = ConnectionState::Close;
  bool isUnreachable = false;  // the last attempt to connect has failed; logged once, as attempts follow each other
  int32_t lastMessageId = 0;
  std::map<int32_t, engine::TaskSource<RelayMessage>> requests;
  engine::rx::Subject<RelayMessage> messages;
  engine::rx::Subject<rx::Unit> closed;
  engine::rx::SerialDisposable keepAlive;

  void Open(std::string url) {
    // Callbacks of the socket's thread run at the start of the next frame, if the connection still exists.
    const auto later = [weak = weak_from_this(), post = engine::FrameLoop::Current().Poster()](auto tell) {
      post([weak, tell] {
        if (const auto connection = weak.lock()) tell(*connection);
      });
    };
    engine::WebSocketEvents events;
    events.onOpen = [later] { later([](Connection& c) { c.OnOpen(); }); };
    events.onMessage = [later](engine::WebSocketMessage kind, std::string_view frame) {
      later([kind, frame = std::string(frame)](Connection& c) { c.OnFrame(kind, frame); });
    };
    events.onError = [later](const std::string& text) {
      later([text](Connection& c) {
        if (!c.isUnreachable) engine::LogError("WebSocket Error Message: " + text);
      });
    };
    events.onClose = [later](int code, const std::string& reason) {
      later([code, reason](Connection& c) { c.OnClose(code, reason); });
    };
    socket.emplace(std::move(url), std::move(events));
  }

  void OnOpen() {
    if (std::exchange(isUnreachable, false)) engine::LogInfo("WebSocket Open");
    state = ConnectionState::Open;
    KeepAlive();
  }

  // Sends a ping if the server has been silent for a while.
  void KeepAlive() {
    keepAlive = After(SecondsUntilPing, [this] { Ping(); });
  }

  // Closes a connection without an answer to the ping; otherwise pending requests would never end.
  void Ping() {
    socket->Ping([weak = weak_from_this(), post = engine::FrameLoop::Current().Poster()](auto roundTrip) {
      if (!roundTrip) return;
      post([weak] {
        if (const auto connection = weak.lock(); connection && connection->state == ConnectionState::Open) {
          connection->KeepAlive();
        }
      });
    });
    keepAlive = After(SecondsToAnswer, [this] {
      engine::LogWarning("Keepalive failed");
      socket->Close();
    });
  }

  static rx::Disposable After(double seconds, std::function<void()> run) {
    return engine::FrameLoop::Current().AfterSeconds(seconds, std::move(run), engine::Clock::Unscaled);
  }

  void OnFrame(engine::WebSocketMessage kind, const std::string& frame) {
    if (state == ConnectionState::Open) KeepAlive();
    if (kind == engine::WebSocketMessage::Ping) return;
    if (kind == engine::WebSocketMessage::Text) return engine::LogError("Text message is not supported");
    if (frame.empty()) return engine::LogError("Empty message was received");
    const auto head = Deserialize<FrameHead>(frame);
    const auto record = std::string_view(frame).substr(FrameHead::Size);
    if (head.type == FrameType::Message) messages.OnNext(Read(head.code, record));
    if (head.type == FrameType::Reply) OnReply(head, record);
  }

  void OnReply(const FrameHead& head, std::string_view record) {
    try {
      End(head.messageId, Read(head.code, record));
    } catch (const engine::Error& error) {
      engine::LogError(
          engine::Format("The relay's reply to request {0} can't be read: {1}", head.messageId, error.what()));
      End(head.messageId, Uncompleted());
    }
  }

  void End(int32_t messageId, const RelayMessage& reply) {
    if (const auto request = requests.extract(messageId)) request.mapped().SetResult(reply);
  }
  void EndAll() {
    while (!requests.empty()) End(requests.begin()->first, Uncompleted());
  }

  void OnClose(int code, const std::string& reason) {
    keepAlive.Clear();
    if (!isUnreachable) engine::LogInfo(engine::Format("WebSocket Close {0} {1}", code, reason));
    isUnreachable = state == ConnectionState::Connecting;
    state = ConnectionState::Close;
    EndAll();
    closed.OnNext({});
  }
};

WebSocketAdapter::WebSocketAdapter(std::string url) : connection(std::make_shared<Connection>()) {
  connection->Open(std::move(url));
}

WebSocketAdapter::~WebSocketAdapter() {
  connection->socket.reset();
  connection->state = ConnectionState::Close;
  connection->keepAlive.Dispose();
  connection->EndAll();
}

ConnectionState WebSocketAdapter::State() const { return connection->state; }
rx::Observable<RelayMessage> WebSocketAdapter::ObserveMessages() const { return connection->messages; }
rx::Observable<rx::Unit> WebSocketAdapter::ObserveClosed() const { return connection->closed; }

engine::Task<> WebSocketAdapter::ConnectAsync() {
  const auto line = connection;
  if (line->state == ConnectionState::Close) {
    line->state = ConnectionState::Connecting;
    line->socket->Connect();
  }
  const auto isOver = [line] { return line->state != ConnectionState::Connecting; };
  co_await engine::Until(isOver);
}

engine::Task<> WebSocketAdapter::CloseAsync() {
  const auto line = connection;
  if (line->state == ConnectionState::Close) co_return;
  line->socket->Close();
  const auto isOver = [line] { return line->state == ConnectionState::Close; };
  co_await engine::Until(isOver);
}

engine::Task<RelayMessage> WebSocketAdapter::Send(OpCode code, std::string payload) {
  if (connection->state != ConnectionState::Open) {
    engine::LogError(engine::Format("Not connected. code: {0} / state: {1}", engine::EnumName(code),
                                    engine::EnumName(connection->state)));
    return engine::Finished(Uncompleted());
  }
  const int32_t messageId = ++connection->lastMessageId;
  const auto answer = connection->requests[messageId].GetTask();
  const auto onSent = [=, weak = std::weak_ptr(connection), post = engine::FrameLoop::Current().Poster()](bool sent) {
    if (sent) return;
    engine::LogError(engine::Format("Is not completed. code:{0}", engine::EnumName(code)));
    post([weak, messageId] {
      if (const auto line = weak.lock()) line->End(messageId, Uncompleted());
    });
  };
  connection->socket->Send(Serialize(RequestHead{messageId, code}) + payload, onSent);
  return answer;
}

std::shared_ptr<const zuzoderaz::Error> WebSocketAdapter::ErrorOf(const RelayMessage& reply) {
  const auto error = std::dynamic_pointer_cast<const zuzoderaz::Error>(reply.record);
  return error ? error : std::make_shared<const zuzoderaz::Error>();
}

RelayMessage WebSocketAdapter::Unexpected(const RelayMessage& reply) {
  engine::LogError("The relay answered with an unexpected record: " + reply.record->GetTypeName());
  return Uncompleted();
}

}  // namespace realtime
