/*
 * Lets a coroutine await a callback-style request: each callback stores its outcome in a shared
 * result and then resumes the waiting caller, which reads the reply or gets the failure rethrown.
 */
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
        const auto receive = [result, over](const ProtoReply& reply) {
          result->reply = reply;
          over();
        };
        const auto fail = [result, over](std::exception_ptr problem) {
          result->problem = problem;
          over();
        };
        // Cancelling is stored as a failure too, so that the awaiting caller gets
        // engine::Cancelled instead of an empty reply.
        const auto cancel = [fail] { fail(std::make_exception_ptr(engine::Cancelled())); };
        return request.Send(type, {receive, fail, cancel});
      }),
      result(result) {}

const ProtoReply& ReplyWait::Received() const {
  if (result->problem) std::rethrow_exception(result->problem);
  return result->reply;
}

}  // namespace net
