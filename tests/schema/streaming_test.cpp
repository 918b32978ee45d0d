/*
 * Pins the bytes of some party requests and the full names of both streaming services, on which
 * client and server must agree.
 */
#include <gtest/gtest.h>

#include "streaming/notify.grpc.pb.h"
#include "streaming/party.grpc.pb.h"
#include "support/record.h"

namespace schema {

TEST(Streaming, EncodingMatchesTheServers) {
  const auto bytes = [](const std::string& text) { return Record<LumoParty::PartyRequest>(text).SerializeAsString(); };
  EXPECT_EQ(bytes("message_id: 1 leave_room: true"), "\x08\x01\x40\x01");
  // Field 18 has the tag 18 * 8 + 0 = 144, which needs two varint bytes: 90 01.
  EXPECT_EQ(bytes("auto_matching_room_break: true"), "\x90\x01\x01");
  EXPECT_EQ(bytes("change_room_property {}"), std::string("\x62\0", 2));
  EXPECT_STREQ(LumoParty::LumoParty::service_full_name(), "LumoParty.LumoParty");
  EXPECT_STREQ(LumoNotify::LumoNotify::service_full_name(), "LumoNotify.LumoNotify");
}

}  // namespace schema
