/*
 * Captures the header's menu, badges, locks and currencies, the help carousel and some small
 * related views. The menu is reached through a real scene, with the stored data that locks an
 * entry merged before it opens. The other tests open the plain gallery and mostly feed single
 * views by hand, so they need no matching player data.
 */
#include "features/common/header/header_menu_view.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/header/status/count_views.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/common/unlocks/lock_view.h"
#include "features/common/unlocks/rules/lock_by_contents.h"
#include "gallery/gallery.h"

TEST_F(Gallery, HeaderMainMenu) {
  world.Player().Merge(
      "proto.StoredData { contents { list { key: 1 value { contents_id: 1 stage_id: 112001 } } } }");  // locks animas
  Open("settings");
  // Badge counts are set before the menu is opened, so the picture has a 3 and a 1 to show.
  common::BadgePolling::Instance().SetState(common::ContentType::PresentBox, 3);
  common::BadgePolling::Instance().SetState(common::ContentType::Quest, 1);
  Press("redOrb/button");
  Look("orbs");
  Press("redOrb/button");
  Press("openButton");
  Look();
  Press("menuAnima/button");
  Look("locked");
}

TEST_F(Gallery, HeaderCrowded) {
  using common::HeaderCurrency;
  Open();
  auto& header = Show<common::HeaderMenuView>(R"({ "@at": "Top", "@margin": "large" })");
  header.SetSceneName("The resurrection of the old king");
  header.SetContentDifficulty(4);
  Look("difficulty");
  // Puts the difficulty back to 0 before the currencies are shown, so the second picture isn't
  // crowded by both.
  header.SetContentDifficulty(0);
  header.SetSceneName("Guild shop");
  header.Currencies().ShowOnly(
      {HeaderCurrency::BlueOrb, HeaderCurrency::GuildCoin, HeaderCurrency::GuildStar, HeaderCurrency::GuildMoon});
  Look("currencies");
}

TEST_F(Gallery, HeaderHelp) {
  Open();
  // Keeps what the launcher returns until the test ends, so that it isn't destroyed before the
  // picture is taken.
  const auto shown = common::CarouselDialogLauncher::Launch(proto::FunctionalTutorialID::DeckEdit);
  Look();
}

TEST_F(Gallery, HeaderLockView) {
  // A lock that stays shut whatever the player has done. It lets the view be seen with a real
  // condition text, the one for clearing stage 211003, without arranging any progress.
  struct Closed : common::ILock {
    bool IsUnlocked() const override { return false; }
    std::string GetConditionText() const override { return common::ClearStageConditionText(211003); }
  };
  Open();
  Show<common::LockView>(R"({ "@at": "MiddleCenter", "@size": [800, 140] })").SetLock(std::make_shared<Closed>());
  Look();
}

TEST_F(Gallery, HeaderSmallViews) {
  Open();
  Show<common::HeaderMenuBackOnlyView>(R"({ "@at": "Top", "@margin": "large" })");
  Show<common::OrbRequirementView>(R"({ "@at": "LowerCenter", "@margin": 200 })").SetValue(1500);
  // 1250 of 2000 is 62.5 percent, so the progress is neither empty nor complete.
  Show<common::AssignmentProgressView>(R"({ "@at": "MiddleCenter", "@width": 800 })")
      .Show({.progressKey = {}, .border = 2000, .text = "Defeat 2,000 monsters"}, 1250);
  Look();
}
