/*
 * Connects the name of a logical scene with its row, which holds its engine scene and the
 * transition that ends it, and with the maker of its class. The router looks up a row with Get()
 * and passes it to New(), which picks the maker or falls back to a plain Scene. Rows are fixed
 * once built, and scenes and the name index keep pointers to them; makers can be exchanged through
 * SetMaker().
 */
#include "scene/navigation/scene_table.h"

#include <map>
#include <unordered_map>

#include "engine/errors.h"
#include "scene/battle/battle_branches.h"
#include "scene/battle/stage_loading.h"
#include "scene/boot/boot.h"
#include "scene/first_play/sequences.h"
#include "scene/menu/feature_tutorials.h"
#include "scene/menu/mission.h"
#include "scene/tutorials/told_scenes.h"
#include "scene/tutorials/tutorial_scene.h"

namespace scene {
namespace {

// A scene that is never shown: it continues with the next scene in its row.
struct HomeBranch : Scene {
  using Scene::Scene;
  // For "homebranch" this gives {Next, "field_normal"}. Next drops the branch's own entry, so
  // Choose() leaves no trace of it in the history.
  std::optional<TransitionArg> Branch() override { return Data::Get(Name()).done; }
};

// Scenes with a class of their own.
std::map<std::string_view, Data::Maker>& Makers() {
  // Built on first use, so it doesn't depend on the order in which globals of other source files
  // are initialized. The map stays mutable for SetMaker().
  static auto makers = [] {
    std::map<std::string_view, Data::Maker> all = {
        {"boot", Data::Make<Boot>},
        {"shortcutboot", Data::Make<Boot>},
        {"reboot", Data::Make<Reboot>},
        {"homebranch", Data::Make<HomeBranch>},
        {"intro_sequence", Data::Make<IntroSequence>},
        {"tutorial_sequence", Data::Make<TutorialSequence>},
        {"battle_resume_branch", Data::Make<ResumeBranch>},
        {"battle_raid_branch", Data::Make<RaidBranch>},
        {"intro_loading", Data::Make<StageLoading>},
        {"tutorial_loading", Data::Make<StageLoading>},
        {"tutorial_adventure", Data::Make<TutorialAdventure>},
        {"tutorial_movie_hometown", Data::Make<MovieHometown>},
        {"character_job", Data::Make<CharacterJob>},
        {"character_portal", Data::Make<CharacterPortal>},
        {"dungeon_top", Data::Make<DungeonTop>},
        {"mission", Data::Make<Mission>},
    };
    // Runs after the list above, so a name found in both gets TutorialScene. The map keeps only
    // views of the names, whose text must therefore last as long as the map.
    for (const auto name : TutorialScene::Names()) all[name] = Data::Make<TutorialScene>;
    return all;
  }();
  return makers;
}

}  // namespace

// Several logical scenes can share an engine scene: "guild_joined_top" and "guild_notjoined_top"
// both load "guild_top". The vector is constant after its first use, which keeps the addresses of
// its rows valid. A new row needs a unique name, but its position doesn't matter.
const std::vector<SceneRow>& Data::All() {
  // clang-format off
  static const std::vector<SceneRow> rows = {
    // The start of the client.
    {"boot", "", {State::Next, "title"}}, {"reboot", "", {State::Next, "title"}},
    {"shortcutboot", "boot", {State::Next, "shortcut"}}, {"shortcut", "title"},
    {"title"}, {"character_create"}, {"loading"}, {"homebranch", "", {State::Next, "field_normal"}},
    {"intro_sequence"}, {"intro_loading", "tips"}, {"intro_battle_top", "battle"},

    // The home field, battles and their lobbies.
    {"field_normal"}, {"roriz_other"}, {"field_lobby"}, {"field_lobby_hero", "field_lobby"},
    {"battle_resume_branch"}, {"battle_raid_branch"}, {"battle"}, {"battle_gvg", "battle"}, {"battle_result"},

    // Dungeons, stories and events.
    {"dungeon_top"}, {"dungeon_treasure"}, {"dungeon_weekmonster"}, {"dungeon_tower"}, {"dungeon_tower_extra"},
    {"dungeon_holybeast"}, {"dungeon_battlefield"}, {"dungeon_king_resurrection"}, {"dungeon_hero"}, {"dungeon_story"},
    {"dungeon_abyss"}, {"dungeon_gods"}, {"dungeon_guild"}, {"dungeon_trigger_quest"}, {"dungeon_gve"},
    {"dungeon_risk_dungeon"}, {"dungeon_comeback"}, {"dungeon_risk_solo"}, {"arena_top"},
    {"adventure"}, {"movie"}, {"event"}, {"event_portal"},

    // Characters and items.
    {"character_portal"}, {"character_top"}, {"character_deck"}, {"character_detail"}, {"character_detail_information"},
    {"character_awakening"}, {"character_elixir"}, {"character_job"}, {"character_title"},
    {"blacksmith"}, {"anima"}, {"achievement_equipment"}, {"dispatch_corps"},

    // Other screens of the main menu.
    {"shop"}, {"gacha", "gacha_top"}, {"gacha_top"}, {"gacha_result"}, {"mission"}, {"achievement"}, {"present_box"}, {"ranking"},
    {"season_pass"}, {"vip"}, {"friend"}, {"settings"},

    // Guilds and their wars.
    {"guild_management_office", "guild_formationapply"}, {"guild_search", "guild_formationapply"},
    {"guild_formed_before", "guild_symbolcreate"}, {"guild_formed_after", "guild_symbolcreate"},
    {"guild_notjoined_top", "guild_top"}, {"guild_joined_top", "guild_top"},
    {"guild_warehouse", "guild_menucontents"}, {"guild_achievements", "guild_menucontents"},
    {"guild_history", "guild_menucontents"}, {"guild_members", "guild_memberlist"}, {"guild_shop"}, {"guild_castle"},
    {"gve_top"}, {"gvg_bidding"}, {"gvg_training"}, {"gvg_field"},

    // Tutorials for new players, above the screens that they explain.
    {"tutorial_sequence"}, {"tutorial_loading", "tips"}, {"tutorial_adventure", "adventure"},
    {"tutorial_battle_top", "battle"}, {"tutorial_battle_result", "battle_result"},
    {"tutorial_dungeon_top", "dungeon_top"}, {"tutorial_dungeon_story01", "dungeon_story"},
    {"tutorial_dungeon_story02", "dungeon_story"}, {"tutorial_dungeon_story03", "dungeon_story"},
    {"tutorial_dungeon_story04", "dungeon_story"}, {"tutorial_dungeon_story05", "dungeon_story"},
    {"tutorial_dungeon_story_failure", "dungeon_story"},
    {"tutorial_field01", "field_normal"}, {"tutorial_field02", "field_normal"}, {"tutorial_field03", "field_normal"},
    {"tutorial_field04", "field_normal"}, {"tutorial_field05", "field_normal"}, {"tutorial_field06", "field_normal"},
    {"tutorial_gacha_top01", "gacha_top"}, {"tutorial_gacha_top02", "gacha_top"},
    {"tutorial_gacha_result", "gacha_result"}, {"tutorial_present_box", "present_box"},
    {"tutorial_character_deck", "character_deck"}, {"tutorial_character_portal", "character_portal"},
    {"tutorial_character_job", "character_job"}, {"tutorial_character_top_recommend", "character_top"},
    {"tutorial_character_top_job_skill", "character_top"}, {"tutorial_blacksmith_level_up", "blacksmith"},
    {"tutorial_blacksmith_enhance", "blacksmith"}, {"tutorial_movie_hometown", "movie"},
    {"tutorial_roriz_other", "roriz_other"},
  };
  // clang-format on
  return rows;
}

namespace {

// Returns null for an unknown name, which IsValid() turns into false and Get() into an exception.
const SceneRow* Find(std::string_view name) {
  static const auto byName = [] {
    std::unordered_map<std::string_view, const SceneRow*> rows;
    // `row` must be a reference, as the index keeps its address and a view of its name. If a name
    // occurred twice, the later row would silently win.
    for (const SceneRow& row : Data::All()) rows[row.name] = &row;
    return rows;
  }();
  const auto found = byName.find(name);
  return found == byName.end() ? nullptr : found->second;
}

}  // namespace

bool Data::IsValid(std::string_view name) { return Find(name) != nullptr; }

// Throws on an unknown name. For a transition this happens while Choose() works on its copy of the
// history, so the current scene stays.
const SceneRow& Data::Get(std::string_view name) {
  const SceneRow* const row = Find(name);
  if (!row) throw engine::ArgumentError(std::string(name) + " scene does not exists", "name");
  return *row;
}

// `row` must be an element of All(), because the scene keeps its address for the whole visit. On a
// forward move `arg` is also the argument in `history`; on a return it comes from the request,
// while `history` still holds the earlier one.
std::shared_ptr<Scene> Data::New(const SceneRow& row, SceneArgPtr arg, std::shared_ptr<History> history) {
  const auto maker = Makers().find(row.name);
  // The constructor of the scene runs here and may throw, as Mission does for an argument of
  // another type.
  return (maker == Makers().end() ? Make<Scene> : maker->second)({&row, std::move(arg), std::move(history)});
}

// The key is the name in the row, not the one passed in: the map stores a view, and the caller's
// string may be gone soon. Get() also rejects names without a row. Scenes that already exist keep
// their class.
void Data::SetMaker(std::string_view name, Maker make) { Makers()[Get(name).name] = make; }

// With this answer LoadAsync() turns multi-touch off at each load. It passes the name of the
// engine scene, not the logical one.
bool Data::CanUscMultiTouch(std::string_view) { return false; }

}  // namespace scene
