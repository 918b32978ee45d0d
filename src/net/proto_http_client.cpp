#include "net/proto_http_client.h"

#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "net/errors/error_handlers.h"
#include "net/network_dispatcher.h"
#include "net/network_events.h"
#include "net/proto_parser.h"
#include "net/web_config.h"
#include "net/web_request.h"
#include "pcommon/common.pb.h"

namespace net {

namespace {

constexpr int kMostLogins = 2;  // per request; more wouldn't help

ProtoRequestException AsPanic(ProtoRequestException refusal) {
  const auto error = std::make_shared<pcommon::Error>(*refusal.error);
  refusal.level = static_cast<int64_t>(ProtoError::Level::Panic);
  error->set_level(refusal.level);
  refusal.error = error;
  return refusal;
}

// Many reply types have an `error` field for refusals.
bool IsRefusal(const google::protobuf::Message& reply) {
  const auto* const field = reply.GetDescriptor()->FindFieldByName("error");
  if (!field || field->message_type() != pcommon::Error::descriptor()) return false;
  return static_cast<const pcommon::Error&>(reply.GetReflection()->GetMessage(reply, field)).code() != 0;
}

}  // namespace

using engine::Task;

// A running request with the stages of its processing, the outermost first.
struct ProtoHttpClient::Run {
  using Ptr = std::shared_ptr<const Run>;

  ProtoHttpClient request;
  const google::protobuf::Descriptor* replyType;
  ReplyListener to;

  static Task<> Deliver(Ptr run);
  static Task<ProtoReply> SendUntilAnswered(Ptr run);
  static Task<ProtoReply> SendOnce(Ptr run);
  static Task<std::shared_ptr<const engine::HttpRequest>> ExchangeInOrder(Ptr run);
  Task<bool> Handle(const ProtoRequestException& refusal) const;
  WebRequest Order() const;
};

ProtoHttpClient::ProtoHttpClient(std::string path) : path(std::move(path)), config(ProtoHttpConfig::Get()) {}

rx::Disposable ProtoHttpClient::Send(const google::protobuf::Descriptor& replyType, ReplyListener to) const {
  const auto run = [run = std::make_shared<const Run>(Run{*this, &replyType, std::move(to)})] {
    return Run::Deliver(run);
  };
  auto& dispatcher = NetworkDispatcher::Instance();
  return isParallel || option.isInBackground ? dispatcher.Start(run) : dispatcher.Enqueue(run);
}

Task<> ProtoHttpClient::Run::Deliver(Ptr run) {
  const RequestOption& option = run->request.option;
  std::optional<ProtoReply> reply;
  std::exception_ptr problem;
  try {
    reply = co_await SendUntilAnswered(run);
  } catch (const ProtoRequestException&) {
    if (option.isThrowOnError) problem = std::current_exception();
  } catch (...) {
    problem = std::current_exception();
  }
  if (option.isInBackground && !option.isThrowOnError && problem) engine::LogException(std::exchange(problem, nullptr));

  try {
    if (reply) {
      // A failing step doesn't keep the reply from the caller.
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
  // Only the player's own requests lock the screen. If refused logins counted, too, screens would reload and log in
  // again.
  const bool isFromPlayer = option.mask != app::InteractableMask::None;
  if (isFromPlayer && (!reply || IsRefusal(*reply->record))) NetworkEvents::RaiseRefusal();
}

Task<ProtoReply> ProtoHttpClient::Run::SendUntilAnswered(Ptr run) {
  for (int logins = 0;;) {
    std::optional<ProtoRequestException> refusal;
    try {
      co_return co_await SendOnce(run);
    } catch (const ProtoRequestException& problem) {
      refusal = problem;
    }
    if (refusal->level == static_cast<int64_t>(ProtoError::Level::Unauthorized) && ++logins > kMostLogins)
      refusal = AsPanic(*refusal);
    const auto answer = run->Handle(*refusal);
    const bool again = co_await answer;
    if (!again) throw *refusal;
  }
}

Task<ProtoReply> ProtoHttpClient::Run::SendOnce(Ptr run) {
  const auto lock = app::LockInput(run->request.option.mask);
  const auto sign = app::ConnectIndicator::Instance().On(run->request.option.indicatorMask);
  const auto exchange = co_await ExchangeInOrder(run);
  if (exchange->Result() != engine::HttpResult::Success) ThrowFailure(*exchange, run->request.isLookUp);
  try {
    co_return co_await ReadReply(exchange, run->replyType, run->request.option.isInBackground);
  } catch (const engine::FormatError&) {
    // Rethrow if nothing is lost: a GET has changed nothing on the server, and a reply type without fields contains
    // nothing. Any other unreadable reply counts as a lost connection.
    if (run->request.query || run->replyType->field_count() == 0) throw;
  }
  ThrowBroken(*exchange);
}

// If the player has changed something while a background request was running, its reply may be outdated and would
// revert the screen. The request is repeated then.
Task<std::shared_ptr<const engine::HttpRequest>> ProtoHttpClient::Run::ExchangeInOrder(Ptr run) {
  static uint64_t changes = 0;  // counts the player's changing requests
  const ProtoHttpClient& request = run->request;
  while (true) {
    const uint64_t before = changes;
    const auto exchange = co_await Exchange(run->Order());
    if (!request.isLookUp && !request.option.isInBackground) ++changes;
    if (!request.isLookUp || !request.option.isInBackground || changes == before) co_return exchange;
  }
}

Task<bool> ProtoHttpClient::Run::Handle(const ProtoRequestException& refusal) const {
  if (!request.option.isInBackground) return request.errorHandler(refusal);
  engine::LogWarning(refusal.what());
  return HandleInBackground(static_cast<ProtoError::Level>(refusal.level), request.option.isPersistent);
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
  request.isLookUp = true;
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
