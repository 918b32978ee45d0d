#include <thread>

#include "app/stored_data/stored_context.h"
#include "engine/io/preferences.h"
#include "engine/net/http_request.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "puser/account.pb.h"
#include "puser/player.pb.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/pointer.h"
#include "world/request.h"

namespace home {
namespace {

struct AccountTransferJourney : support::JourneyTest {
  static void Fill(const char* field, const std::string& text) {
    support::FindVisible(field).Get<engine::InputField>()->SetText(text);
  }
  static uint64_t PlayerId() { return app::StoredContext::Instance().Get<puser::Player>()->id(); }
};

TEST_F(AccountTransferJourney, TransferCodeMovesPlayerToNewDevice) {
  Open("settings");
  const uint64_t id = PlayerId();
  Press("Account/buttonTab");
  Fill("transferPassword/passwordInputField", "lantern");
  Press("transferPassword/buttonToSubmit");
  const std::string code = support::FindVisible("textOfCode").Get<engine::Text>()->String();
  Press("closeButton");

  engine::AppPreferences().Delete("installation");  // simulates a new device
  scene::SoftReset::Exec();
  WaitUntil([] { return Scene() == "title"; });
  Press("supportButton");
  Press("inheritButton");
  Fill("codeInputField", " " + code + " ");  // copied with blanks around it
  Fill("passwordInputField", "candle");
  Press("buttonToSubmit");
  EXPECT_THAT(Texts(), testing::Contains(testing::HasSubstr("the transfer code or the password is wrong")));
  Press("positiveButton");

  Fill("passwordInputField", "lantern");
  Press("buttonToSubmit");
  Press("positiveButton");
  player.GoOn();
  EXPECT_EQ(PlayerId(), id);
}

TEST_F(AccountTransferJourney, ReplacingPlayerNeedsConfirmation) {
  constexpr uint64_t kOther = 8;
  LogIn();
  const uint64_t own = PlayerId();
  std::string code;
  world.AddPlayer(kOther);
  world.Edit(own, [&](world::Request& request) {
    auto& database = request.World().database;
    database.OpenAccount("elsewhere");
    code = database.OfferTransfer(database.FindAccount("elsewhere"), "lantern");
  });
  scene::SoftReset::Exec();
  WaitUntil([] { return Scene() == "title"; });
  Press("supportButton");
  Press("inheritButton");
  Fill("codeInputField", code);
  Fill("passwordInputField", "lantern");
  Press("buttonToSubmit");
  EXPECT_THAT(Texts(), testing::Contains(testing::HasSubstr("plays on this device")));
  Press("negativeButton");
  EXPECT_NE(world.Player(own).Get<puser::Account>().guid(), "");

  Press("buttonToSubmit");
  Press("positiveButton");
  Press("positiveButton");
  player.GoOn();
  EXPECT_NE(PlayerId(), own);
}

TEST_F(AccountTransferJourney, OldDeviceIsToldOnceBeforeItStartsAnew) {
  LogIn();
  const uint64_t moved = PlayerId();
  world.Edit(moved, [moved](world::Request& request) {
    auto& database = request.World().database;
    database.TakeOver(database.OfferTransfer(moved, "lantern"), "lantern", "elsewhere");
  });
  scene::Transition::Jump("shop");
  WaitForText("deleted or moved to another device");
  const support::ExpectedError refusal("moved to another device");
  Press("positiveButton");
  WaitUntil([] { return Scene() == "title"; });
  Press("tapScreen");
  EXPECT_THAT(Texts(), testing::Contains(testing::HasSubstr("goes on there")));
  Press("positiveButton");
  EXPECT_EQ(Scene(), "title");
  player.GoOn();
  EXPECT_NE(PlayerId(), moved);
}

// Each try takes long on purpose, and somebody makes many.
TEST_F(AccountTransferJourney, GuessesDelayOnlyOtherTransfers) {
  constexpr int kGuesses = 20;
  LogIn();
  std::string code;
  world.Edit(PlayerId(), [&](world::Request& request) {
    auto& database = request.World().database;
    database.OpenAccount("elsewhere");
    code = database.OfferTransfer(database.FindAccount("elsewhere"), "lantern");
  });
  const auto send = [this](const std::string& path, const std::string& form) {
    auto request = std::make_unique<engine::HttpRequest>(world.Address() + path);
    request->SetBody(form);
    request->Send();
    return request;
  };
  std::vector<std::unique_ptr<engine::HttpRequest>> guesses;
  for (int i = 0; i < kGuesses; ++i)
    guesses.push_back(send("/account/inherit", "uuid=thief&password=lantern&code=" + std::to_string(i)));
  const auto correct = send("/account/inherit", "uuid=new&password=lantern&code=" + code);
  while (Requests("/account/inherit") <= kGuesses) std::this_thread::yield();  // the world stands still meanwhile

  const auto other = send("/account/exist", "uuid=elsewhere");
  WaitUntil([&] { return other->IsDone(); });
  EXPECT_FALSE(std::ranges::all_of(guesses, &engine::HttpRequest::IsDone));
  WaitUntil([&] { return correct->IsDone(); });
  EXPECT_EQ(correct->Status(), 200);

  const auto last = send("/account/inherit", "uuid=thief&password=lantern&code=0");
  WaitUntil([this] { return Requests("/account/inherit") == kGuesses + 2; });  // the world closes during this one
}

}  // namespace
}  // namespace home
