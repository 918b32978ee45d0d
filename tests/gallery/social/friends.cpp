#include "gallery/gallery.h"

TEST_F(Gallery, FriendLists) {
  Open("friend");
  Press("buttonSort");
  Look("sort");
  Press("closeButton");
  for (const std::string tab : {"Requests to you", "Suggestions", "Search", "Remove"}) {
    Press(tab + "/buttonTab");
    Look(tab);
  }
}
