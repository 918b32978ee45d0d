// Parses links as in banners, notifications and other apps.

#include "engine/loop/frame_loop.h"
#include "scene/links/transition_link_parser.h"
#include "support/fuzzer.h"
#include "support/master.h"

std::vector<std::string> fuzz::Seeds() {
  return {"gacha_top#gacha=12",
          "field_normal#ui_mode=Roriz&view_mode=InteriorSetting",
          "shop#shop=3&shop_item=40",
          "blacksmith#menu=RankUp",
          "friend#category=Recommended",
          "dungeon_top#contents=5",
          "guild_members"};
}

void fuzz::Feed(std::string_view input) {
  // Both objects are static: they are made at the first input and serve all later ones.
  static const engine::FrameLoop loop;
  // The id is the one that the seed "dungeon_top#contents=5" asks for, so that this link can refer
  // to existing contents.
  static const support::MasterInTest master("contents { id: 5 }");
  scene::TransitionLinkParser::TryParse(std::string(input));
}
