#include "net/api/sample_api.h"

namespace net {

Call<proto::Nocontent> SampleApi::AddAsync(uint64_t playerId, std::string_view name) {
  return Post("/sample/create", {{"player_id", playerId}, {"name", name}});
}

Call<proto::Nocontent> SampleApi::UpdateAsync(uint64_t playerId, uint64_t sampleId, std::string_view name) {
  return Post("/sample/update", {{"player_id", playerId}, {"id", sampleId}, {"name", name}});
}

Call<proto::Nocontent> SampleApi::DeleteAsync(uint64_t playerId, uint64_t sampleId) {
  return Post("/sample/delete", {{"player_id", playerId}, {"id", sampleId}});
}

}  // namespace net
