#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"

namespace {

TEST_F(Gallery, Mercenaries) {
  world.Player().Merge("proto.StoredData { player { dodo: 12000 } mercenary { removed: 1 } }");
  Open("dispatch_corps");
  Press("historyButton");
  Look("history");
  Press("closeButton");
  Press("registerButton");
  Look("offer");
  Press("closeButton");

  Press("footer/searchButton");
  Look("search");
  Press("Cell1/button");
  Look("deck");
  Press("hireButton");
  Look("question");
  Press("positiveButton");
  Press("closeButton");
  Look("hired");
}

}  // namespace
