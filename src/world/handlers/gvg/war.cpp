// The map of a battle field. The war itself has a socket of its own: world/war.

#include "engine/text/base64.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"
#include "world/refusal.h"
#include "world/routes.h"
#include "world/war/sample_map.h"

namespace world {
namespace {

proto::GvgBattleMapData MapData(Request& request) {
  const uint32_t mapId = request.Number("map_id");
  Existing(master::FirstWith<&pmaster::GvgBattleFieldContents::map_id>(mapId));
  const auto cells = SampleWarMap();
  proto::GvgBattleMapData reply;
  reply.set_map_id(mapId);
  reply.set_data(engine::EncodeBase64(Zip({{cells.begin(), cells.end()}})));
  return reply;
}

const Routes warRoutes = {{"/gvg/map/data", MapData}};

}  // namespace
}  // namespace world
