// A request to the API, independent of its reply type. See net/call.h for its use.

#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/rx/disposable.h"
#include "engine/task/task.h"
#include "net/api_parameter.h"
#include "net/errors/request_exceptions.h"
#include "net/request_option.h"
#include "schema/record.h"

namespace net {

struct WebConfig;

struct ProtoReply {
  std::shared_ptr<const google::protobuf::Message> record;
  engine::HttpHeaders headers;
  bool isInBackground = false;  // the request's option

  template <class T>
  std::shared_ptr<const T> As() const {
    return schema::As<T>(record);
  }
};

struct ReplyListener {
  std::function<void(const ProtoReply&)> next;
  std::function<void(std::exception_ptr)> failed;  // if unset, failures are logged
  std::function<void()> refused = {};              // called if the failure was handled and no reply will come
};

// Handles a failed request; returns true to send it again.
using ErrorHandler = std::function<engine::Task<bool>(ProtoRequestException)>;
// The default handler, which depends on the error's level.
engine::Task<bool> HandleError(ProtoRequestException refusal);
// The default handler without its messages, which are only logged: for screens that show the error themselves.
engine::Task<bool> HandleWithoutMessage(ProtoRequestException refusal);

class ProtoHttpClient {
 public:
  // ---- Options, to be chained: Post("/shop/buy", {…}).With(RequestOption::ThrowOnError)
  ProtoHttpClient& With(RequestOption how) { return option = how, *this; }
  const RequestOption& Option() const { return option; }
  // Sends the request at once instead of queueing it.
  ProtoHttpClient& Parallel() { return isParallel = true, *this; }
  ProtoHttpClient& Within(std::chrono::seconds limit) { return timeout = limit, *this; }  // default: 30 seconds
  // Marks a POST that changes nothing on the server, and a GET that does.
  ProtoHttpClient& LookingUp() { return isLookUp = true, *this; }
  ProtoHttpClient& Changing() { return isLookUp = false, *this; }
  ProtoHttpClient& HandledBy(ErrorHandler handler) { return errorHandler = std::move(handler), *this; }
  // Sends the request to another world than the selected one.
  ProtoHttpClient& To(std::shared_ptr<WebConfig> world) { return config = std::move(world), *this; }
  // Calls `step` with the reply before the caller receives it.
  ProtoHttpClient& Do(std::function<void(const ProtoReply&)> step) { return steps.push_back(std::move(step)), *this; }

  // Disposing the returned handle cancels the request, even while it is queued.
  rx::Disposable Send(const google::protobuf::Descriptor& replyType, ReplyListener to) const;

 private:
  friend ProtoHttpClient Get(std::string path, const ApiParameter& fields);
  friend ProtoHttpClient Post(std::string path, const ApiParameter& fields);
  friend ProtoHttpClient PostRecord(std::string path, const google::protobuf::Message& record);
  explicit ProtoHttpClient(std::string path);

  struct Run;

  std::string path;
  std::optional<engine::HttpForm> query, form;  // at most one of these three is set
  std::optional<std::string> body;
  RequestOption option;
  bool isLookUp = false;
  bool isParallel = false;
  std::chrono::seconds timeout{30};
  ErrorHandler errorHandler = HandleError;
  std::shared_ptr<WebConfig> config;
  std::vector<std::function<void(const ProtoReply&)>> steps;
};

ProtoHttpClient Get(std::string path, const ApiParameter& fields = {});
ProtoHttpClient Post(std::string path, const ApiParameter& fields = {});
// Sends the encoded record as the body instead of fields.
ProtoHttpClient PostRecord(std::string path, const google::protobuf::Message& record);

}  // namespace net
