// Reads the zipped map of a battle field.

#include "engine/text/base64.h"
#include "features/gvg/war/rules/map/map_reader.h"
#include "proto/gvg.pb.h"
#include "support/fuzzer.h"
#include "world/war/sample_map.h"

// Stores an input as the map in a reply and then checks the size of the stored map. The seeds are
// an archive with the sample map as its one entry and an archive with two entries.
std::vector<std::string> fuzz::Seeds() {
  const auto cells = world::SampleWarMap();
  return {world::Zip({{cells.begin(), cells.end()}}), world::Zip({"two", "entries"})};
}

void fuzz::Feed(std::string_view input) {
  proto::GvgBattleMapData reply;
  // Encoding the input here makes sure that it passes the decoding and reaches the unzipping as it
  // is.
  reply.set_data(engine::EncodeBase64(input));
  gvg::MapReader::Store(reply);
  Require(gvg::MapReader::GetMapData(0)->size() == 90'000, "a stored map is whole");
}
