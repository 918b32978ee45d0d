#include "features/home/field/guild_square.h"
#include "app/settings/graphics_settings.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_player_info_presenter.h"
#include "net/api/battle_api.h"
#include "support/journey_test.h"

namespace home {
namespace {

using testing::Contains;
using testing::Not;

struct GuildSquareJourney : support::JourneyTest {
  FieldGuildScene& OpenSquare() {
    Open("settings");
    app::GraphicsSettings::ChangeTier(0);  // two members
    auto& square = engine::Build<FieldGuildScene>();
    Await(FillGuildSquare(&square));
    return square;
  }
  static size_t MembersOf(const FieldGuildScene& square) {
    return square.Generator().Object().GetAllInChildren<FieldCharacter>().size();
  }
};

TEST_F(GuildSquareJourney, ShowsThePlayerAndAsManyMembersAsTheTierAllows) {
  const FieldGuildScene& square = OpenSquare();
  EXPECT_THAT(Texts(), Contains("Mira"));
  WaitUntil([&] { return MembersOf(square) == 2; });
  EXPECT_THAT(Texts(), Not(Contains("Tamsin"))) << "hidden until the avatar has settled";
  WaitUntil([] { return std::ranges::count(Texts(), "Tamsin") == 1; });
  player.Wait(1);
  EXPECT_EQ(MembersOf(square), 2u);
}

TEST_F(GuildSquareJourney, ThePlayersOwnPlateFollowsTheirName) {
  Open("settings");
  auto& plate = engine::Build<FieldPlayerInfoView>();
  const FieldPlayerInfoPresenter presenter(plate);
  const auto& name = engine::Part<engine::Text>(plate, "playerName");
  Settle();
  EXPECT_EQ(name.String(), Stored().player().nickname());
  EXPECT_FALSE(engine::Part<engine::SceneObject>(plate, "guildNameObject").IsActive());

  ChangePlayer("player { nickname: 'Renamed' }");
  Await(net::FieldApi::RequestFiledPlayerDetailsAsync({}));  // its reply brings the change
  EXPECT_EQ(name.String(), "Renamed");
}

TEST_F(GuildSquareJourney, LeavingWhileAMemberAppearsLeavesNothingBehind) {
  FieldGuildScene& square = OpenSquare();
  WaitUntil([&] { return MembersOf(square) == 1; });
  const engine::Weak member = square.Generator().Object().GetInChildren<FieldCharacter>();
  square.Object().Destroy();
  player.Wait(1);
  EXPECT_FALSE(member);
  EXPECT_EQ(engine::Camera::Main(), nullptr);
}

}  // namespace

}  // namespace home
