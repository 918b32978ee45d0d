#include "features/home/settings/account_transfer.h"
#include "features/home/title/app_close_dialog.h"
#include "features/home/title/background_progress_dialog.h"
#include "features/home/title/title_term_dialog.h"
#include "gallery/gallery.h"

namespace {

const gallery::WayToScene loading("loading", nullptr);

TEST_F(Gallery, TitleSupport) {
  Open("title");
  Press("supportButton");
  Look();
  Press("inheritButton");
  Look("take-over");
  Press("inheritDialog(Clone)/closeButton");
  Press("dataTransformButton");
  Look("password");
}

TEST_F(Gallery, TitleWorlds) {
  Open("title");
  Press("currentWorldView/button");
  Look();
}

TEST_F(Gallery, TitleTerms) {
  Show<home::TitleTermDialog>();
  Look();
}

TEST_F(Gallery, TitleServiceClosed) {
  Show<home::AppCloseDialog>();
  Look();
}

TEST_F(Gallery, TitleBackgroundBattles) {
  Show<home::BackgroundProgressDialog>();
  Look();
}

TEST_F(Gallery, TitleTransferCode) {
  Show<home::DataInheritInputPasswordResultDialog>();
  Look();
}

}  // namespace
