// Requests to the game server's API. Each path is one function in src/net/api. A request is sent once its result is
// awaited or subscribed to:
//
//   const auto guild = co_await GuildApi::DetailAsync();                  // std::shared_ptr<const proto::GuildDetail>
//   subscriptions << GuildApi::DetailAsync().Subscribe([this](const auto& guild) { view.Show(*guild); });
//   GuildApi::BreakupAsync().Forget();
//
// Changes of the player's data are merged into the StoredContext before the caller gets the reply. A failed request
// shows its dialog and may be repeated. If it is refused, awaiting it throws engine::Cancelled once the dialog is
// closed, and subscribers receive nothing. Only requests with RequestOption::ThrowOnError throw a
// ProtoRequestException.
//
// To add a path, add a line to the header of its class and one to the source:
//
//   static Call<proto::Nocontent> CreateAsync(std::string_view name, uint32_t symbol);
//
//   Call<proto::Nocontent> GuildApi::CreateAsync(std::string_view name, uint32_t symbol) {
//     return Post("/guild/create", {{"name", name}, {"symbol", symbol}});
//   }

#pragma once

#include "engine/task/task.h"
#include "net/proto_http_client.h"

namespace net {

// The awaiter for a call.
class ReplyWait : public engine::Wait {
 public:
  ReplyWait(const ProtoHttpClient& request, const google::protobuf::Descriptor& type);

 protected:
  // Rethrows the request's failure.
  const ProtoReply& Received() const;

 private:
  struct Result;
  explicit ReplyWait(const ProtoHttpClient& request, const google::protobuf::Descriptor& type,
                     std::shared_ptr<Result> result);
  std::shared_ptr<Result> result;
};

template <class T>
class [[nodiscard]] Call {
 public:
  using Reply = std::shared_ptr<const T>;

  Call(ProtoHttpClient request) : request(std::move(request)), type(&schema::TypeOf<T>()) {}

  // Returns the same request with another option.
  Call With(RequestOption option) const {
    Call other = *this;
    other.request.With(option);
    return other;
  }
  Call HandledBy(ErrorHandler handler) const {
    Call other = *this;
    other.request.HandledBy(std::move(handler));
    return other;
  }

  // For requests that the client sends by itself, whatever the player is doing: see RequestOption. The player isn't
  // told of a failure; the caller is, as with any other request.
  Call InBackground() const { return Unseen(RequestOption::InBackground); }
  Call UntilAnswered() const { return Unseen(RequestOption::UntilAnswered); }

  // Calls `next` with the reply. A failure that the request reports to its caller is logged if there is no handler for
  // it.
  template <class F>
  rx::Disposable Subscribe(F next, std::function<void(std::exception_ptr)> failed = {}) const {
    return request.Send(*type, {[next = std::move(next)](const ProtoReply& reply) { next(reply.As<T>()); }, failed});
  }
  // Sends the request without waiting for it. Only a restart of the client cancels it.
  void Forget() const { request.Send(*type, {}).Forget(); }

  auto operator co_await() const {
    struct Waiting : ReplyWait {
      using ReplyWait::ReplyWait;
      Reply await_resume() const { return Received().template As<T>(); }
    };
    return Waiting(request, *type);
  }

  // Converts to a stream. Each subscription sends the request again. If it is refused, the stream completes without a
  // value.
  rx::Observable<Reply> Observe() const {
    return rx::Observable<Reply>::Create([call = *this](const rx::SinkPtr<Reply>& sink) {
      const auto tell = [sink](const ProtoReply& reply) {
        sink->OnNext(reply.As<T>());
        sink->OnCompleted();
      };
      const auto fail = [sink](std::exception_ptr problem) { sink->OnError(problem); };
      sink->Owns(call.request.Send(*call.type, {tell, fail, [sink] { sink->OnCompleted(); }}));
    });
  }

 private:
  Call Unseen(RequestOption option) const {
    option.isThrowOnError = request.Option().isThrowOnError;
    return With(option);
  }

  ProtoHttpClient request;
  const google::protobuf::Descriptor* type;
};

}  // namespace net
