/*
 * Converts requests and notices to and from frames by passing the whole variant to the serializer,
 * so both directions share one format.
 */
#include "realtime/service/protocol.h"

#include "realtime/events/message_protocol.h"

namespace realtime::protocol {

std::string Encode(const Request& request) { return Serialize(request); }
std::string Encode(const Notice& notice) { return Serialize(notice); }
Request DecodeRequest(std::string_view frame) { return Deserialize<Request>(frame); }
Notice DecodeNotice(std::string_view frame) { return Deserialize<Notice>(frame); }

}  // namespace realtime::protocol
