// Decodes the API's replies and errors.

#pragma once

#include <memory>

#include "engine/task/task.h"
#include "net/proto_http_client.h"

namespace net {

// Decodes a reply. Also synchronises the clock, notes newer data versions, and merges changes into the stored player
// data. Replies may arrive out of order if requests run in parallel; older data isn't merged.
engine::Task<ProtoReply> ReadReply(std::shared_ptr<const engine::HttpRequest> request,
                                   const google::protobuf::Descriptor* type, bool isInBackground);

// Throws a failed request as a ProtoRequestException, whose level determines how it is handled.
[[noreturn]] void ThrowFailure(const engine::HttpRequest& request, bool isLookUp);
// Handles an unreadable reply to a POST like a lost connection, as the server has processed the request with an unknown
// result.
[[noreturn]] void ThrowBroken(const engine::HttpRequest& request);

// None if the header is missing or isn't a number.
std::optional<int64_t> ReadNumber(const engine::HttpHeaders& headers, std::string_view name);

}  // namespace net
