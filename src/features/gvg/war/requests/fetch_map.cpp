/*
 * Follows the master data from the battle field to its contents and on to the map id, then
 * downloads that map. MapReader changes only after the download.
 */
#include "features/gvg/war/requests/fetch_map.h"

#include "features/gvg/war/rules/map/map_reader.h"
#include "master/look_up.h"
#include "net/api/gvg_api.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace gvg {

engine::Task<> FetchMapAsync(uint32_t battleFieldId) {
  const auto field = master::Find<pmaster::GvgBattleField>(battleFieldId);
  const auto contents = master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id());
  MapReader::Store(*co_await net::GvGApi::MapDataAsync(contents->map_id()));
}

}  // namespace gvg
