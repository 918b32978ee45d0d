// One request to the API, whatever the type of its reply. net/call.h tells how to use and to add one.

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

  template <class T>
  std::shared_ptr<const T> As() const {
    return schema::As<T>(record);
  }
};

struct ReplyListener {
  std::function<void(const ProtoReply&)> next;
  std::function<void(std::exception_ptr)> failed;  // none: the failure is logged
  std::function<void()> refused = {};              // the failure was dealt with, and there will be no reply
};

// Deals with a failed request; true sends it again.
using ErrorHandler = std::function<engine::Task<bool>(ProtoRequestException)>;
// The usual one: by the error's level.
engine::Task<bool> HandleError(ProtoRequestException refusal);
// The same, but a mere message is only logged: for what the player is told in another way.
engine::Task<bool> HandleWithoutMessage(ProtoRequestException refusal);

class ProtoHttpClient {
 public:
  // ---- what is not as usual, chained: Post("/shop/buy", {…}).With(RequestOption::ThrowOnError)
  ProtoHttpClient& With(RequestOption how) { return option = how, *this; }
  const RequestOption& Option() const { return option; }
  // Beside the queue: at once, whatever else is under way.
  ProtoHttpClient& Parallel() { return isParallel = true, *this; }
  ProtoHttpClient& Within(std::chrono::seconds limit) { return timeout = limit, *this; }  // 30 seconds
  // For a POST that changes nothing at the server, and for a GET that does.
  ProtoHttpClient& LookingUp() { return isLookUp = true, *this; }
  ProtoHttpClient& Changing() { return isLookUp = false, *this; }
  ProtoHttpClient& HandledBy(ErrorHandler handler) { return errorHandler = std::move(handler), *this; }
  // To another world than the chosen one.
  ProtoHttpClient& To(std::shared_ptr<WebConfig> world) { return config = std::move(world), *this; }
  // Sees the reply before whoever waits for it.
  ProtoHttpClient& Do(std::function<void(const ProtoReply&)> step) { return steps.push_back(std::move(step)), *this; }

  // Ending the subscription ends the request, also while it waits in the queue.
  rx::Disposable Send(const google::protobuf::Descriptor& replyType, ReplyListener to) const;

 private:
  friend ProtoHttpClient Get(std::string path, const ApiParameter& fields);
  friend ProtoHttpClient Post(std::string path, const ApiParameter& fields);
  friend ProtoHttpClient PostRecord(std::string path, const google::protobuf::Message& record);
  explicit ProtoHttpClient(std::string path);

  struct Run;

  std::string path;
  std::optional<engine::HttpForm> query, form;  // one of the three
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
// Posts the record itself in place of fields.
ProtoHttpClient PostRecord(std::string path, const google::protobuf::Message& record);

}  // namespace net
