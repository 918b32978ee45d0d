#include "net/proto_parser.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"
#include "net/data_versions.h"
#include "net/errors/proto_error.h"
#include "pcommon/common.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/fields.h"

namespace net {
namespace {

std::optional<std::string_view> Find(const engine::HttpHeaders& headers, std::string_view name) {
  const auto found = headers.find(name);
  if (found == headers.end()) return std::nullopt;
  return found->second;
}

void SyncServerTime(const engine::HttpHeaders& headers) {
  if (const auto date = Find(headers, "X-Kelpa-Date")) return app::AppDateTime::SyncServerTimeFromUnix(*date);
  engine::LogError("The reply has no date; the clock goes on by itself.");
}

void SetVersion(const engine::HttpHeaders& headers) {
  const auto raise = [&](std::string_view name, DataVersion& version) {
    if (const auto told = ReadNumber(headers, name)) version.Raise(*told);
  };
  raise("X-Kelpa-App-Version-Master", DataVersions::Instance().master);
  raise("X-Kelpa-App-Version-Resource", DataVersions::Instance().resource);
}

std::shared_ptr<pcommon::Error> MakeError(const engine::HttpRequest& request, ProtoError::Level level) {
  auto error = std::make_shared<pcommon::Error>();
  error->set_code(request.Status());
  error->set_level(static_cast<int64_t>(level));
  error->set_detail(request.ErrorText());
  return error;
}

std::shared_ptr<const pcommon::Error> ReadError(const engine::HttpRequest& request, bool isLookUp) {
  if (request.Progress() < 0) {
    engine::LogWarning(engine::Format("[Network]{0} can't be reached: {1}", request.Url(),
                                      request.ErrorText().empty() ? "there is no network" : request.ErrorText()));
    return MakeError(request, ProtoError::Level::NotReachable);
  }
  if (request.Result() != engine::HttpResult::ProtocolError) {  // the reply is missing or incomplete
    engine::LogError(engine::Format("[Network]code:{0} {1} {2}", request.Status(), request.ErrorText(), request.Url()));
    // Requests that change nothing on the server may be repeated.
    return MakeError(request, isLookUp ? ProtoError::Level::NotReachable : ProtoError::Level::NetworkConnect);
  }
  const auto body = request.Body();
  if (Find(request.ReplyHeaders(), "Content-Type") != "application/x-protobuf") {
    const auto error = MakeError(request, ProtoError::Level::Panic);
    if (body) error->set_payload(*body);
    return error;
  }
  SyncServerTime(request.ReplyHeaders());
  return schema::Decode<pcommon::Error>(body ? *body : "");
}

bool IsOutdated(const std::shared_ptr<const google::protobuf::Message>& reply) {
  const auto state = schema::FindPart<proto::StoredData>(reply);
  return state && state->generation() < app::StoredContext::Instance().Generation();
}

}  // namespace

engine::Task<ProtoReply> ReadReply(std::shared_ptr<const engine::HttpRequest> request,
                                   const google::protobuf::Descriptor* type, bool isInBackground) {
  SyncServerTime(request->ReplyHeaders());
  SetVersion(request->ReplyHeaders());
  ProtoReply reply{.headers = request->ReplyHeaders(), .isInBackground = isInBackground};
  const auto decode = [type, body = request->Body()] { return schema::Decode(*type, *body); };
  try {
    reply.record = co_await engine::OnWorker(decode);
  } catch (const std::exception& problem) {
    engine::LogException(std::current_exception());
    throw engine::FormatError("Deserialize failed. url:" + request->Url() + ".");
  }
  if (!isInBackground || !IsOutdated(reply.record)) app::StoredContext::Instance().Merge(reply.record);
  co_return reply;
}

std::optional<int64_t> ReadNumber(const engine::HttpHeaders& headers, std::string_view name) {
  return engine::ParseNumber<int64_t>(Find(headers, name).value_or(""));
}

void ThrowFailure(const engine::HttpRequest& request, bool isLookUp) {
  throw ProtoRequestException(request, ReadError(request, isLookUp));
}

void ThrowBroken(const engine::HttpRequest& request) {
  throw ProtoRequestException(request, MakeError(request, ProtoError::Level::NetworkConnect));
}

}  // namespace net
