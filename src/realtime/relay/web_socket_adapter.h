// A connection to the relay server. It matches replies to requests, and reports all other messages. Callbacks run on
// the main thread.

#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <string>

#include "engine/rx/observable.h"
#include "engine/task/task.h"
#include "realtime/relay/async_reply.h"
#include "realtime/relay/op_code.h"

namespace realtime {

// A received record with its operation code; null if the server sent only the code.
struct RelayMessage {
  OpCode code{};
  std::shared_ptr<const google::protobuf::Message> record;
};

class WebSocketAdapter {
 public:
  explicit WebSocketAdapter(std::string url);
  ~WebSocketAdapter();
  WebSocketAdapter(const WebSocketAdapter&) = delete;
  WebSocketAdapter& operator=(const WebSocketAdapter&) = delete;

  ConnectionState State() const;
  // Completes when the connection is open or has failed; State() tells which.
  engine::Task<> ConnectAsync();
  engine::Task<> CloseAsync();

  // Every request completes: with the server's reply, or with the error Uncompleted if none can come any more.
  template <class T>
  engine::Task<AsyncReply<T>> SendAsync(OpCode code, std::string payload) {
    return Expect<T>(Send(code, std::move(payload)));
  }
  template <class T>
  engine::Task<AsyncReply<T>> SendAsync(OpCode code, const google::protobuf::Message& record) {
    return SendAsync<T>(code, record.SerializeAsString());
  }

  rx::Observable<RelayMessage> ObserveMessages() const;
  rx::Observable<rx::Unit> ObserveClosed() const;  // emits after all pending requests have completed

 private:
  struct Connection;

  engine::Task<RelayMessage> Send(OpCode code, std::string payload);

  template <class T>
  static engine::Task<AsyncReply<T>> Expect(engine::Task<RelayMessage> answer) {
    const RelayMessage reply = co_await answer;
    if (reply.code == OpCode::Error) co_return AsyncReply<T>{nullptr, ErrorOf(reply)};
    const auto result = std::dynamic_pointer_cast<const T>(reply.record);
    if (reply.record && !result) co_return AsyncReply<T>{nullptr, ErrorOf(Unexpected(reply))};
    co_return AsyncReply<T>{result, nullptr};
  }
  static std::shared_ptr<const zuzoderaz::Error> ErrorOf(const RelayMessage& reply);
  static RelayMessage Unexpected(const RelayMessage& reply);

  std::shared_ptr<Connection> connection;
};

}  // namespace realtime
