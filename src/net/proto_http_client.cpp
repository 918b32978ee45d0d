#include "net/proto_http_client.h"

#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "net/errors/error_handlers.h"
#include "net/network_dispatcher.h"
#include "net/network_events.h"
#include "net/proto_parser.h"
#include "net/web_config.h"
#include "net/web_request.h"

namespace net {

using engine::Task;

constexpr int kMostLogins = 2;  // for one request: more don't help

// A request under way, and the steps of that way from the outermost to the innermost.
struct ProtoHttpClient::Run {
  using Ptr = std::shared_ptr<const Run>;

  ProtoHttpClient request;
  const google::protobuf::Descriptor* replyType;
  ReplyListener to;

  static Task<> Deliver(Ptr run);
  static Task<ProtoReply> SendUntilAnswered(Ptr run);
  static Task<ProtoReply> SendOnce(Ptr run);
  WebRequest Order() const;
};

ProtoHttpClient::ProtoHttpClient(std::string path) : path(std::move(path)), config(ProtoHttpConfig::Get()) {}

rx::Disposable ProtoHttpClient::Send(const google::protobuf::Descriptor& replyType, ReplyListener to) const {
  const auto run = [run = std::make_shared<const Run>(Run{*this, &replyType, std::move(to)})] {
    return Run::Deliver(run);
  };
  auto& dispatcher = NetworkDispatcher::Instance();
  return isParallel ? dispatcher.Start(run) : dispatcher.Enqueue(run);
}

Task<> ProtoHttpClient::Run::Deliver(Ptr run) {
  std::optional<ProtoReply> reply;
  std::exception_ptr problem;
  try {
    reply = co_await SendUntilAnswered(run);
  } catch (const ProtoRequestException&) {
    if (run->request.option.isThrowOnError) problem = std::current_exception();
  } catch (...) {
    problem = std::current_exception();
  }

  try {
    if (reply) {
      // The caller gets the reply even if a step fails.
      for (const auto& step : run->request.steps) engine::RunContained([&] { step(*reply); });
      if (run->to.next) run->to.next(*reply);
    } else if (problem) {
      run->to.failed ? run->to.failed(problem) : engine::LogException(problem);
    } else if (run->to.refused) {
      run->to.refused();
    }
  } catch (...) {
    engine::LogError("Network request queue was blocked.");
    engine::LogException(std::current_exception());
  }
}

Task<ProtoReply> ProtoHttpClient::Run::SendUntilAnswered(Ptr run) {
  for (int logins = 0;;) {
    std::optional<ProtoRequestException> refusal;
    try {
      co_return co_await SendOnce(run);
    } catch (const ProtoRequestException& problem) {
      refusal = problem;
    }
    const bool isUnauthorized = refusal->level == static_cast<int64_t>(ProtoError::Level::Unauthorized);
    const bool isHopeless = isUnauthorized && ++logins > kMostLogins;
    const auto answer =
        isHopeless ? Panic(*refusal->error, ErrorFormatter::Api()) : run->request.errorHandler(*refusal);
    const bool again = co_await answer;
    if (!again) throw *refusal;
  }
}

Task<ProtoReply> ProtoHttpClient::Run::SendOnce(Ptr run) {
  const auto lock = app::LockInput(run->request.option.mask);
  const auto sign = app::ConnectIndicator::Instance().On(run->request.option.indicatorMask);
  const auto exchange = co_await Exchange(run->Order());
  if (exchange->Result() != engine::HttpResult::Success) ThrowFailure(*exchange);
  try {
    co_return co_await ReadReply(exchange, run->replyType);
  } catch (const engine::FormatError&) {
    // A GET has changed nothing at the server, and a reply without fields would have told nothing.
    if (run->request.query || run->replyType->field_count() == 0) throw;
  }
  ThrowBroken(*exchange);
}

WebRequest ProtoHttpClient::Run::Order() const {
  return {.url = WithQuery(request.config->baseUrl + request.path, request.query.value_or(engine::HttpForm())),
          .form = request.form,
          .body = request.body,
          .headers = request.config->headers,
          .timeout = request.timeout};
}

Task<bool> HandleError(ProtoRequestException refusal) {
  NetworkEvents::RaiseError(refusal.error);
  const bool again = co_await HandleByLevel(*refusal.error);
  NetworkEvents::CompleteError(refusal.error);
  co_return again;
}

Task<bool> HandleWithoutMessage(ProtoRequestException refusal) {
  if (refusal.level != static_cast<int64_t>(ProtoError::Level::NotifyOnly)) return HandleError(std::move(refusal));
  engine::LogWarning(refusal.what());
  return engine::Finished(false);
}

ProtoHttpClient Get(std::string path, const ApiParameter& fields) {
  ProtoHttpClient request(std::move(path));
  request.query = fields.Get();
  return request;
}

ProtoHttpClient Post(std::string path, const ApiParameter& fields) {
  ProtoHttpClient request(std::move(path));
  request.form = fields.Get();
  return request;
}

ProtoHttpClient PostRecord(std::string path, const google::protobuf::Message& record) {
  ProtoHttpClient request(std::move(path));
  request.body = schema::Encode(record);
  return request;
}

}  // namespace net
