/*
 * Shows the icon views one at a time on the settings scene and checks what stays visible when they
 * are reused, disabled, recoloured or destroyed. Parts are looked up by their path in the view, so
 * renaming a part in a layout breaks these tests. Pictures and models load over several frames;
 * the tests wait for a visible result before they check it. The login status is the exception and
 * is tested as plain text rules.
 */
#include "app/busy/shared_interactable_mask.h"
#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/scene/build.h"
#include "features/common/icons/avatar/avatar_view.h"
#include "features/common/icons/avatar/menu_character.h"
#include "features/common/icons/equipment_slot_views.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/common/icons/rules/online_status.h"
#include "features/common/icons/skill_icon_view.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "figures/composers/create_character_data.h"
#include "support/journey_test.h"

namespace common {
namespace {

using engine::Part;
using engine::SceneObject;
using engine::Text;

struct Icons : support::JourneyTest {
  Icons() { Open("settings"); }

  template <class View>
  View& Show() {
    // Gives the view a place and a size of 400 in the middle of the screen.
    return engine::Build<View>({.layout = engine::Layout::Parse(R"({ "@at": "MiddleCenter", "@size": 400 })")});
  }
  static bool IsShown(const engine::Component& view, std::string_view part) {
    return Part<SceneObject>(view, part).IsActive();
  }
  static figures::CreateCharacterData PlayerAvatar() {
    return figures::CreateCharacterData::ForPlayer(app::StoredContext::Instance());
  }
};

// Knows a single worn piece, the one whose id is in main; all other ids count as free. Setting
// main is enough to tell the observers.
struct WornPieces : items::IEquipmentStateProvider {
  items::EquipmentState GetEquipmentState(uint64_t id) const override {
    return id == main.Value() ? items::EquipmentState::EquippedAsMain : items::EquipmentState::Free;
  }
  rx::Observable<rx::Unit> ObserveEquipmentStateChanged() const override {
    // The signal carries no id, so whoever listens has to ask GetEquipmentState again.
    return main.Observe().Select([](uint64_t) { return rx::Unit(); });
  }
  rx::ReactiveProperty<uint64_t> main;
};

// Each tap and each request ends with the end of a lock.
TEST_F(Icons, DisabledButtonStaysDisabledAfterAnInputLock) {
  const auto staysOff = [](auto& icon) {
    icon.EnableButton(false);
    // The lock is taken and released at once. Its end must not switch the button back on; enabling
    // it afterwards shows that the button isn't stuck either.
    app::LockInput().Dispose();
    const bool isOff = !Part<engine::Button>(icon, "button").IsEnabled();
    icon.EnableButton(true);
    return isOff && Part<engine::Button>(icon, "button").IsEnabled();
  };
  EXPECT_TRUE(staysOff(Show<ThumbnailPlayerIconView>()));
  // Built without Show, since its layout has to give the button a hit area.
  EXPECT_TRUE(staysOff(engine::Build<GuildSymbolIconView>(
      {.layout = engine::Layout::Parse(R"({ "button": { "@style": "hitArea" } })")})));
  EXPECT_TRUE(staysOff(Show<SkillIconView>()));
}

TEST_F(Icons, RecycledEquipmentIconIsReset) {
  const items::LightweightEquipmentRepository owned(app::StoredContext::Instance());
  WornPieces replaced, worn;
  auto& slot = Show<EquipmentSetIconView>();
  auto& icon = slot.Icon();
  const auto isWorn = [&] { return Part<engine::Plate>(icon, "equipmentStateRoot").Object().IsActive(); };
  // Declared after the two providers and therefore destroyed before them, so the subscriptions end
  // while their sources still exist.
  rx::CompositeDisposable following;
  // The second repository takes the place of the first; later changes in replaced must not reach
  // the icon.
  following << icon.SetEquipmentSetRepository(replaced) << icon.SetEquipmentSetRepository(worn);
  worn.main = 501;

  slot.SetEquipment(*owned.Find(501));
  icon.SetSelected(true);
  EXPECT_TRUE(isWorn());
  EXPECT_TRUE(IsShown(icon, "protectionMarkImage"));
  EXPECT_EQ(Part<Text>(icon, "enhancementText").String(), "+8");

  // The same icon now gets a plain piece. The mark, the selection and the "+8" of piece 501 have
  // to go, since nothing else would clear them.
  slot.SetEquipment(*owned.Find(504));
  // Piece 504 is worn according to the old provider, which no longer counts. The same change in
  // worn shows the mark at once, without another SetEquipment.
  replaced.main = 504;
  EXPECT_FALSE(isWorn());
  EXPECT_FALSE(IsShown(icon, "protectionMarkImage"));
  EXPECT_FALSE(IsShown(icon, "selectedAnimationRootObject"));
  EXPECT_FALSE(Part<Text>(icon, "enhancementText").Object().IsActive());
  worn.main = 504;
  EXPECT_TRUE(isWorn());

  // An empty piece shows the slot's empty picture, while null hides both that picture and the
  // icon.
  slot.SetEquipment(*items::LightweightEquipment::Empty());
  EXPECT_TRUE(IsShown(slot, "emptyObject"));
  slot.SetEquipment(nullptr);
  EXPECT_FALSE(IsShown(slot, "emptyObject") || icon.Object().IsActive());

  auto& skill = Show<SimpleSkillIconView>();
  // Skill 1 of this piece is at level 2; 3 is out of range and throws.
  skill.SetEquipment(owned.Find(501)->User(), 1);
  EXPECT_EQ(Part<Text>(skill, "levelNumberText").String(), "2");
  EXPECT_THROW(skill.SetEquipment(owned.Find(501)->User(), 3), engine::ArgumentError);
}

TEST_F(Icons, ItemWithoutAPictureLoadsNothing) {
  auto& icon = Show<ItemIconView>();
  // Neither a number without a picture nor a word may start a load. The quantity is shown all the
  // same.
  for (const std::string path : {"719999999", "sword"}) {
    icon.SetItemIconData({.iconAssetPath = path, .quantity = 12345});
    EXPECT_FALSE(Part<ui::AssetBundleImage>(icon, "picture/image").IsLoading()) << path;
  }
  EXPECT_EQ(Part<Text>(icon, "quantityText").String(), "12,345");
}

TEST_F(Icons, GuildSymbolFollowsItsColours) {
  auto& symbol = Show<GuildSymbolIconView>();
  const auto& background = Part<ui::AssetBundleImage>(symbol, "background");
  // Read as RGBA, the colours are red, blue and green. The second load overtakes the first, and
  // the third, whose middle value is 0, leaves the background alone, so the blue channel is 1 at
  // the end.
  symbol.Load({1, 1, 0xFF0000FF});
  symbol.Load({1, 1, 0x0000FFFF});
  symbol.Load({1, 0, 0x00FF00FF});
  WaitUntil([&] { return background.Texture() != nullptr; });
  EXPECT_EQ(background.Color().b, 1);

  auto& onMesh = engine::Build<GuildSymbolIconViewForMesh>();
  auto& mesh = Part<engine::MeshRenderer>(onMesh, "baseView");
  onMesh.Load({2, 3, 0xFF0000FF});
  WaitUntil([&] { return mesh.properties.Get<engine::TexturePtr>("_MainTex") != nullptr; });
  EXPECT_TRUE(mesh.Object().IsActive());
  // The first value stays at 2, but a middle value of 0 is enough to hide the mesh.
  onMesh.Load({2, 0, 0xFF0000FF});
  EXPECT_FALSE(mesh.Object().IsActive()) << "a flag doesn't keep the symbol of the guild before";
}

TEST_F(Icons, LastLoginIsShownInItsLargestUnit) {
  using enum OnlineStatus::Status;
  // Units are minutes, so 30 * kDay - 1 is one minute short of 30 days and still reads "29 d ago".
  constexpr int kHour = 60, kDay = 24 * kHour;
  const struct {
    int minutesAgo;
    OnlineStatus::Status status;
    const char* text;
  } cases[] = {{-5, Online, "Online"},
               {10, Online, "Online"},
               {11, OfflineShort, "11 min ago"},
               {65, OfflineShort, "1 h ago"},
               {kDay, OfflineMiddle, "1 d ago"},
               {30 * kDay - 1, OfflineMiddle, "29 d ago"},
               {90 * kDay, OfflineLong, "Over 30 d ago"}};
  for (const auto& c : cases) {
    // The extra second puts each case just past its full minute: 10 minutes become 601 seconds and
    // still count as online, 11 become 661 and don't. The case of -5 lies in the future and counts
    // as online too.
    const auto online = OnlineStatus::GetStatus(app::AppDateTime::GetUtcHexTextByBackSeconds(c.minutesAgo * 60 + 1));
    EXPECT_EQ(online.status, c.status) << c.minutesAgo;
    EXPECT_EQ(online.text, c.text);
  }
  // A time that can't be read is treated as a very old login.
  EXPECT_EQ(OnlineStatus::GetStatus("?").status, OfflineLong);
}

TEST_F(Icons, AvatarViewTurnsAndZooms) {
  auto& view = Show<AvatarView>();
  int shown = 0;
  view.Subscriptions() << view.ObserveImage().Subscribe([&shown](auto) { ++shown; });
  view.LoadAvatar(PlayerAvatar());
  // A second load while the first may still be running must not leave two models. Settle gives a
  // late one the time to arrive before the children are counted.
  view.LoadAvatar(PlayerAvatar());
  WaitUntil([&] { return shown > 0; });
  Settle();
  // A weak reference, so that the end of the test can see the container go.
  const engine::Weak<SceneObject> container = view.Rig().AvatarContainer();
  EXPECT_EQ(container->Children().size(), 1u);

  const auto distance = [&] { return view.Rig().AvatarCamera().Object().Transform().LocalPosition().z; };
  const auto turn = [&] { return container->Transform().LocalAngles().y; };
  const float fullDistance = distance(), startTurn = turn();
  engine::PointerEvent event{.delta = {30, 0}};
  for (int tap = 0; tap < 3; ++tap) view.OnPointerDown(event);  // the third one starts no second double tap
  // A drag of 30 to the right turns the avatar by -30 degrees, one degree for each unit.
  view.OnDrag(event);
  // Zooming takes time, and the camera has to be on its way before its distance is compared.
  player.Wait(0.5);
  EXPECT_LT(distance(), fullDistance);
  EXPECT_NEAR(turn(), startTurn - 30, 0.1);

  // Clearing puts the camera and the angle back at once, so no wait is needed before the checks.
  view.ClearAvatar();
  EXPECT_EQ(distance(), fullDistance);
  EXPECT_NEAR(turn(), startTurn, 0.1);
  view.LoadAvatar(PlayerAvatar());
  // The view goes while its avatar is still loading; the container must not be left behind.
  view.Object().Destroy();
  WaitUntil([&] { return !container; });
}

TEST_F(Icons, MenuCharacterIdlesAfterItsEntrance) {
  auto& parent = engine::Build<SceneObject>();
  const auto composer = figures::CharacterComposerFactory::Create(figures::CharacterType::Avatar, 10001);
  const auto loading = MenuCharacterCreator::LoadCharacterAsync(composer, parent);
  WaitUntil([&] { return loading.IsDone(); });
  const engine::Weak<SceneObject> model = loading.Get().model;
  {
    // The controller owns the model: when the block ends, its destructor takes the model along,
    // which the weak reference shows afterwards.
    const MenuCharacterController character(loading.Get(), {});
    // Forces the entrance; the change to "Idle" has to come from the state machine itself.
    character.StateMachine().ChangeStateForce("Entry");
    WaitUntil([&] { return character.StateMachine().CurrentState()->name == "Idle"; });
  }
  EXPECT_FALSE(model);
}

}  // namespace
}  // namespace common
