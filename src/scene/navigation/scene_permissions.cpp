/*
 * Answers whether a request may follow the current scene, using lists of names kept as text with
 * spaces between them. HasPermission() goes from general rules to special ones: returns and the
 * two free lists, then the tutorial sequence, then the entry of the current scene in kFollowers.
 * The rules only allow, and what none of them covers is refused, so a new target needs an entry
 * unless a general rule admits it. The names aren't checked against the scene table here: a
 * misspelt one simply never matches.
 */
#include <map>

#include "scene/navigation/scene_table.h"

namespace scene {
namespace {

// From these everything may follow, and these may follow everything.
constexpr std::string_view kFreeFrom = "character_title field_normal movie";
// Being free as a target doesn't make a scene free as a source. "shop" can be entered from
// everywhere, but from it only this list and its entry in kFollowers apply: "gacha" passes and
// "arena_top" is refused. Adjacent literals are joined as they stand, so each line but the last
// must end with a space, or two names would merge into one.
constexpr std::string_view kFreeTo =
    "field_normal roriz_other shop field_lobby present_box movie character_portal character_top mission "
    "friend event blacksmith achievement achievement_equipment character_elixir character_title "
    "dispatch_corps settings character_job character_deck character_awakening anima ranking dungeon_top "
    "dungeon_guild dungeon_abyss dungeon_weekmonster dungeon_treasure guild_joined_top "
    "guild_management_office gvg_field gacha_top vip season_pass";

// What else may follow what. Some screens are named by their engine scene.
const std::map<std::string_view, std::string_view> kFollowers = {
    {"boot", "title shortcut"},
    {"reboot", "title"},
    {"title", "loading battle_resume_branch homebranch intro_sequence tutorial_sequence"},
    {"character_create", "tutorial_sequence"},
    {"loading", "tutorial_sequence homebranch battle_resume_branch title character_create"},
    {"homebranch", "field_normal"},
    {"field_normal", "field_normal"},
    {"dungeon_top",
     "dungeon_story dungeon_treasure dungeon_weekmonster dungeon_tower dungeon_tower_extra "
     "dungeon_battlefield dungeon_king_resurrection dungeon_hero dungeon_abyss dungeon_gods arena_top "
     "dungeon_trigger_quest dungeon_risk_dungeon dungeon_comeback dungeon_risk_solo"},
    {"tips", "intro_battle_top adventure tutorial_adventure tutorial_battle_top"},
    {"ranking", "guild_notjoined_top guild_joined_top"},
    {"friend", "guild_notjoined_top guild_joined_top"},
    {"guild_formationapply", "guild_formed_before guild_search guild_notjoined_top"},
    {"guild_symbolcreate", "guild_joined_top"},
    {"guild_top",
     "guild_management_office guild_joined_top guild_notjoined_top guild_members guild_shop "
     "guild_achievements guild_castle guild_formed_after guild_warehouse guild_history ranking mission "
     "shop dungeon_guild dungeon_treasure dungeon_abyss dungeon_holybeast field_normal gve_top gvg_bidding "
     "gvg_training"},
    {"gve_top", "dungeon_gve event guild_joined_top guild_notjoined_top guild_shop"},
    {"gvg_field", "battle_gvg"},
    {"gvg_bidding", "gvg_field guild_shop guild_notjoined_top"},
    {"gvg_training", "gvg_field guild_notjoined_top"},
    {"battle_resume_branch", "battle battle_gvg field_normal"},
    {"battle_raid_branch", "battle"},
    {"battle",
     "battle_result tutorial_dungeon_story_failure intro_battle_top field_lobby_hero tutorial_battle_top "
     "tutorial_battle_result"},
    {"battle_result", "battle"},
    {"dungeon_story", "adventure battle dungeon_top dungeon_story tutorial_battle_top"},
    {"dungeon_treasure", "battle"},
    {"dungeon_weekmonster", "battle"},
    {"dungeon_tower", "battle"},
    {"dungeon_tower_extra", "battle"},
    {"dungeon_risk_solo", "battle"},
    {"dungeon_holybeast", "field_lobby"},
    {"dungeon_battlefield", "field_lobby"},
    {"dungeon_hero", "field_lobby"},
    {"dungeon_guild", "field_lobby"},
    {"dungeon_king_resurrection", "field_lobby battle"},
    {"dungeon_comeback", "field_lobby battle"},
    {"dungeon_abyss", "field_lobby battle"},
    {"dungeon_trigger_quest", "field_lobby battle"},
    {"dungeon_risk_dungeon", "field_lobby battle"},
    {"dungeon_gods", "field_lobby battle battle_raid_branch"},
    {"dungeon_gve", "field_lobby battle guild_joined_top guild_notjoined_top gve_top"},
    {"field_lobby", "battle dungeon_battlefield dungeon_hero"},
    {"field_lobby_hero", "battle field_normal"},
    {"arena_top", "guild_notjoined_top guild_joined_top battle"},
    {"shop", "gacha friend"},
    {"gacha", "gacha shop friend"},
    {"gacha_top", "gacha_result tutorial_gacha_result"},
    {"gacha_result", "gacha_top gacha_result"},
    {"character_portal", "character_detail arena_top"},
    {"character_top", "blacksmith character_job guild_joined_top guild_management_office achievement arena_top"},
    {"character_job", "character_top"},
    {"mission",
     "field_normal guild_notjoined_top guild_joined_top dungeon_top dungeon_treasure dungeon_weekmonster "
     "dungeon_tower dungeon_tower_extra dungeon_holybeast dungeon_battlefield dungeon_king_resurrection "
     "dungeon_hero dungeon_abyss dungeon_gods arena_top dungeon_story dungeon_trigger_quest "
     "dungeon_risk_dungeon dungeon_risk_solo blacksmith ranking anima mission dispatch_corps friend gacha "
     "settings event achievement present_box shop dungeon_guild guild_members guild_management_office"},
    {"season_pass",
     "field_normal guild_notjoined_top guild_joined_top dungeon_top dungeon_treasure dungeon_weekmonster "
     "dungeon_tower dungeon_tower_extra dungeon_holybeast dungeon_battlefield dungeon_king_resurrection "
     "dungeon_hero dungeon_abyss dungeon_gods arena_top dungeon_story dungeon_trigger_quest blacksmith "
     "ranking anima mission dispatch_corps friend gacha settings event achievement present_box shop "
     "dungeon_guild guild_members guild_management_office"},
    {"anima",
     "dungeon_top dungeon_treasure dungeon_weekmonster dungeon_tower dungeon_tower_extra dungeon_holybeast "
     "dungeon_battlefield dungeon_king_resurrection dungeon_hero dungeon_story arena_top dungeon_abyss "
     "dungeon_gods dungeon_guild dungeon_trigger_quest dungeon_risk_dungeon"},
    {"intro_sequence", "intro_loading character_create tutorial_sequence"},
    {"tutorial_sequence", "loading"},
    {"roriz_other", "guild_notjoined_top"},
    {"dispatch_corps", "guild_notjoined_top"},
    {"event_portal", "gacha dungeon_story dungeon_abyss dungeon_trigger_quest mission event"},
};

// Finds whole names only, by putting spaces around both the list and the name. "gacha" isn't found
// in "gacha_top gacha_result", since " gacha " doesn't occur there, while the outer spaces let the
// first and the last name of a list match too.
bool Lists(std::string_view names, std::string_view name) {
  const auto at = (' ' + std::string(names) + ' ').find(' ' + std::string(name) + ' ');
  // An empty name becomes two spaces, which would match an empty list or a doubled space, so it is
  // ruled out separately.
  return !name.empty() && at != std::string::npos;
}

}  // namespace

// `current` is compared as given. The entry "guild_top" is the name of an engine scene; the
// logical scene "guild_joined_top", which loads it, has no entry of its own and would get only the
// free targets. The target is a logical name.
bool Data::HasPermission(std::string_view current, const TransitionArg& next) {
  // A return passes whatever nextScene holds, because the router takes its target from the
  // history.
  if (next.nextState == State::Back || Lists(kFreeFrom, current) || Lists(kFreeTo, next.nextScene)) return true;
  // Admits the tutorial scenes by prefix, such as "tutorial_field01", so that kFollowers need not
  // list them. It applies to the sequence alone, not to the scenes it leads to.
  if (current == "tutorial_sequence" && next.nextScene.starts_with("tutorial")) return true;
  const auto followers = kFollowers.find(current);
  // Without an entry, as for "vip", only the rules above can allow the step. Entries work in one
  // direction: "dungeon_tower" lists "battle", but "battle" doesn't list "dungeon_tower", which it
  // can reach by a return only.
  return followers != kFollowers.end() && Lists(followers->second, next.nextScene);
}

}  // namespace scene
