#include "features/social/titles/player_title_list_item.h"
#include "gallery/gallery.h"

TEST_F(Gallery, PlayerTitles) {
  Open("character_title");
  Look("legends");
  Press("Category2/buttonTab");
  Look("regulars");
  Press("Category4/buttonTab");
  Press("Cell1/row/buttons/buttonToGet");
  Look("gained");
}

TEST_F(Gallery, PlayerTitleBeforeTheRankingCounts) {
  Open();
  const social::PlayerTitle title(*social::PlayerTitleDefinitionRepositoryByMaster::Instance().Find(402));
  Show<social::PlayerTitleListItem>(R"({ "@at": "MiddleCenter", "@width": 1100, "@height": 136 })")
      .SetPlayerTitle(title);
  Look();
}
