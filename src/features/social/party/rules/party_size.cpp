#include "features/social/party/rules/party_size.h"

#include "proto/enum_battle.pb.h"

namespace social::party {

bool IsForEight(uint32_t contentsType) { return contentsType == proto::ContentsType::Gods2; }

}  // namespace social::party
