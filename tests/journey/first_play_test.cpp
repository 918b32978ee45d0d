// A new player's way from the title to the hub, by touches alone.

#include "assets/downloads/storage.h"
#include "engine/scene/layout.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "proto/enum_system.pb.h"
#include "scene/navigation/scene.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "world/referee/battles.h"

namespace {

using testing::ElementsAre;

struct FirstPlay : support::JourneyTest {
  FirstPlay() {
    world.StartWithoutPlayers();
    binding =
        scene::LifeCycle::ObserveBind().Subscribe([this](scene::Scene* bound) { visited.emplace_back(bound->Name()); });
  }
  bool HasVisited(const std::string& name) const { return std::ranges::count(visited, name) > 0; }
  uint32_t Step() { return Stored().player().tutorial_step(); }

  std::vector<std::string> visited;
  rx::SerialDisposable binding;
};

TEST_F(FirstPlay, LeadsThroughAllTutorialsToTheHub) {
  game::Start();
  player.GoOnUntil([this] { return HasVisited("tutorial_field01"); });
  std::vector<std::string> packaged;
  engine::LoadLayout("TutorialInBuild/TutorialInBuildCreateSettings")["dataList"].Read(packaged);
  bool hasSeenReward = false;  // whether the first stage's reward was shown
  player.sees = [&hasSeenReward](const journey::Sight&) {
    hasSeenReward |= testing::Value(journey::VisibleTexts(), testing::Contains(testing::HasSubstr("pearl")));
  };
  player.GoOnUntil([this] { return HasVisited("tutorial_battle_top"); });
  EXPECT_TRUE(hasSeenReward);
  player.sees = [](const journey::Sight&) {};
  for (const auto& name : packaged) EXPECT_FALSE(assets::Storage::Instance().IsDownloaded(std::stoul(name))) << name;

  player.GoOnUntil([this] { return HasVisited("field_normal"); });
  visited.erase(visited.begin(), std::ranges::find(visited, "intro_loading"));
  EXPECT_THAT(
      visited,
      ElementsAre("intro_loading", "intro_battle_top", "intro_loading", "adventure", "character_create",
                  "intro_loading", "adventure", "tutorial_field01", "tutorial_dungeon_top", "tutorial_dungeon_story01",
                  "adventure", "tutorial_dungeon_story02", "tutorial_battle_top", "tutorial_battle_result",
                  "tutorial_dungeon_story03", "tutorial_gacha_top01", "tutorial_gacha_result", "tutorial_gacha_top02",
                  "tutorial_character_deck", "tutorial_field02", "tutorial_character_portal",
                  "tutorial_blacksmith_level_up", "tutorial_field03", "loading", "field_normal"));
  EXPECT_EQ(Stored().player().nickname(), "Robin");
  EXPECT_EQ(Step(), proto::Tutorial::BlacksmithEnhancement);
  const auto& weapon = Stored().equipment().list().at(Stored().job_deck().list().at(1).line1_main_front());
  EXPECT_GT(weapon.level(), 1u);

  player.GoOn();  // the hub's own tutorial
  EXPECT_GT(Stored().functional_tutorial().list().at(proto::FunctionalTutorialID::ImportantMission).step(), 1u);
}

TEST_F(FirstPlay, ContinuesAfterARestartAtEachStep) {
  world.Battles().ForceWin();
  const auto visits = [this](const char* name) { return [this, name] { return HasVisited(name); }; };
  const auto passes = [this](uint32_t step) { return [this, step] { return Step() == step; }; };
  const std::pair<std::function<bool()>, const char*> restarts[] = {
      {visits("intro_battle_top"), "intro_battle_top"},
      {visits("adventure"), "adventure"},
      {visits("character_create"), "character_create"},
      {passes(proto::Tutorial::PlayerCreate), "tutorial_field01"},
      {visits("tutorial_dungeon_story01"), "tutorial_field01"},
      {passes(proto::Tutorial::Scenario1), "tutorial_dungeon_story02"},
      {visits("tutorial_battle_top"), "tutorial_dungeon_story02"},
      {passes(proto::Tutorial::Battle1), "tutorial_dungeon_story03"},
      {passes(proto::Tutorial::Gacha), "tutorial_gacha_top02"},
      {passes(proto::Tutorial::Deck), "tutorial_field02"},
      {passes(proto::Tutorial::BlacksmithLevelup), "tutorial_blacksmith_enhance"},
      {passes(proto::Tutorial::BlacksmithEnhancement), "field_normal"},
  };
  const auto isOnTheWay = [](const std::string& name) { return name == "title" || name.ends_with("loading"); };

  game::Start();
  for (const auto& [isDue, resumesAt] : restarts) {
    player.GoOnUntil(isDue);
    player.Settle();
    visited.clear();
    scene::SoftReset::Exec();
    player.GoOnUntil([&] { return HasVisited("title") && !isOnTheWay(visited.back()); });
    ASSERT_EQ(visited.back(), resumesAt);
    if (visited.back() != "character_create") continue;
    player.GoOnUntil([] { return journey::FindTouchable("inputField") != nullptr; });
    Press("jobIcons.2/button");  // the other test keeps the first job
  }
  const auto& me = Stored().player();
  EXPECT_EQ(me.job_id(), 3u);
  const auto& companion = Stored().equipment().list().at(me.favorite_equipment_id_1());
  EXPECT_EQ(master::Find<pmaster::Equipment>(companion.equipment_id())->job_id(), 3u) << "the first one fits the job";
  EXPECT_EQ(Requests("/gacha/purchase"), 1);
}

}  // namespace
