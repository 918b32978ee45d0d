#include "net/call.h"

namespace net {

struct ReplyWait::Result {
  ProtoReply reply;
  std::exception_ptr problem;
};

ReplyWait::ReplyWait(const ProtoHttpClient& request, const google::protobuf::Descriptor& type)
    : ReplyWait(request, type, std::make_shared<Result>()) {}

ReplyWait::ReplyWait(const ProtoHttpClient& request, const google::protobuf::Descriptor& type,
                     std::shared_ptr<Result> result)
    : Wait([request, &type, result](std::function<void()> over) {
        return request.Send(type, {[result, over](const ProtoReply& reply) {
                                     result->reply = reply;
                                     over();
                                   },
                                   [result, over](std::exception_ptr problem) {
                                     result->problem = problem;
                                     over();
                                   }});
      }),
      result(result) {}

const ProtoReply& ReplyWait::Received() const {
  if (result->problem) std::rethrow_exception(result->problem);
  return result->reply;
}

}  // namespace net
