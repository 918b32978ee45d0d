// What came back from the API, as records.

#pragma once

#include <memory>

#include "engine/task/task.h"
#include "net/proto_http_client.h"

namespace net {

// Sets the game's clock, takes note of newer data, and merges what the reply says about the player into the stored user
// data. Beside the queue an older state may arrive after a newer one; it isn't merged.
engine::Task<ProtoReply> ReadReply(std::shared_ptr<const engine::HttpRequest> request,
                                   const google::protobuf::Descriptor* type, bool isBesideQueue);

// A failed exchange as a ProtoRequestException, whose level says what is to be done.
[[noreturn]] void ThrowFailure(const engine::HttpRequest& request, bool isLookUp);
// The same for a POST whose reply can't be read. The server has carried it out and nobody knows with what result, as if
// the connection had ended.
[[noreturn]] void ThrowBroken(const engine::HttpRequest& request);

// None without such a header, or if it is no number.
std::optional<int64_t> ReadNumber(const engine::HttpHeaders& headers, std::string_view name);

}  // namespace net
