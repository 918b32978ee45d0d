#include "app/clock/app_date_time.h"
#include "engine/simulation/pointer.h"
#include "engine/text/format.h"
#include "features/economy/offers/rules/special_shop_context.h"
#include "features/economy/shop/detail/shop_detail_normal_view.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "master/queries/shops.h"
#include "net/api/shop_api.h"
#include "pmisc/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/shop.pb.h"
#include "scene/args/economy_args.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/handlers/guild/guilds.h"

namespace economy {
namespace {

using testing::Contains;
using testing::Not;

struct ShopJourney : support::JourneyTest {
  void OpenAt(uint32_t shopId, uint32_t shopItemId = 0) {
    LogIn();
    OpenShopAt(shopId, shopItemId);
  }
  void OpenShopAt(uint32_t shopId, uint32_t shopItemId = 0) {
    const auto place = std::make_shared<scene::ShopSceneParameter>();
    place->viewShopId = shopId;
    place->viewShopItemId = shopItemId;
    scene::Transition::Jump("shop", place);
    Settle();
  }
  uint32_t Bought(uint32_t shopItemId) {
    const auto& list = Stored().shop_item().list();
    return list.contains(shopItemId) ? list.at(shopItemId).purchase_count() : 0;
  }
};

TEST_F(ShopJourney, TabBadgesShowFreeAndNewGoods) {
  LogIn();
  const Shop shop(master::ShopMaster::FindAllByType(proto::ShopType::NormalShop), std::make_shared<ShopUserData>());
  std::vector<std::string> calling;
  for (const auto& tab : shop.ShopLists())
    if (HasBadge(tab)) calling.push_back(tab.SubCategoryName());
  EXPECT_THAT(calling, testing::ElementsAre("Featured", "Supplies", "Lucky draws", "Orbs"));
}

TEST_F(ShopJourney, SeveralAreBoughtAtOnce) {
  OpenAt(1);
  const uint64_t coins = Stored().player().dodo();
  const auto buyThree = [this](const char* answer) {
    Press("Cell0/button");
    Press("purchaseButton");
    Press("buttonToIncrease");
    Press("buttonToIncrease");
    Press("buttonPurchase");
    EXPECT_TRUE(Shows("Small potion\" × 3"));
    Press(answer);
  };
  buyThree("negativeButton");
  EXPECT_EQ(Requests("/shop/buy"), 0);
  Press("closeButton");

  RefuseNext("/shop/buy", net::ApiErrorCode::ShopConditionError);
  buyThree("positiveButton");
  EXPECT_TRUE(Shows("conditions"));
  Press("positiveButton");
  EXPECT_EQ(Stored().player().dodo(), coins);
  Press("closeButton");

  buyThree("positiveButton");
  EXPECT_TRUE(Shows("Bought: Small potion × 3"));
  EXPECT_EQ(Stored().player().dodo(), coins - 300);
  EXPECT_EQ(Bought(1), 3u);
}

// The cases have one item for each currency.
TEST_F(ShopJourney, EachCurrencyPaysOrReportsAShortage) {
  ChangePlayer("item { list { key: 4001 value { item_id: 4001 quantity: 10 } } }");
  const struct {
    uint32_t shop, item;
    std::function<uint64_t(const proto::StoredData&)> held;
    uint64_t price;
    std::string shortage;
  } cases[] = {
      {1006, 520062, [](const auto& data) { return data.currency().red_orb(); }, 20, "enough orbs"},
      {1005, 520052, [](const auto& data) { return data.currency().free_blue_orb(); }, 100, "enough orbs"},
      {1007, 520071, [](const auto& data) { return data.player().yell(); }, 60, "Cheer your friends"},
      {1008, 520081, [](const auto& data) { return data.player().topaz(); }, 200, "enough topaz"},
      {1009, 520091, [](const auto& data) { return data.player().mileage(); }, 100, "enough mileage"},
      {1, 520041, [](const auto& data) { return data.player().dodo(); }, 1500, "enough dodos"},
      {1, 520043,
       [](const auto& data) { return data.item().list().contains(4001) ? data.item().list().at(4001).quantity() : 0; },
       10, "enough of this"},
  };
  OpenAt(1);
  const auto buy = [this](uint32_t shop, uint32_t item) {
    OpenShopAt(shop, item);
    Press("purchaseButton");
  };
  for (const auto& c : cases) {
    ChangePlayer("player { topaz: 200 } currency { red_orb: 500 total_orb: 1700 }");
    Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
    const uint64_t before = c.held(Stored());
    buy(c.shop, c.item);
    if (Shows("How many?")) Press("buttonPurchase");
    Press("positiveButton");
    EXPECT_TRUE(Shows("Bought:")) << c.item;
    EXPECT_EQ(c.held(Stored()), before - c.price) << c.item;
    Press("positiveButton");
  }

  ChangePlayer(
      "player { topaz: 0 mileage: 0 yell: 0 dodo: 0 } currency { red_orb: 0 free_blue_orb: 0 total_orb: 0 } "
      "shop_item { list { key: 520081 value { shop_item_id: 520081 purchased_at: '1' } } }");
  Stored().mutable_item()->mutable_list()->erase(4001);
  const int requests = Requests("/shop/buy");
  for (const auto& c : cases) {
    buy(c.shop, c.item);
    EXPECT_TRUE(Shows(c.shortage)) << c.item;
    Press(Shows("Cancel") ? "negativeButton" : "positiveButton");
    Press("closeButton");
  }
  EXPECT_EQ(Requests("/shop/buy"), requests);
}

TEST_F(ShopJourney, ShortageLeadsToTheTabWithOrbs) {
  ChangePlayer(
      "player { topaz: 0 } currency { red_orb: 0 free_blue_orb: 0 total_orb: 0 } "
      "shop_special_sale { list { key: 1 value { shop_special_sale_id: 1 expired_at: '7fffffff' } } }");
  OpenAt(1);
  const std::pair<uint32_t, const char*> goods[] = {{1008, "Dawn crystal"}, {1040, "The bridge guard's thanks"}};
  for (const auto& [shop, name] : goods) {
    OpenShopAt(shop);
    Press("Cell0/button");
    Press("purchaseButton");
    Press("positiveButton");
    EXPECT_TRUE(Shows("Orbs from the river")) << name;
    EXPECT_FALSE(Shows(name)) << name;
  }
}

TEST_F(ShopJourney, ReturnOpensTheLastTabAndNoItem) {
  OpenAt(0, 1);
  EXPECT_TRUE(journey::FindTouchable("purchaseButton"));
  Press("closeButton");
  Press("Orbs/buttonTab");
  scene::Transition::Jump("vip");
  Settle();
  Press("back");
  EXPECT_TRUE(Shows("Orbs from the river"));
  EXPECT_FALSE(journey::FindTouchable("purchaseButton"));
}

TEST_F(ShopJourney, DoubleTapBuysOnce) {
  OpenAt(1008, 520081);
  ChangePlayer("player { topaz: 900 }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("purchaseButton");
  PressTwice("positiveButton");
  EXPECT_EQ(Requests("/shop/buy"), 1);
  EXPECT_EQ(Stored().player().topaz(), 700u);
  Press("positiveButton");
  EXPECT_TRUE(Shows("Sold out"));
  Await(net::ShopApi::BuyAsync(520081, 1, 0, false));
  EXPECT_EQ(Stored().player().topaz(), 700u);
}

TEST_F(ShopJourney, GuildGoodsNeedTheRightRole) {
  constexpr uint32_t kManual = 520101, kRound = 520131;
  ChangePlayer("player { guild_coin: 1000 } currency { red_orb: 500 total_orb: 500 }");
  LogIn();
  const auto buys = [this](uint32_t goods) {
    try {
      Await(net::ShopApi::BuyAsync(goods, 1, 0, false).InBackground());
    } catch (const engine::Cancelled&) {
    }
    return Stored().shop_item().list().contains(goods);
  };
  EXPECT_FALSE(buys(kManual));
  Stored().mutable_guild_info()->set_guild_id(1);
  Stored().mutable_guild_info()->set_guild_member_role(proto::GuildMemberRole::Member);
  EXPECT_TRUE(buys(kManual));
  EXPECT_FALSE(buys(kRound));
  Stored().mutable_guild_info()->set_guild_member_role(proto::GuildMemberRole::Master);
  EXPECT_TRUE(buys(kRound));
}

TEST_F(ShopJourney, FirstPurchaseHasABonus) {
  static constexpr uint32_t kPearls = 3;
  OpenAt(1006, 520061);
  ChangePlayer("currency { red_orb: 500 total_orb: 500 }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  const auto pearls = [this] {
    const auto& items = Stored().item().list();
    return items.contains(sample::kPearl) ? items.at(sample::kPearl).quantity() : 0;
  };
  const uint32_t before = pearls();
  for (const bool isFirst : {true, false}) {
    EXPECT_EQ(Shows("First time"), isFirst);
    Press("purchaseButton");
    Press("positiveButton");
    Press("positiveButton");
    EXPECT_EQ(pearls(), before + kPearls);
    OpenShopAt(1006, 520061);
  }
}

TEST_F(ShopJourney, FreeDrawNeedsNoConfirmation) {
  OpenAt(1003);
  const uint32_t orbs = Stored().currency().total_orb();
  Press("Cell0/button");
  EXPECT_EQ(Requests("/shop/buy"), 1);
  Press("buttonOk");
  EXPECT_EQ(Stored().currency().total_orb(), orbs);
  Press("Cell0/button");
  EXPECT_EQ(Requests("/shop/buy"), 1);
  Press("purchaseButton");
  Press("positiveButton");
  Press("buttonOk");
  EXPECT_EQ(Stored().currency().total_orb(), orbs - 30);
}

TEST_F(ShopJourney, BoughtExperienceIsShownInTheDetail) {
  OpenAt(1, 520042);
  const uint32_t exp = Stored().job().list().at(1).exp();
  Press("purchaseButton");
  if (Shows("How many?")) Press("buttonPurchase");
  Press("positiveButton");
  EXPECT_TRUE(Shows("+600 EXP"));
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp + 600);
}

TEST_F(ShopJourney, ReachedJobLevelUnlocksGoodsAtOnce) {
  const auto isLocked = [] { return testing::Value(Texts(), Contains(testing::HasSubstr("job level 45"))); };
  ChangePlayer("job { list { key: 1 value { job_id: 1 level: 44 job_deck_idx: 1 } } }");
  OpenAt(1, 520044);
  EXPECT_TRUE(isLocked());
  ChangePlayer("job { list { key: 1 value { job_id: 1 level: 45 job_deck_idx: 1 } } }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  EXPECT_FALSE(isLocked());
}

TEST_F(ShopJourney, DailyPackPaysForMissedDays) {
  constexpr int64_t kDay = 86400;
  OpenAt(1001, 520021);
  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");
  Press("receiveButton");  // the first one at once
  Press("confirmButton");
  EXPECT_TRUE(Shows("Received for today"));

  world.SetUnixNow(world.UnixNow() + 3 * kDay);
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  const uint32_t orbs = Stored().currency().red_orb();
  Press("receiveButton");
  EXPECT_TRUE(Shows("Days left: 27"));
  Press("confirmButton");
  EXPECT_EQ(Stored().currency().red_orb(), orbs + 20 + 2 * 5);
  EXPECT_TRUE(Shows("Received for today"));

  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_TRUE(Shows("Days left: 57"));
  EXPECT_FALSE(Shows("Buy"));
}

TEST_F(ShopJourney, LimitedPackPaysReachedSteps) {
  OpenAt(1002, 520023);
  EXPECT_TRUE(Shows("Only blue orbs pay for this."));
  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");
  const uint64_t coins = Stored().player().dodo();
  RefuseNext("/shop/special/receive");
  Press("Cell0/receiveButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().player().dodo(), coins);
  Press("Cell0/receiveButton");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 20000);
  EXPECT_EQ(Stored().shop_item().list().at(520023).special_item_seq(), 1u);
}

TEST_F(ShopJourney, LimitedPackRunsUntilItsLastStepIsCollected) {
  constexpr int64_t kDay = 86400;
  constexpr uint32_t kPurse = 520023;  // of four steps, up to level 50
  OpenAt(1002, kPurse);
  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");
  const uint64_t coins = Stored().player().dodo();
  for (uint32_t step = 1; step <= 4; ++step) {
    world.SetUnixNow(world.UnixNow() + 40 * kDay);
    Stored().mutable_job()->mutable_list()->at(1).set_level(50);
    Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
    EXPECT_FALSE(Shows("Buy")) << "step " << step;
    Await(net::ShopApi::ReceivePackAsync(kPurse, step));
  }
  EXPECT_EQ(Stored().player().dodo(), coins + 4 * 20'000);
  EXPECT_TRUE(Shows("Buy")) << "it can be bought again";
}

// Older saves have packs that ended after 30 days.
TEST_F(ShopJourney, ExpiredLimitedPackWithOpenStepsResumes) {
  ChangePlayer("shop_item { list { key: 520023 value { shop_item_id: 520023 special_item_seq: 1 expired_at: '1' } } }");
  OpenAt(1002, 520023);
  EXPECT_FALSE(Shows("Buy"));
}

TEST_F(ShopJourney, SpecialSaleIsOfferedOnceAndStaysInTheShop) {
  ChangePlayer("shop_special_sale { list { key: 1 value { shop_special_sale_id: 1 expired_at: '7fffffff' } } }");
  LogIn();
  SpecialShopContext::Instance().Update({1, 99}, sample::kSaleStage);
  scene::Transition::Jump("dungeon_story");
  Settle();
  EXPECT_TRUE(Shows("The bridge guard's thanks"));
  Press("closeButton");

  OpenShopAt(1040);
  const uint32_t tickets = Stored().item().list().contains(sample::kSummoningTicket)
                               ? Stored().item().list().at(sample::kSummoningTicket).quantity()
                               : 0;
  Press("Cell0/button");
  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().item().list().at(sample::kSummoningTicket).quantity(), tickets + 3);
  EXPECT_TRUE(Shows("Sold out"));

  ChangePlayer("shop_special_sale { list { key: 1 value { shop_special_sale_id: 1 expired_at: '1' } } }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("Cell0/button");
  EXPECT_TRUE(Shows("This is no longer on sale."));
}

TEST_F(ShopJourney, DetailCanCloseWhileItsBarFills) {
  OpenAt(1);
  Press("Cell0/button");
  ShopDetailBaseView* detail = nullptr;
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (!detail) detail = root->GetInChildren<ShopDetailNormalView>(engine::SceneObject::Which::ActiveOnly);
  }
  ASSERT_TRUE(detail);
  proto::BattleClearParam before, after;
  before.set_job_level_exp_max(100);
  after.set_job_level(6);
  after.set_job_total_exp(300);
  const auto filling = detail->ShowExperience({before, after, 1});
  OpenShopAt(1);
  EXPECT_TRUE(filling.IsDone());
}

struct GuildShopJourney : ShopJourney {
  void OpenGuildShop(uint32_t role) {
    ChangePlayer("guild_info { guild_id: 1 guild_member_role: " + std::to_string(role) + " }");
    Open("guild_shop");
  }
};

TEST_F(GuildShopJourney, GiftIsSentToTheChosenMember) {
  OpenGuildShop(proto::GuildMemberRole::Member);
  EXPECT_FALSE(Shows("For the leader"));
  Press("Gifts/buttonTab");
  Press("Cell0/button");
  EXPECT_THAT(Texts(), Contains("205")) << "what Tamsin has contributed this week";
  Press("Cell1/button");
  Press("purchaseButton");
  EXPECT_TRUE(Shows("Send \"A flask for the road\" to Tamsin?"));
  Press("positiveButton");
  EXPECT_TRUE(Shows("Your gift is on its way"));
  EXPECT_THAT(Texts(), Contains("Tamsin"));
  EXPECT_EQ(Stored().currency().red_orb(), 2990u);
}

TEST_F(GuildShopJourney, NoGiftIsSentToAFormerMember) {
  OpenGuildShop(proto::GuildMemberRole::Member);
  Press("Gifts/buttonTab");
  Press("Cell0/button");
  Press("Cell1/button");
  world.Edit(sample::kTamsin, [](world::Request& request) { world::LeaveGuild(request, sample::kTamsin); });
  player.Wait(35);  // the shop asks for the members again
  Press("purchaseButton");
  EXPECT_TRUE(Shows("to Tamsin?"));
  Press("positiveButton");
  EXPECT_FALSE(Shows("Your gift is on its way"));
  EXPECT_EQ(Stored().currency().red_orb(), 3000u);
}

TEST_F(GuildShopJourney, BuffLevelIsLimitedByTheMarket) {
  OpenGuildShop(proto::GuildMemberRole::SubMaster);
  Press("Buffs/buttonTab");
  EXPECT_THAT(Texts(), Contains("250"));
  EXPECT_TRUE(Shows("1/5")) << "the first buff is selected";
  RefuseNext("/shop/buff/up", net::ApiErrorCode::ShopGuildBufAlreadyLvError);
  Press("levelUpButton");
  Press("positiveButton");
  Press("positiveButton");
  for (int level = 1; level < 3; ++level) {
    Press("levelUpButton");
    Press("positiveButton");
    EXPECT_TRUE(Shows("Level up"));
    WaitUntil([] { return !Shows("Level up"); });
  }
  EXPECT_TRUE(Shows("3/5"));
  EXPECT_TRUE(Shows("The market must grow first"));
  EXPECT_THAT(Texts(), Contains("80")) << "what the next level will cost";
  WaitUntil([] { return !Shows("Level up"); });

  Press("purchaseButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().player().guild_coin(), 700u);
  EXPECT_THAT(Texts(), Not(Contains("250")));  // all that is left to start costs 150
  Press("Cell2/button");
  EXPECT_TRUE(Shows("Sharp blades Lv 1"));
  EXPECT_FALSE(Shows("Warm hearth Lv"));
  EXPECT_TRUE(Shows("Active for")) << "the list tells which buffs run";
  EXPECT_TRUE(Shows("Nobody fights well")) << "and still describes them";
  Press("purchaseButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().player().guild_coin(), 550u);
}

TEST_F(GuildShopJourney, LinkedTabOpensAfterAnInterruptedStart) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  LogIn();
  const auto buffs = std::make_shared<scene::GuildShopArgs>();
  buffs->shopId = 1012;
  scene::Transition::Jump("guild_shop", buffs);
  WaitForScene("guild_shop");  // it still loads the guild
  scene::Transition::Jump("vip");
  WaitForScene("vip");
  Press("back");
  EXPECT_TRUE(Shows("Warm hearth"));
}

TEST_F(GuildShopJourney, BuffRaisedByAnotherMemberIsShown) {
  OpenGuildShop(proto::GuildMemberRole::Member);
  Press("Buffs/buttonTab");
  EXPECT_TRUE(Shows("1/5"));
  EXPECT_TRUE(Shows("Only the leader and the deputies can do this.")) << "why the button is grey";
  auto& buff = *world.Shared().Get<proto::GuildShopItemList>().add_list();
  buff.set_guild_id(1);
  buff.set_shop_item_id(520121);
  buff.set_purchase_count(2);
  WaitForText("3/5");
  EXPECT_FALSE(Shows("1/5"));
}

TEST_F(GuildShopJourney, RunningBuffIsExtendedAndAChangedPriceRefused) {
  const auto wait = [this](int64_t hours) {
    world.SetUnixNow(world.UnixNow() + hours * 3600);
    Await(net::ShopApi::ShopTopAsync(net::ShopScene::Guild));
  };
  const auto end = [this] {
    return app::AppDateTime::ParseDateTime(Stored().shop_item().list().at(520121).expired_at());
  };
  OpenGuildShop(proto::GuildMemberRole::Member);
  Press("Buffs/buttonTab");
  Press("Cell0/button");
  Press("purchaseButton");
  EXPECT_TRUE(Shows("Buy \"Warm hearth Lv 1\"?"));
  Press("positiveButton");
  const engine::DateTime firstEnd = end();
  wait(1);
  Press("purchaseButton");
  Press("positiveButton");
  EXPECT_EQ(end(), firstEnd.AddDays(1));

  const uint64_t coins = Stored().player().guild_coin();
  Press("Cell2/button");
  Press("purchaseButton");
  wait(72);
  Press("positiveButton");
  EXPECT_TRUE(Shows("The price has changed"));
  EXPECT_EQ(Stored().player().guild_coin(), coins);
}

TEST_F(GuildShopJourney, NoBuffIsOrderedAfterItsSale) {
  OpenGuildShop(proto::GuildMemberRole::Member);
  Press("Buffs/buttonTab");
  Press("Cell2/button");
  app::AppDateTime::SyncServerTime(app::AppDateTime::Now().AddDays(40000));
  engine::SceneObject& buy = engine::simulation::FindVisible("purchaseButton");
  engine::simulation::PressAt(engine::simulation::TouchablePoint(buy));
  Settle();
  EXPECT_EQ(Requests("/shop/buy"), 0);
}

TEST_F(GuildShopJourney, LeadersPurchaseCountsForTheGuild) {
  OpenGuildShop(proto::GuildMemberRole::Master);
  Press("For the leader/buttonTab");
  Press("Cell0/button");
  Press("purchaseButton");
  Press("positiveButton");
  EXPECT_TRUE(Shows("Bought: A round for everybody"));
  Press("positiveButton");
  EXPECT_TRUE(Shows("Sold out"));
}

struct ContestShopJourney : ShopJourney {
  // Starts a contest round that ends in 110 minutes and has two assault orders already.
  void StartRound() {
    world.Shared().Get<pmisc::GveList>().mutable_list(0)->set_assult_bust_cnt(2);
    support::SetTimeOfDay(world, {20, 10, 0});
    ChangePlayer("guild_info { guild_id: 1 }");
    LogIn();
  }
  void EnterAs(proto::GuildMemberRole::Enum role) {
    ChangePlayer("guild_info { guild_id: 1 guild_member_role: " + std::to_string(role) + " }");
    scene::Transition::Jump("guild_shop");
    Settle();
    Press("Contest/buttonTab");
  }
};

TEST_F(ContestShopJourney, BackKeyCancelsEachPurchaseQuestion) {
  StartRound();
  support::AddMasterRows("shop_payment { shop_item_id: 520141 type: 2 price: 80 }");
  ChangePlayer("currency { red_orb: 100 free_blue_orb: 200 total_orb: 300 }");
  EnterAs(proto::GuildMemberRole::Member);
  Press("Cell0/button");
  const std::pair<const char*, const char*> questions[] = {
      {"How many?", "buttonPurchase"}, {"Add blue ones?", "positiveButton"}, {"War drums\" × 2", "positiveButton"}};
  for (size_t left = 0; left < std::size(questions); ++left) {
    Press("purchaseButton");
    Press("buttonToIncrease");
    for (size_t i = 0; i < left; ++i) Press(questions[i].second);
    EXPECT_TRUE(Shows(questions[left].first));
    if (left == 1) EXPECT_THAT(Texts(), Contains("60")) << "the blue orbs for both";
    PressBackKey();
    EXPECT_FALSE(Shows(questions[left].first));
  }
  EXPECT_EQ(Requests("/shop/buy"), 0);
}

TEST_F(ShopJourney, SaleAndBalanceAreCheckedAgainAfterTheQuestion) {
  OpenAt(1008, 520081);
  ChangePlayer("player { topaz: 200 }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("purchaseButton");
  ChangePlayer("player { topaz: 100 }");  // another device was faster
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  Press("positiveButton");
  EXPECT_TRUE(Shows("enough topaz"));
  PressBackKey();

  const std::string soon = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddHours(1));
  ChangePlayer("shop_special_sale { list { key: 1 value { shop_special_sale_id: 1 expired_at: '" + soon + "' } } }");
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Shop));
  OpenShopAt(1040);
  Press("Cell0/button");
  Press("purchaseButton");
  support::SleepDays(world, 1);
  Press("positiveButton");
  EXPECT_TRUE(Shows("no longer on sale"));
  EXPECT_EQ(Requests("/shop/buy"), 0);
}

TEST_F(ContestShopJourney, NoBoostIsSoldAfterTheRound) {
  StartRound();
  EnterAs(proto::GuildMemberRole::Member);
  Press("Cell0/button");
  Press("purchaseButton");
  Press("buttonPurchase");
  support::SetTimeOfDay(world, {22, 10, 0});
  Await(net::ShopApi::ShopTopAsync(net::ShopScene::Guild));
  Press("positiveButton");
  EXPECT_EQ(Requests("/shop/buy"), 0);
}

TEST_F(ContestShopJourney, BoostsEndWithTheRound) {
  StartRound();
  EnterAs(proto::GuildMemberRole::Member);
  Press("Cell1/button");
  Press("purchaseButton");
  EXPECT_TRUE(Shows("Only the leader and the deputies"));
  Press("positiveButton");

  EnterAs(proto::GuildMemberRole::SubMaster);
  Press("Cell0/button");
  Press("purchaseButton");
  for (int i = 0; i < 3; ++i) Press("buttonToIncrease");
  Press("buttonPurchase");
  EXPECT_TRUE(Shows("War drums\" × 2"));
  Press("positiveButton");
  WaitForText("Active: War drums\nTime left: 0");  // the guild is asked anew first
  EXPECT_EQ(Stored().player().guild_coin(), 640u);
  Press("positiveButton");
  Press("purchaseButton");
  EXPECT_TRUE(Shows("already lasts"));
  Press("positiveButton");

  Press("Cell1/button");
  EXPECT_TRUE(Shows("Orders left: 1 of 3"));
  Press("purchaseButton");
  Press("positiveButton");
  WaitForText("Active: Call to assault");  // the guild is asked anew first
  Press("positiveButton");
  EXPECT_TRUE(Shows("Orders left: 0 of 3"));
}

TEST_F(ContestShopJourney, AssaultOrdersOfOthersAreCounted) {
  StartRound();
  EnterAs(proto::GuildMemberRole::SubMaster);
  Press("Cell1/button");
  EXPECT_TRUE(Shows("Orders left: 1 of 3"));
  world.Shared().Get<pmisc::GveList>().mutable_list(0)->set_assult_bust_cnt(3);
  player.Wait(35);
  EXPECT_TRUE(Shows("Orders left: 0 of 3"));
}

TEST_F(GuildShopJourney, PlayerWithoutAGuildIsLedHome) {
  LogIn();
  scene::Transition::Jump("guild_shop");
  WaitForText("You don't belong to a guild.");
  player.Touch("positiveButton");
  WaitForScene("field_normal");
}

}  // namespace
}  // namespace economy
