#include "features/home/field/guild_square.h"
#include "app/settings/graphics_settings.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_player_info_presenter.h"
#include "net/api/battle_api.h"
#include "net/api/guild_api.h"
#include "proto/enum_guild.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/handlers/guild/guilds.h"

namespace home {
namespace {

using testing::Contains;
using testing::Not;

struct GuildSquareJourney : support::JourneyTest {
  FieldGuildScene& OpenSquare() {
    Open("settings");
    app::GraphicsSettings::ChangeTier(0);  // the lowest tier shows two members
    auto& square = engine::Build<FieldGuildScene>();
    Await(FillGuildSquare(&square));
    return square;
  }
  static size_t MembersOf(const FieldGuildScene& square) {
    return square.Generator().Object().GetAllInChildren<FieldCharacter>().size();
  }
  std::vector<std::string> GuildsOnPlates() {
    Settle();
    const auto& square = engine::simulation::FindVisible("square");
    WaitUntil([&] {
      return square.GetAllInChildren<FieldPlayerInfoView>(engine::SceneObject::Which::ActiveOnly).size() > 1;
    });
    std::vector<std::string> names;
    for (const auto* const plate : square.GetAllInChildren<FieldPlayerInfoView>()) {
      if (engine::Part<engine::SceneObject>(*plate, "guildNameObject").IsActive())
        names.push_back(engine::Part<engine::Text>(*plate, "guildName").String());
    }
    return names;
  }
};

TEST_F(GuildSquareJourney, GraphicsTierLimitsMembers) {
  const FieldGuildScene& square = OpenSquare();
  EXPECT_THAT(Texts(), Contains("Mira"));
  WaitUntil([&] { return MembersOf(square) == 2; });
  EXPECT_THAT(Texts(), Not(Contains("Tamsin"))) << "hidden until the avatar has settled";
  WaitUntil([] { return std::ranges::count(Texts(), "Tamsin") == 1; });
  player.Wait(1);
  EXPECT_EQ(MembersOf(square), 2u);
}

TEST_F(GuildSquareJourney, NamePlatesDoNotOverlap) {
  ChangePlayer("guild_info { guild_id: 1 guild_name: 'Lantern Watch' }");
  Open("guild_joined_top");
  Press("positiveButton");  // closes the daily bonus
  const auto& square = engine::simulation::FindVisible("square");
  const auto rectOf = [](const engine::SceneObject& object) {
    const auto corners = engine::RectTransform::Find(object)->WorldCorners();
    return engine::Rect::Between(corners[0], corners[2]);
  };
  const auto frames = [&] {
    std::vector<engine::Rect> found;
    for (const auto* const plate : square.GetAllInChildren<FieldPlayerInfoView>(engine::SceneObject::Which::ActiveOnly))
      found.push_back(rectOf(engine::Part<engine::SceneObject>(*plate, "frame")));
    return found;
  };
  WaitUntil([&] { return frames().size() > 3; });
  player.Wait(2);  // waits until all characters have loaded
  auto shown = frames();
  for (const char* const panel : {"guildStatusView", "guildDetailView", "shortcuts"})
    shown.push_back(rectOf(engine::simulation::FindVisible(panel)));
  constexpr float kStep = 8;  // a plate gives way a frame after its character has walked
  for (size_t i = 0; i < shown.size(); ++i) {
    for (size_t j = 0; j < i; ++j) {
      const bool isApart = shown[i].XMax() <= shown[j].x + kStep || shown[j].XMax() <= shown[i].x + kStep ||
                           shown[i].YMax() <= shown[j].y + kStep || shown[j].YMax() <= shown[i].y + kStep;
      EXPECT_TRUE(isApart) << i << " " << j;
    }
  }
}

TEST_F(GuildSquareJourney, FormerMemberDisappears) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("guild_joined_top");
  Press("positiveButton");  // closes the daily bonus
  const auto isThere = [](const std::string& name) {
    const auto& square = engine::simulation::FindVisible("square");
    return std::ranges::any_of(square.GetAllInChildren<FieldPlayerInfoView>(), [&](const auto* plate) {
      return engine::Part<engine::Text>(*plate, "playerName").String() == name;
    });
  };
  const auto leave = [&](uint64_t id) {
    world.Edit(id, [id](world::Request& request) { world::LeaveGuild(request, id); });
  };
  WaitUntil([&] { return isThere("Tamsin") && isThere("Garrick"); });
  leave(sample::kTamsin);
  WaitUntil([&] { return !isThere("Tamsin"); });
  EXPECT_TRUE(isThere("Garrick"));

  scene::Transition::Jump("gve_top");
  WaitForScene("gve_top");
  WaitUntil([&] { return isThere("Garrick"); });
  leave(sample::kGarrick);
  WaitUntil([&] { return !isThere("Garrick"); });
}

TEST_F(GuildSquareJourney, NewMemberAppears) {
  constexpr uint64_t kNewMember = sample::kFenwick;
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  guild::GuildUtils::JumpGuild(Stored().guild_info().guild_id());
  WaitForScene("guild_top");
  Settle();
  const auto members = [] {
    return engine::simulation::FindVisible("square").GetAllInChildren<FieldPlayerInfoView>().size();
  };
  const size_t before = members();
  world.Edit(kNewMember, [guildId = Stored().guild_info().guild_id()](world::Request& request) {
    world::EnterGuild(request, guildId, kNewMember, proto::GuildMemberRole::Member);
  });
  WaitUntil([&] { return members() == before + 1; });
  WaitForText("Fenwick");
  player.Wait(1);  // plates that a panel would cover are hidden after a moment
  EXPECT_THAT(Texts(), Contains("Fenwick"));
}

TEST_F(GuildSquareJourney, PlatesNameGuildsOfVisitorsOnly) {
  constexpr uint64_t kOwn = 1, kOther = 3;
  ChangePlayer("guild_info { guild_id: 1 guild_name: 'Lantern Watch' }");
  LogIn();
  guild::GuildUtils::JumpGuild(kOther);
  EXPECT_THAT(GuildsOnPlates(), testing::ElementsAre("Lantern Watch"));
  guild::GuildUtils::JumpGuild(kOwn);
  EXPECT_THAT(GuildsOnPlates(), testing::IsEmpty());
}

TEST_F(GuildSquareJourney, PlatesDoNotNameGuildThatPlayerHasJustJoined) {
  LogIn();
  guild::GuildUtils::JumpGuild(1);
  Settle();
  Press("buttons.0");
  Press("positiveButton");
  EXPECT_THAT(GuildsOnPlates(), testing::IsEmpty());
}

TEST_F(GuildSquareJourney, OwnPlateFollowsName) {
  Open("settings");
  auto& plate = engine::Build<FieldPlayerInfoView>();
  const FieldPlayerInfoPresenter presenter(plate);
  const auto& name = engine::Part<engine::Text>(plate, "playerName");
  Settle();
  EXPECT_EQ(name.String(), Stored().player().nickname());
  EXPECT_FALSE(engine::Part<engine::SceneObject>(plate, "guildNameObject").IsActive());

  ChangePlayer("player { nickname: 'Renamed' }");
  Await(net::FieldApi::RequestFiledPlayerDetailsAsync({}));  // the reply contains the change
  EXPECT_EQ(name.String(), "Renamed");
}

TEST_F(GuildSquareJourney, DestroyedSquareLeavesNoCharacters) {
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
