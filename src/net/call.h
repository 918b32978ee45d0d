// The server's API. Each of its paths is one function, in src/net/api. Nothing is sent before somebody wants the reply:
//
//   const auto guild = co_await GuildApi::DetailAsync();                  // std::shared_ptr<const proto::GuildDetail>
//   subscriptions << GuildApi::DetailAsync().Subscribe([this](const auto& guild) { view.Show(*guild); });
//   GuildApi::BreakupAsync().Forget();
//
// When the reply arrives, the stored user data has taken in what it says about the player. A request that fails shows
// its dialog and may be sent again; if it is refused for good, awaiting it throws engine::Cancelled once the dialog
// is closed, and subscribers hear nothing. Only those with RequestOption::ThrowOnError fail with a
// ProtoRequestException.
//
// A new path is a line in the header of its class and one in the source:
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

// What a task waits for when it awaits a call.
class ReplyWait : public engine::Wait {
 public:
  ReplyWait(const ProtoHttpClient& request, const google::protobuf::Descriptor& type);

 protected:
  // Throws what the request failed with.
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

  // The same request with another option than its own.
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

  // For what the client asks by itself, whatever the player is doing: see RequestOption. A failure reaches the caller
  // as it would otherwise, but not the player.
  Call InBackground() const { return Unseen(RequestOption::InBackground); }
  Call UntilAnswered() const { return Unseen(RequestOption::UntilAnswered); }

  // `next` is given the Reply. Failures that reach the caller are logged if nothing else is done about them.
  template <class F>
  rx::Disposable Subscribe(F next, std::function<void(std::exception_ptr)> failed = {}) const {
    return request.Send(*type, {[next = std::move(next)](const ProtoReply& reply) { next(reply.As<T>()); }, failed});
  }
  // Ended by nothing but a restart.
  void Forget() const { request.Send(*type, {}).Forget(); }

  auto operator co_await() const {
    struct Waiting : ReplyWait {
      using ReplyWait::ReplyWait;
      Reply await_resume() const { return Received().template As<T>(); }
    };
    return Waiting(request, *type);
  }

  // For stream operators; each subscription sends it anew. A refusal completes it without a value.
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
