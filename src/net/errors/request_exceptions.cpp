#include "net/errors/request_exceptions.h"

#include "engine/net/http_request.h"
#include "engine/text/format.h"
#include "pcommon/common.pb.h"

namespace net {
namespace {

std::string Describe(const engine::HttpRequest& request) {
  return engine::Format("[{0}] {1} (method: {2}, url: {3})", request.Status(), request.ErrorText(), request.Method(),
                        request.Url());
}

std::string Describe(const engine::HttpRequest& request, const pcommon::Error& error) {
  return engine::Format("{0} (level: {1}, code: {2}) (message: {3}) (details: {4})", Describe(request), error.level(),
                        error.code(), error.msg(), error.detail());
}

}  // namespace

WebRequestException::WebRequestException(const engine::HttpRequest& request) : Error(Describe(request)) {}

ProtoRequestException::ProtoRequestException(const engine::HttpRequest& request,
                                             std::shared_ptr<const pcommon::Error> report)
    : WebRequestException(Describe(request, *report), report->level(), report->code()), error(std::move(report)) {}

}  // namespace net
