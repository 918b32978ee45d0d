// Paths for developers' experiments. Also the shortest example of an API class.

#pragma once

#include "net/call.h"

namespace proto {
class Nocontent;
}

namespace net {

struct SampleApi {
  static Call<proto::Nocontent> AddAsync(uint64_t playerId, std::string_view name);
  static Call<proto::Nocontent> UpdateAsync(uint64_t playerId, uint64_t sampleId, std::string_view name);
  static Call<proto::Nocontent> DeleteAsync(uint64_t playerId, uint64_t sampleId);
};

}  // namespace net
