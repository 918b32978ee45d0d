#include "gallery/gallery.h"

TEST_F(Gallery, Rankings) {
  Open("ranking");
  Look("power");
  Press("Ranking102/buttonTab");
  Look("damage");
  Press("Category2/buttonTab");
  Look("guilds");
}
