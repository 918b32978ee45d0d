/*
 * Goes through the guild shop and the general shop, buying some goods and picturing the dialogs on
 * the way. The state a test needs, such as a guild, a time of day, few orbs or packs already
 * bought, is put into the world before the client opens. OpenGuildShop joins a guild first and
 * also serves as the way to the guild_shop scene.
 */
#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "gallery/gallery.h"
#include "pmisc/guild.pb.h"
#include "scene/navigation/transition.h"
#include "support/world_clock.h"

namespace {

void OpenGuildShop(Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_shop");
}

const gallery::WayToScene guildShop("guild_shop", OpenGuildShop);

TEST_F(Gallery, ShopOfAGuild) {
  OpenGuildShop(*this);
  Press("Gifts/buttonTab");
  Press("Cell0/button");
  Press("Cell1/button");
  Look("gift");
  Press("purchaseButton");
  Press("positiveButton");
  Look("sent");
  Press("confirmButton");
  Press("Buffs/buttonTab");
  Press("Cell0/button");
  Look("buff");
  Press("Cell2/button");
  Look("buffs");
  Press("Cell0/button");
  // Changes the guild in the world's shared data without telling the client, which still shows the
  // old star until its next request. The wait below has to outlast that interval.
  world.Shared().Get<pmisc::GuildList>().mutable_list(0)->set_star(0);
  player.Wait(31);  // the guild is requested every 30 seconds
  Look("locked");
}

TEST_F(Gallery, ShopOfAGuildInTheContest) {
  JoinGuild();
  support::SetTimeOfDay(world, {12, 0, 0});
  Open();
  scene::Transition::Jump("guild_shop");
  Press("Contest/buttonTab");
  Look("boost");
  Press("Cell1/button");
  Look("order");
}

TEST_F(Gallery, Shop) {
  Open("shop");
  Press("Supplies/buttonTab");
  Look("supplies");
  Press("Cell0/button");
  Look("goods");
  Press("purchaseButton");
  Look("quantity");
  // The quantity dialog lies over the goods dialog and both have a closeButton, so the upper one
  // is named with its parent. The plain name on the next line then means the lower one.
  Press("ShopMultiplePurchaseConfirmDialogView(Clone)/closeButton");
  Press("closeButton");
  Press("Lucky draws/buttonTab");
  Look("draws");
  Press("Cell2/button");
  Look("steps");
}

// The question for a price that the player's red orbs don't cover.
TEST_F(Gallery, ShopOrbs) {
  world.Player().Merge("proto.StoredData { currency { red_orb: 20 } }");
  Open("shop");
  Press("Dodos/buttonTab");
  Press("Cell1/button");
  Press("purchaseButton");
  Look();
}

TEST_F(Gallery, ShopPacks) {
  // Counts days from the world's own time, so that the dates agree with the server's, and returns
  // them in the hex text that stored data uses.
  const auto inDays = [this](int days) {
    return app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(world.UnixNow()).AddDays(days));
  };
  // The special sale runs out in one day. Both shop items share {1} and {2}: bought three days ago
  // and valid for 27 more, 30 days in all. Format turns the doubled braces into single ones.
  world.Player().Merge(
      engine::Format("proto.StoredData {{ shop_special_sale {{ list {{ key: 1 value {{ shop_special_sale_id: 1 "
                     "expired_at: '{0}' }} }} }} "
                     "shop_item {{ list {{ key: 520021 value {{ shop_item_id: 520021 purchase_count: 3 purchased_at: "
                     "'{1}' expired_at: '{2}' }} }} "
                     "list {{ key: 520023 value {{ shop_item_id: 520023 special_item_seq: 1 purchased_at: '{1}' "
                     "expired_at: '{2}' }} }} }} }}",
                     inDays(1), inDays(-3), inDays(27)));
  Open("shop");
  Press("Packs/buttonTab");
  Look("list");
  for (const auto& [cell, name] : {std::pair("Cell0", "boosts"), {"Cell1", "steps"}}) {
    Press(cell + std::string("/button"));
    Look(name);
    Press("closeButton");
  }
  Press("Recommended/buttonTab");
  Look("recommended");
  Press("Cell0/button");
  Look("daily");
  Press("receiveButton");
  Look("collected");
  // Closes the receipt first and then the pack's dialog beneath it, which frees the tabs for the
  // next press.
  Press("confirmButton");
  Press("closeButton");
  Press("Special sale/buttonTab");
  Press("Cell0/button");
  Look("sale");
}

}  // namespace
