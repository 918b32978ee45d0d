// Checks the request of each API function: method, path, fields and reply type.
//
//   {"POST /guild/donate?type=1&count=5 Nocontent", GuildApi::DonateAsync(GuildDonateType::Dodo, 5)}
//
// Unusual options follow: "quiet" (no "connecting" sign), "free" (input isn't locked either), "tells" (the caller
// receives failures).

#include "engine/net/url.h"
#include "engine/text/names.h"
#include "net/api/app_api.h"
#include "net/api/battle_api.h"
#include "net/api/bonus_api.h"
#include "net/api/chat_api.h"
#include "net/api/equipment_api.h"
#include "net/api/friend_api.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/gvg_api.h"
#include "net/api/inventory_api.h"
#include "net/api/job_api.h"
#include "net/api/lobby_api.h"
#include "net/api/mission_api.h"
#include "net/api/player_api.h"
#include "net/api/ranking_api.h"
#include "net/api/roriz_api.h"
#include "net/api/sample_api.h"
#include "net/api/shop_api.h"
#include "net/api_test.h"
#include "net/auth/authorization.h"
#include "proto/enum_guild.pb.h"

namespace net {
namespace {

// One line of a table: the text a request must produce, together with the call that produces it.
// The reply type T survives only as the name in reply and inside the function send, so rows of
// different reply types fit in one initializer list.
struct Row {
  // T is deduced from the call, so a function whose reply type isn't the one in its row gives
  // another name and fails the comparison. The lambda keeps a copy of the call, since the row
  // outlives the constructor's argument.
  template <class T>
  Row(std::string_view expected, Call<T> call)
      : expected(expected), reply(engine::TypeName<T>()), send([call](std::function<void(std::exception_ptr)> failed) {
          // A success is ignored, as Describe has the server refuse the request.
          return call.Subscribe([](const auto&) {}, std::move(failed));
        }) {}

  std::string expected;
  // Name of the reply type, such as PlayerList. It comes from the type and not from an answer, so
  // no reply of that type has to be made up.
  std::string reply;
  // Subscribes to the call, and the result stands for the running subscription. A row ending in
  // "tells" expects failed to be run.
  std::function<rx::Disposable(std::function<void(std::exception_ptr)> failed)> send;
};

// Holds the arguments that several tables share, and turns a sent request back into the text of
// its row. Since text is compared, the order of the fields counts as well as their names and
// values. Where the arguments of a call differ, swapped ones show up too.
struct EndpointTest : ApiTest {
  // Sends the request to a server that refuses everything, and describes it as a row of the tables below.
  std::string Describe(const Row& row) {
    const auto path = row.expected.substr(row.expected.find('/'));
    // Cuts at the first "?" or space: "/guild/donate?type=1&count=5 Nocontent" gives
    // "/guild/donate", and "/player/list PlayerList" gives "/player/list". A refusal needs no
    // message of the right reply type, and it shows whether a failure reaches the caller.
    server.On(path.substr(0, path.find_first_of("? ")), Refuses("level: 8"));
    // Declared before sent, so that it is destroyed after it: the failure handler writes to it by
    // reference.
    bool told = false;
    // Both counts are taken before sending, because earlier rows of the table have left dialogs
    // and calls behind. The old number of calls is also the index of the new one: with three on
    // record, it is at index 3.
    const auto refusals = dialogs->shown.size(), calls = server.Calls().size();
    // Held in a variable until the description is complete, so that the subscription lasts until
    // the answer arrives.
    const auto sent = row.send([&](std::exception_ptr) { told = true; });
    // This mask and the next must be read between sending and the first wait: they tell what is
    // locked and shown while the request is under way, and an answered request may have released
    // both.
    const bool isFree = app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None;
    const bool isQuiet = app::ConnectIndicator::Instance().GetMask() == app::ConnectIndicatorMask::None;
    // A refused call shows a dialog whether or not its caller is told, so a new dialog marks the
    // end of the request for each row. Waiting for told instead would fail for the rows without
    // "tells".
    EXPECT_TRUE(StepUntil([&] { return dialogs->shown.size() > refusals; }));
    const auto call = server.Calls()[calls];
    // A GET carries its fields in the query and a POST in the body, while a row writes both behind
    // a "?". Unescaping keeps the tables readable: the search for "a b" is expected with a plain
    // space, however it is encoded on the way.
    const auto fields = engine::UnescapeUrl(call.method == "GET" ? call.query : call.body);
    // Follows the layout of the rows. Without fields the "?" is left out too, as in "GET
    // /player/list PlayerList". A call with neither lock nor sign is described as free alone, so
    // free has to be tested before quiet. The option "tells" is independent of both, which allows
    // "quiet tells".
    return call.method + " " + call.path + (fields.empty() ? "" : "?" + fields) + " " + row.reply +
           (isFree    ? " free"
            : isQuiet ? " quiet"
                      : "") +
           (told ? " tells" : "");
  }

  // All calls of a table are built before the first is sent. They are then sent one at a time,
  // each waiting for its refusal, which ties the counts in Describe to a single request.
  void Check(std::initializer_list<Row> rows) {
    // A mismatch is recorded without ending the test, so one run can list several wrong rows.
    for (const auto& row : rows) EXPECT_EQ(Describe(row), row.expected);
  }

  const engine::TextsInTest texts;
  // An empty list writes no field at all, while a list of two repeats the field name for each
  // element in order: player_id=20&player_id=21.
  const std::vector<uint64_t> none, ids{20, 21};
  // Pairs of item id and quantity, written alternately:
  // item_id=5&item_quantity=3&item_id=6&item_quantity=1.
  const std::vector<ItemQuantity> items{{5, 3}, {6, 1}};
};

// Three calls tell the caller about a refusal: the two that send the whole look, and the change of
// the nickname. An id that is part of the path, as in /player/detail/7, isn't repeated as a field.
TEST_F(EndpointTest, Player) {
  // The values follow the struct, not the request: job 2 and skin color 3 stand before hair 4 and
  // face 5 here, while the form sends hair, face, skin color, voice and then the job.
  const PlayerApi::CreateParameter player{"Ann", 1, 2, 3, 4, 5, 6};
  // Four ids for each of two favorites. The position in the array becomes the number in the field
  // name: 11 is sent as equipment_id_1_costume and 21 as equipment_id_2_costume.
  const PlayerApi::Favorite favorites[] = {{10, 11, 12, 13}, {20, 21, 22, 23}};
  const std::string look = "?nickname=Ann&gender=1&hair=4&face=5&skin_color=3&voice=6&job_id=2";
  // AvatarChange takes its numbers in the order of its own form: gender, hair, face, skin color,
  // voice. That isn't the order of CreateParameter, so a 2 in second place after the gender is the
  // hair here but the job there.
  Check({
      {"POST /player/provisional/registration PlayerCreate", PlayerApi::CreateProvisionalAsync()},
      {"POST /player/definitive/registration" + look + " Nocontent tells",
       PlayerApi::DefinitiveRegistrationAsync(player)},
      {"POST /player/create" + look + " PlayerCreate tells", PlayerApi::CreateAsync(player)},
      {"GET /player/list PlayerList", PlayerApi::ListAsync()},
      {"POST /player/delete?player_id=7 PlayerList", PlayerApi::DeleteAsync(7)},
      {"GET /player/load Nocontent", PlayerApi::LoadAsync()},
      {"GET /player/sync Nocontent", PlayerApi::PlayerSync()},
      {"GET /player/recommend/list PlayerRecommendList", PlayerApi::RecommendListAsync()},
      {"POST /player/search/list?word=a b PlayerSearchList", PlayerApi::SearchListAsync("a b")},
      {"GET /player/detail/7 PlayerDetail", PlayerApi::PlayerDetailAsync(7)},
      {"POST /player/other/list?player_id=20&player_id=21 PlayerOtherList", PlayerApi::PlayerOtherListAsync(ids)},
      {"POST /player/change/nickname?nickname=Ann Nocontent tells", PlayerApi::ChangeNickname("Ann")},
      {"POST /player/change/comment?comment=hi Nocontent", PlayerApi::ChangeComment("hi")},
      {"POST /player/change/avatar?gender=1&hair=2&face=3&skin_color=4&voice=5 Nocontent",
       PlayerApi::AvatarChange(1, 2, 3, 4, 5)},
      {"POST /player/change/crystal?crystal_id=3 Nocontent", PlayerApi::ChangeCrystalAsync(3)},
      {"POST /player/change/favorite?equipment_id_1=10&equipment_id_1_costume=11&equipment_id_1_stylish_head=12&"
       "equipment_id_1_stylish_body=13&equipment_id_2=20&equipment_id_2_costume=21&equipment_id_2_stylish_head=22&"
       "equipment_id_2_stylish_body=23 Nocontent",
       PlayerApi::ChangeFavoriteAsync(favorites)},
      {"POST /player/extend/inventory?count=5 Nocontent", PlayerApi::ExtendInventoryAsync(5)},
      {"POST /player/extend/character?count=5 Nocontent", PlayerApi::ExtendCharacterAsync(5)},
      {"POST /player/extend/accessory?count=5 Nocontent", PlayerApi::ExtendAccessoryAsync(5)},
  });
  // The header with the player id lives in the config, outside a single request. It must read 7
  // after the table has run, even though the server refused each of its calls.
  EXPECT_EQ(ProtoHttpConfig::Get()->headers.at("X-Kelpa-App-PlayerId"), "7");
}

TEST_F(EndpointTest, AppAndBonuses) {
  // UnsetAsync has no path of its own: it sends title_id=0 to the path that SetAsync uses, so 0
  // means no title there. Both season pass purchases reply with the same type as
  // SeasonPassTopAsync. SampleApi puts the player first: UpdateAsync(7, 1, "n") is
  // player_id=7&id=1&name=n.
  Check({
      {"GET /etc Etc", EtcApi::Etc()},
      {"POST /fcm/token/add?token=t Nocontent", FcmApi::Add("t")},
      {"POST /serialcode/add?code=c Nocontent", SerialCodeApi::Add("c")},
      {"POST /functional/tutorial/set?function_id=1&step=2 Nocontent", FunctionalTutorialApi::Set(1, 2)},
      {"POST /survey/check?id=1 SurveyCheckResponse", SurveyApi::CheckSurveyAnswerd(1)},
      {"GET /loginbonus/list UserLoginBonus", LoginBonusApi::GetListAsync()},
      {"POST /loginbonus/receive?login_bonus_group_id=1 LoginBonusReceiveList", LoginBonusApi::ReceiveAsync(1)},
      {"POST /vip/receive/daily/reward Nocontent", VipApi::ReceiveDailyRewardAsync()},
      {"POST /relief/point/send?target_player_id=7 Nocontent", ReliefApi::SendPoint(7)},
      {"POST /relief/point/reward ReliefPointRewardResponse", ReliefApi::ReceiveReward()},
      {"POST /season_pass/top?season_pass_id=1 SeasonPassTop", SeasonPassApi::SeasonPassTopAsync(1)},
      {"POST /season_pass/buy/premium?season_pass_id=1 SeasonPassTop", SeasonPassApi::BuyPremiumPassAsync(1)},
      {"POST /season_pass/buy/level?season_pass_id=1&count=2 SeasonPassTop", SeasonPassApi::BuyLevelAsync(1, 2)},
      {"POST /title/unlock?title_id=4 Nocontent", CharacterTitleApi::UnlockAsync(4)},
      {"POST /title/set?title_id=4 Nocontent", CharacterTitleApi::SetAsync(4)},
      {"POST /title/set?title_id=0 Nocontent", CharacterTitleApi::UnsetAsync()},
      {"GET /closing/repayment ServiceClose", Authorization::ClosingRepayment()},
      {"POST /sample/create?player_id=7&name=n Nocontent", SampleApi::AddAsync(7, "n")},
      {"POST /sample/update?player_id=7&id=1&name=n Nocontent", SampleApi::UpdateAsync(7, 1, "n")},
      {"POST /sample/delete?player_id=7&id=1 Nocontent", SampleApi::DeleteAsync(7, 1)},
  });
}

// Booleans are written in two ways: ad_flag, loop_flag and stop_flag are 1 or 0, while the runes
// to detach are True or False. Making the spelling uniform would change the requests.
TEST_F(EndpointTest, Equipment) {
  // Only three values are given, so the language fills the remaining slots with 0. The third
  // becomes rune3=77, and the empty slots are still sent, from rune1=0 to rune_ex=0.
  const uint64_t runes[EquipmentApi::RuneSlots] = {0, 0, 77};
  // The second and the seventh slot are set. The last one has a name instead of a number, so index
  // 1 becomes rune2=True and index 6 becomes rune_ex=True.
  const bool detaches[EquipmentApi::RuneSlots] = {false, true, false, false, false, false, true};
  // The text of items inside a longer row. It begins with "&" because other fields come first, and
  // ends with the space before the reply type, so rows append "Nocontent" directly.
  const std::string bag = "&item_id=5&item_quantity=3&item_id=6&item_quantity=1 ";
  // Arguments and fields differ in order: WeaponSkillEnhanceSynthesis(1, 2, 3) sends its last
  // argument, the slot, first, and Enhance sends both flags ahead of the item lists, the second of
  // which gets the prefix boost_. Evolution with one id and items goes to evolution/material, but
  // with two lists of ids to evolution/synthesis, where the field names are plural. Forge with
  // empty lists sends just the equipment id.
  Check({
      {"POST /equipment/protect/lock?equipment_id=1 Nocontent", EquipmentApi::Lock(1)},
      {"POST /equipment/protect/unlock?equipment_id=1 Nocontent", EquipmentApi::Unlock(1)},
      {"POST /equipment/sell?equipment_id=20&equipment_id=21 EquipmentSellReceive", EquipmentApi::Sell(ids)},
      {"GET /equipment/detail?target_player_id=7&equipment_id=1 EquipmentDetail", EquipmentApi::EquipmentDetail(7, 1)},
      {"POST /equipment/record?stage_id=1 EquipmentRecordList", EquipmentApi::GetAreaRecordsList(1)},
      {"POST /equipment/forge?equipment_id=10&material_id=20&material_id=21" + bag + "Nocontent",
       EquipmentApi::Forge(10, ids, items)},
      {"POST /equipment/forge?equipment_id=10 Nocontent", EquipmentApi::Forge(10, {}, {})},
      {"POST /equipment/forge/stylish?equipment_id=1&material_id=2 Nocontent", EquipmentApi::ForgeStylish(1, 2)},
      {"POST /equipment/bulkforge?equipment_id=20&equipment_id=21" + bag + "Nocontent",
       EquipmentApi::BatchLevelUp(ids, items)},
      {"POST /equipment/forge/evolution?equipment_id=1" + bag + "Nocontent", EquipmentApi::BatchRarityUp(1, items)},
      {"POST /equipment/evolution/material?equipment_id=1" + bag + "Nocontent", EquipmentApi::Evolution(1, items)},
      {"POST /equipment/evolution/synthesis?ad_flag=0&equipment_ids=20&equipment_ids=21&material_ids=20&"
       "material_ids=21 Nocontent",
       EquipmentApi::Evolution(ids, ids, false)},
      {"POST /equipment/liberation/material?equipment_id=1&seq_id=2 Nocontent",
       EquipmentApi::DeliveryForLREvolution(1, 2)},
      {"POST /equipment/liberation/finish?equipment_id=1 Nocontent", EquipmentApi::LREvolution(1)},
      {"POST /equipment/enhance?equipment_id=1&loop_flag=1&stop_flag=0&item_id=5&item_quantity=3&item_id=6&"
       "item_quantity=1&boost_item_id=5&boost_item_quantity=3&boost_item_id=6&boost_item_quantity=1 "
       "EquipmentEnhanceResponse",
       EquipmentApi::Enhance(1, items, items, true, false)},
      {"POST /equipment/inherit/enhancement?equipment_id=1&material_id=2 Nocontent",
       EquipmentApi::EnhanceInherit(1, 2)},
      {"POST /equipment/weapon_skill/enhance/synthesis?slot=3&equipment_id=1&material_id=2 Nocontent",
       EquipmentApi::WeaponSkillEnhanceSynthesis(1, 2, 3)},
      {"POST /equipment/weapon_skill/enhance/material?slot=3&equipment_id=1&item_id=2&loop_flag=0&stop_flag=1 "
       "EquipmentEnhanceResponse",
       EquipmentApi::WeaponSkillEnhanceMaterial(1, 2, 3, false, true)},
      {"POST /equipment/option_skill/redraw?equipment_id=1&ad_flag=1 Nocontent",
       EquipmentApi::EquipmentOptionSkillRedraw(1, true)},
      {"POST /job/weapon/select?reward_id=1&reward_seq_id=2 Nocontent", EquipmentApi::JobWeaponSelect(1, 2)},
      {"POST /equipment/rune/attach?equipment_id=1&rune1=0&rune2=0&rune3=77&rune4=0&rune5=0&rune6=0&rune_ex=0 "
       "Nocontent",
       EquipmentApi::RuneAttach(1, runes)},
      {"POST /equipment/rune/detach?equipment_id=1&rune1=False&rune2=True&rune3=False&rune4=False&rune5=False&"
       "rune6=False&rune_ex=True Nocontent",
       EquipmentApi::RuneDetach(1, detaches)},
      {"POST /equipment/rune/detach/all?equipment_id=1 Nocontent", EquipmentApi::RuneDetachAll(1)},
      {"POST /equipment/dyeing?equipment_id=1&color_id=2 Nocontent", EquipmentApi::EquipmentColorSet(1, 2)},
      {"POST /equipment/dyeing/reset?equipment_id=1 Nocontent", EquipmentApi::EquipmentColorReset(1)},
  });
}

// A 0 is a value like any other and is sent, as equipment_id=0 in the rune sale shows; it doesn't
// drop out of the form as an empty list does.
TEST_F(EndpointTest, ItemsAndRunes) {
  // Belongs to ids by position, 3 of item 20 and 1 of item 21, so the two lists have to be equally
  // long.
  const std::vector<uint64_t> quantities{3, 1};
  // The bulk sale sends all item ids and then all quantities, unlike the alternating pairs of
  // Forge. RuneApi::LevelUp(1, ids, true) sends the materials ahead of the rune itself, and its
  // last argument as protect=True, not as 1.
  Check({
      {"POST /item/use?item_id=1&quantity=2 Nocontent", ItemApi::UseAsync(1, 2)},
      {"POST /item/use/box/choice?item_id=1&quantity=2&choice_reward_id=3&choice_reward_seq_id=4 UseItemBoxReceiveList",
       ItemApi::UseChoiceBoxAsync(1, 2, 3, 4)},
      {"POST /item/use/box/random?item_id=1&quantity=2 UseItemBoxReceiveList", ItemApi::UseRandomBoxAsync(1, 2)},
      {"POST /item/use/joblevelskip?item_id=1 UseJobLevelSkipResponse", ItemApi::UseJobLevelSkippItem(1)},
      {"POST /item/sell?item_id=1&quantity=2 Nocontent", ItemApi::SellAsync(1, 2)},
      {"POST /item/exchange?exchange_id=1&quantity=2 Nocontent", ItemApi::ExchangeAsync(1, 2)},
      {"POST /rune/level/up?material_id=20&material_id=21&rune_id=1&protect=True Nocontent",
       RuneApi::LevelUp(1, ids, true)},
      {"POST /rune/level/down?rune_id=1 Nocontent", RuneApi::LevelDown(1)},
      {"POST /rune/rarity/up?rune_id=20&rune_id=21&material_id=20&material_id=21 Nocontent",
       RuneApi::RarityUp(ids, ids)},
      {"POST /rune/sell?rune_id=20&rune_id=21&equipment_id=0 Nocontent", RuneApi::Sell(ids, 0)},
      {"POST /rune/protect/lock?rune_id=1 Nocontent", RuneApi::ProtectLock(1)},
      {"POST /rune/protect/unlock?rune_id=1 Nocontent", RuneApi::ProtectUnLock(1)},
      {"POST /inventory/sell/bulk?equipment_id=20&equipment_id=21&rune_id=20&rune_id=21&item_id=20&item_id=21&"
       "item_quantity=3&item_quantity=1 Nocontent",
       InventoryApi::SellBulk(ids, ids, ids, quantities)},
  });
}

TEST_F(EndpointTest, Jobs) {
  const std::vector<uint32_t> pages{3, 5};
  // The labels of a deck and of a group take the same fields and differ in the path alone. A
  // quantity of -2 has to arrive with its sign, so the parameter must stay signed. Class and path
  // don't always match: ChangeJob posts below /player, and AwakeningApi below /equipment.
  Check({
      {"POST /job/add?job_id=1 Nocontent", JobApi::AddJob(1)},
      {"POST /player/change/job?job_id=1 Nocontent", JobApi::ChangeJob(1)},
      {"POST /job/skill/learn?job_id=1&job_skill_id=2 Nocontent", JobApi::LearnSkill(1, 2)},
      {"POST /job/skill/enhance?job_id=1&job_skill_id=2 Nocontent", JobApi::EnhanceSkill(1, 2)},
      {"POST /job/skill/reset?job_id=1 Nocontent", JobApi::ResetSkill(1)},
      {"POST /job/deck/del?job_id=1&idx=2 Nocontent", DeckApi::JobDeckDel(1, 2)},
      {"POST /job/deck/change?job_id=1&idx=2 Nocontent", DeckApi::JobDeckChange(1, 2)},
      {"POST /job/deck/label/change?job_id=1&idx=2&label=a Nocontent", DeckApi::JobDeckLabelChange(1, 2, "a")},
      {"POST /job/group/label/change?job_id=1&idx=2&label=a Nocontent", DeckApi::JobDeckGroupLabelChange(1, 2, "a")},
      {"POST /job/deck/equipment/remove/all?equipment_id=1 Nocontent", DeckApi::JobDeckEquipmentRemoveAll(1)},
      {"POST /equipment/awakening?equipment_id=1 Nocontent", AwakeningApi::CharacterAwakening(1)},
      {"POST /equipment/awakeningreset?equipment_id=1 EquipmentAwakeningResetResult",
       AwakeningApi::CharacterAwakeningResetLevel(1)},
      {"POST /elixir/manufacture?elixir_id=1&quantity=-2 Nocontent", ElixirApi::ManufactureAsync(1, -2)},
      {"POST /anima/put?anima_page_id=3&anima_page_id=5 Nocontent", AnimaApi::Put(pages)},
      {"POST /anima/reward?anima_area_id=12&target=100 Nocontent", AnimaApi::ReceiveAreaReward(12, 100)},
      {"POST /achievement_equipment/receive?id=1&seq=2 Nocontent", AchievementEquipmentApi::Receive(1, 2)},
      {"POST /achievement_equipment/receive_stamp?id=1 Nocontent", AchievementEquipmentApi::ReceiveStamp(1)},
      {"POST /achievement_equipment/updateall Nocontent", AchievementEquipmentApi::Updateall()},
  });
}

// Creating a room, requesting a match, random matching and cancelling pass a refusal on to the
// caller as well as showing the dialog, while EntryAsync leaves it at the dialog.
TEST_F(EndpointTest, WarsBetweenGuilds) {
  const GvGTrainingApi::Limits limits{2, 3, 4};
  // Limits of 2, 3 and 4 become power, member_limit and match_time, behind the gvg_id. Two kinds
  // of entry share this start.
  const std::string limited = "?gvg_id=1&power=2&member_limit=3&match_time=4";
  // Four functions post to /gvg/practice/entry and differ only in their fields. EntryAsync sends
  // limits, password and match_guild_id; creating a room sends a description in place of
  // match_guild_id; a match request has no limits; a random match sends nothing but gvg_id=1. A
  // field that a kind doesn't use must therefore be absent, not empty.
  Check({
      {"GET /gvg/history/list?battle_field_id=1 GvgHistoryList", GvGApi::HistoryListAsync(1)},
      {"GET /gvg/field/status?battle_field_id=1 GvgBattleFieldStatus", GvGApi::FieldStatusAsync(1)},
      {"POST /gvg/field/leader/resign Nocontent", GvGApi::FieldLeaderResignAsync()},
      {"GET /gvg/leader/reward/enable GvgLeaderRewardEnable", GvGApi::LeaderRewardEnableAsync()},
      {"POST /gvg/continue?count=1 Nocontent", GvGApi::ContinueAsync(1)},
      {"GET /gvg/map/data?map_id=1 GvgBattleMapData", GvGApi::MapDataAsync(1)},
      {"POST /gvg/bid?battle_field_id=1&value=2 GvgBid", GvGApi::BidAsync(1, 2)},
      {"GET /gvg/bid/top?battle_field_id=1 GvgBidTop", GvGApi::BidTopAsync(1)},
      {"GET /gvg/bid/top/field/list?gvg_id=1 GvgBidTopFieldList", GvGApi::BidTopFieldListAsync(1)},
      {"GET /gvg/bid/pre?battle_field_id=1 GvgPreBidResult", GvGApi::BidPreAsync(1)},
      {"GET /gvg/practice/history/list?guild_id=1 GvgHistoryList", GvGTrainingApi::HistoryListAsync(1)},
      {"GET /gvg/practice/top?gvg_id=1 GvgPracticeInfo", GvGTrainingApi::TopAsync(1)},
      {"POST /gvg/practice/entry" + limited + "&password=p&match_guild_id=9 GvgPracticeInfo",
       GvGTrainingApi::EntryAsync(1, limits, "p", 9)},
      {"POST /gvg/practice/entry" + limited + "&description=r&password=p GvgPracticeInfo tells",
       GvGTrainingApi::EntryCreateRoomAsync(1, limits, "r", "p")},
      {"POST /gvg/practice/entry?gvg_id=1&password=p&match_guild_id=9 GvgPracticeInfo tells",
       GvGTrainingApi::EntryMatchRequestAsync(1, "p", 9)},
      {"POST /gvg/practice/entry?gvg_id=1 GvgPracticeInfo tells", GvGTrainingApi::EntryRandomMatchAsync(1)},
      {"GET /gvg/practice/cancel?gvg_id=1 GvgPracticeInfo tells", GvGTrainingApi::CancelAsync(1)},
  });
}

// Enums are seen here as numbers, so the rows also pin their values: Dodo is 1, MoonSand 2, Market
// 4 and SubLeader 2. Renumbering one changes the request although the code still compiles.
TEST_F(EndpointTest, Guilds) {
  // The two permissions share a name but not a number: Everyone is sent as dungeon_type=2 for the
  // first and as dungeon_reset_type=3 for the second. Free becomes join_type=2, and the final 4
  // and 5 are the play style and the recruitment target.
  const GuildApi::Setting setting{GuildJoinType::Free,
                                  true,
                                  DungeonGuildDungeonPermission::Everyone,
                                  DungeonGuildDungeonResetPermission::Everyone,
                                  4,
                                  5};
  // A list of one, since GuildYellApi::SendAsync chooses its path by the length: 20 alone goes to
  // /guild/yell/send, while 20 and 21 go to /guild/yell/send/all.
  const std::vector<uint64_t> one{20};
  // What is left out differs from call to call. TopAsync({}, 0) drops the empty list but sends
  // field_player_count=0. The facility list sends allow_no_member=1 for true and nothing for
  // false, while the search does send only_free=0. A join request without a comment still sends an
  // empty comment field. DetailAsync without an id goes to /guild/detail, with 9 to
  // /guild/detail/other. The donation reset adds a store that isn't among its arguments.
  Check({
      {"GET /guild/player/info GuildPlayerInfo", GuildApi::PlayerInfoAsync()},
      {"POST /guild/top?required_player_id=20&required_player_id=21&field_player_count=3 GuildDetail",
       GuildApi::TopAsync(ids, 3)},
      {"POST /guild/top?field_player_count=0 GuildDetail", GuildApi::TopAsync({}, 0)},
      {"POST /guild/detail GuildDetail", GuildApi::DetailAsync()},
      {"POST /guild/top/other?id=9&required_player_id=20&required_player_id=21&field_player_count=3 GuildDetail",
       GuildApi::TopOtherAsync(9, ids, 3)},
      {"POST /guild/detail/other?id=9 GuildDetail", GuildApi::DetailAsync(9)},
      {"GET /guild/history/list?category=4 GuildHistoryList",
       GuildApi::HistoryListAsync(GuildApi::HistoryCategory::Reward)},
      {"GET /guild/recommend/list?only_free=1 GuildRecommendList", GuildApi::RecommendListAsync(true)},
      {"POST /guild/search/list?word=w&only_free=0&play_style=1&recruitment_target=2 GuildSearchList",
       GuildApi::SearchListAsync("w", false, 1, 2)},
      {"POST /guild/create?name=n&symbol=1&symbol_frame=2&symbol_frame_color=3 Nocontent",
       GuildApi::CreateAsync("n", 1, 2, 3)},
      {"POST /guild/breakup Nocontent", GuildApi::BreakupAsync()},
      {"POST /guild/change/name?name=n Nocontent", GuildApi::ChangeNameAsync("n")},
      {"POST /guild/update/symbol?symbol=1&symbol_frame=2&symbol_frame_color=3 Nocontent",
       GuildApi::UpdateSymbolAsync(1, 2, 3)},
      {"POST /guild/update/description?description=d Nocontent", GuildApi::UpdateDescriptionAsync("d")},
      {"POST /guild/update/message?message=m Nocontent", GuildApi::UpdateMessageAsync("m")},
      {"POST /guild/update/boardtitle?seq=1&text=t Nocontent", GuildApi::UpdateBoardTitle(1, "t")},
      {"POST /guild/update/boardmessage?seq=1&text=t Nocontent", GuildApi::UpdateBoardMessage(1, "t")},
      {"POST /guild/update/boardshow?seq=1&board_type=2 Nocontent",
       GuildApi::UpdateBoardShow(1, proto::GuildBoardType::GveTop)},
      {"POST /guild/update/setting?join_type=2&is_recommend=1&dungeon_type=2&dungeon_reset_type=3&play_style=4&"
       "recruitment_target=5 Nocontent",
       GuildApi::UpdateSetting(setting)},
      {"POST /guild/donate?type=1&count=5 Nocontent", GuildApi::DonateAsync(GuildDonateType::Dodo, 5)},
      {"POST /guild/donate/all Nocontent", GuildApi::DonateAllAsync()},
      {"POST /guild/donation/reset?type=2&store=GooglePlay Nocontent",
       GuildApi::ResetDonationAsync(GuildDonateType::MoonSand)},
      {"POST /guild/chat/send Nocontent", GuildApi::ChatSendCount()},
      {"POST /guild/join/request?id=9&comment= GuildRequestJoinResult", GuildJoinApi::RequestAsync(9)},
      {"POST /guild/join/remove?id=9 Nocontent", GuildJoinApi::RemoveAsync(9)},
      {"GET /guild/player/join/request/list PlayerGuildJoinRequestList", GuildJoinApi::PlayerRequestListAsync()},
      {"GET /guild/join/request/list GuildJoinRequestList", GuildJoinApi::RequestListAsync()},
      {"POST /guild/join/approve?target_player_id=7 Nocontent", GuildJoinApi::ApproveAsync(7)},
      {"POST /guild/join/reject?target_player_id=7 Nocontent", GuildJoinApi::RejectAsync(7)},
      {"GET /guild/invite/request/list GuildInviteRequestList", GuildInviteApi::RequestListAsync()},
      {"POST /guild/invite/request?target_player_id=7 Nocontent", GuildInviteApi::RequestAsync(7)},
      {"POST /guild/invite/remove?target_player_id=7 Nocontent", GuildInviteApi::RemoveAsync(7)},
      {"GET /guild/player/invite/request/list PlayerGuildInviteRequestList", GuildInviteApi::PlayerRequestListAsync()},
      {"POST /guild/invite/approve?id=9 GuildApproveInviteResult", GuildInviteApi::ApproveAsync(9)},
      {"POST /guild/invite/reject?id=9 Nocontent", GuildInviteApi::RejectAsync(9)},
      {"GET /guild/member/list/9 GuildMemberList", GuildMemberApi::ListAsync(9)},
      {"POST /guild/member/role/set?target_player_id=7&role=2 Nocontent",
       GuildMemberApi::RoleSetAsync(7, GuildMemberType::SubLeader)},
      {"POST /guild/member/leave Nocontent", GuildMemberApi::LeaveAsync()},
      {"POST /guild/member/exclude?target_player_id=7 Nocontent", GuildMemberApi::ExcludeAsync(7)},
      {"GET /guild/penalty GuildPenalty", GuildMemberApi::PenaltyAsync()},
      {"GET /guild/facility/list?allow_no_member=1 GuildFacilityList", GuildFacilityApi::ListAsync(true)},
      {"GET /guild/facility/list GuildFacilityList", GuildFacilityApi::ListAsync(false)},
      {"POST /guild/facility/training/complete GuildFacilityTrainingCompleteResponse",
       GuildFacilityApi::TrainingCompleteAsync()},
      {"POST /guild/facility/level/up/start?master_id=4 Nocontent",
       GuildFacilityApi::LevelUpStartAsync(proto::GuildFacilityType::Market)},
      {"POST /guild/facility/level/up/rush?master_id=4&item_count=2 GuildRushFacilityLevelUpResult",
       GuildFacilityApi::LevelUpRushAsync(proto::GuildFacilityType::Market, 2)},
      {"POST /guild/yell/send?target_player_id=20 GuildYellResult", GuildYellApi::SendAsync(one)},
      {"POST /guild/yell/send/all?target_player_id=20&target_player_id=21 GuildYellResult",
       GuildYellApi::SendAsync(ids)},
      {"POST /guild/yell/receive?target_player_id=20 GuildYellResult", GuildYellApi::ReceiveAsync(one)},
      {"GET /guild/warehouse/list GuildWarehouseList", GuildWarehouseApi::ListAsync()},
      {"GET /guild/warehouse/history/list?type=1 GuildWarehouseHistoryList",
       GuildWarehouseApi::HistoryListAsync(GuildWarehouseApi::HistoryType::Acquisition)},
      {"POST /guild/warehouse/present?target_player_ids=20&target_player_ids=21&item_id=1&quantity=2 Nocontent",
       GuildWarehouseApi::WarehousePresentAsync(ids, 1, 2)},
      {"GET /guild/login/summary GuildLoginSummary", GuildLoginApi::SummaryAsync()},
      {"POST /guild/login Nocontent", GuildLoginApi::LoginAsync()},
      {"POST /guild/login/reward/get GuildLoginRewardResult", GuildLoginApi::RewardGetAsync()},
      {"POST /guild/login/daily GuildLoginDailyRewardResult", GuildLoginApi::LoginDailyAsync()},
      {"GET /guild/login/member/list GuildLoginMemberList", GuildLoginApi::MemberListAsync()},
  });
}

// Completing event missions is quiet and tells the caller, unlike completing daily ones, although
// both send the same list. Of the shared guild missions, accepting, cancelling and finishing by
// item tell the caller, but completing doesn't.
TEST_F(EndpointTest, GuildContentsAndMissions) {
  const std::vector<uint32_t> chosen{3, 5};
  // Reset is overloaded: a single id goes to reset and this list to reset/multiple, under the name
  // guild_dungeon_id_list. Lists of missions are sent as mission_ids, single ones as mission_id.
  // Booleans vary here too: help_flag is 1, but is_skip is True.
  Check({
      {"POST /guild/dungeon/top GuildDungeonTop", DungeonGuildApi::ListAsync()},
      {"POST /guild/dungeon/open?guild_dungeon_id=3 GuildDungeonTop", DungeonGuildApi::Open(3)},
      {"POST /guild/dungeon/reset?guild_dungeon_id=3 GuildDungeonTop", DungeonGuildApi::Reset(3)},
      {"POST /guild/dungeon/reset/multiple?guild_dungeon_id_list=3&guild_dungeon_id_list=5 GuildDungeonTop",
       DungeonGuildApi::Reset(chosen)},
      {"POST /guild/dungeon/entry?stage_id=1&raid_id=2&help_flag=1 GuildDungeonTop quiet tells",
       DungeonGuildApi::Entry(1, 2, true)},
      {"POST /guild/dungeon/retire?guild_dungeon_id=3 GuildDungeonTop", DungeonGuildApi::Retier(3)},
      {"POST /gve/top GveTopResponse quiet", GvEApi::TopAsync()},
      {"POST /gve/history GveHistory", GvEApi::HistoryAsync()},
      {"POST /gve/showresult Nocontent", GvEApi::ShowResultAsync()},

      {"POST /mission/daily/complete?mission_ids=3&mission_ids=5 MissionResult",
       MissionApi::DailyMissionComplete(chosen)},
      {"POST /mission/daily/reward?mission_reward_id=1 MissionResult", MissionApi::DailyMissionReward(1)},
      {"POST /mission/event/complete?mission_ids=3&mission_ids=5 Nocontent quiet tells",
       MissionApi::EventMissionComplete(chosen)},
      {"POST /mission/event/reward?mission_reward_id=1 Nocontent", MissionApi::EventMissionRewardReceive(1)},
      {"POST /mission/important/complete?mission_id=1 MissionResult", MissionApi::ImportantMissionComplete(1)},
      {"POST /mission/important/reward?mission_group_id=1 Nocontent", MissionApi::ImportantMissionReward(1)},
      {"POST /mission/advertising/complete?advertising_id=1 MissionResult", MissionApi::AdvertisingMissionComplete(1)},
      {"GET /mission/guild/personal/list GuildPersonalMissionResult", MissionApi::GuildPersonalMissionList()},
      {"POST /mission/guild/personal/accept?mission_id=1 GuildPersonalMissionResult tells",
       MissionApi::GuildPersonalMissionAccept(1)},
      {"POST /mission/guild/personal/complete?mission_id=1&is_skip=True GuildPersonalMissionResult",
       MissionApi::GuildPersonalMissionComplete(1, true)},
      {"POST /mission/guild/personal/cancel?mission_id=1 GuildPersonalMissionResult",
       MissionApi::GuildPersonalMissionCancel(1)},
      {"GET /mission/guild/shared/list GuildSharedMissionResult", MissionApi::GuildSharedMissionList()},
      {"POST /mission/guild/shared/accept?mission_id=1 GuildSharedMissionResult tells",
       MissionApi::GuildSharedMissionAccept(1)},
      {"POST /mission/guild/shared/complete?mission_id=1 GuildSharedMissionResult",
       MissionApi::GuildSharedMissionComplete(1)},
      {"POST /mission/guild/shared/cancel?mission_id=1 GuildSharedMissionResult tells",
       MissionApi::GuildSharedMissionCancel(1)},
      {"POST /mission/guild/shared/finishbyitem?mission_id=1 GuildSharedMissionResult tells",
       MissionApi::GuildSharedMissionFinisyByItem(1)},
      {"GET /mission/guild/weekly/list GuildWeeklyMissionResult", MissionApi::GuildWeeklyMissionList()},
      {"POST /mission/guild/weekly/complete?mission_ids=3&mission_ids=5 GuildWeeklyMissionResult",
       MissionApi::GuildWeeklyMissionComplete(chosen)},
      {"POST /achievement/reward?achievement_id=1 Nocontent", AchievementApi::ReceiveReward(1)},
      {"POST /achievement/daily Nocontent", AchievementApi::GainDailyBonus()},
  });
}

TEST_F(EndpointTest, LobbyMercenariesAndRooms) {
  // The repeated 7 must arrive twice and in this order; removing duplicates would lose a piece of
  // furniture.
  const std::vector<uint32_t> furniture{7, 7, 9};
  // AvailableRaidId takes the stage as text, not as a number. FriendAndGuild goes out as limit=3.
  // An exchange numbers its two areas, roriz_item_area_id_1=2 and roriz_item_area_id_2=3, where
  // lists such as item_ids repeat one name.
  Check({
      {"GET /battle/raid/available?stage_id=12 RaidAvailableResponse", LobbyApi::AvailableRaidId("12")},
      {"POST /battle/top?player_id=7 BattleTopResponse quiet", LobbyApi::BattleTopAsync(7)},
      {"POST /mercenary/register?limit=3 Nocontent", MercenaryApi::Register(MercenaryLimit::FriendAndGuild)},
      {"POST /mercenary/cancel Nocontent", MercenaryApi::Cancel()},
      {"POST /mercenary/reward Nocontent", MercenaryApi::Reward()},
      {"GET /mercenary/list MercenaryList", MercenaryApi::List()},
      {"GET /mercenary/history MercenaryHistory", MercenaryApi::History()},
      {"POST /mercenary/hire?mercenary_id=1&time=2 Nocontent", MercenaryApi::Hire(1, 2)},
      {"POST /mercenary/fire?mercenary_id=1 Nocontent", MercenaryApi::Fire(1)},

      {"POST /roriz/furniture/set?room_number=2&item_ids=7&item_ids=7&item_ids=9 Nocontent",
       RorizApi::FurnitureSetAsync(2, furniture)},
      {"POST /roriz/apitem/set?room_number=1&item_id=2 Nocontent", RorizApi::ApItemSetAsync(1, 2)},
      {"POST /roriz/item/set?room_number=1&roriz_item_area_id=2&item_id=3 Nocontent", RorizApi::ItemSetAsync(1, 2, 3)},
      {"POST /roriz/item/exchange?room_number=1&roriz_item_area_id_1=2&roriz_item_area_id_2=3 Nocontent",
       RorizApi::ItemExchangeAsync(1, 2, 3)},
      {"POST /roriz/item/receive?roriz_item_area_id=1&lineup_id=2 RorizVisitorRewardReceive",
       RorizApi::ItemReceiveAsync(1, 2)},
      {"POST /roriz/reward/visitor_point?equipment_id=1&receive_seq=2 Nocontent",
       RorizApi::RewardVisitorPointAsync(1, 2)},
      {"POST /roriz/reward/visitor_count?receive_type=1&receive_seq=2 Nocontent",
       RorizApi::RewardVisitorCountAsync(1, 2)},
      {"GET /roriz/list/good RorizGoodHistoryList", RorizApi::ListGoodAsync()},
      {"POST /roriz/player/recommend?preset_id=1 RorizInfo", RorizApi::PlayerRecommendAsync(1)},
      {"POST /roriz/player/info?player_id=7 RorizInfo", RorizApi::PlayerInfoAsync(7)},
      {"POST /roriz/player/good?player_id=7 Nocontent", RorizApi::PlayerGoodAsync(7)},
  });
}

TEST_F(EndpointTest, FriendsAndChat) {
  // Both ids as the whole form of a row, from the "?" to the space before the reply type.
  const std::string targets = "?target_player_id=20&target_player_id=21 ";
  // Sent as type=1&type=2 at the end of the query, behind oldest_id, although the call takes the
  // types before it.
  const std::vector<int32_t> types{1, 2};
  // The variants for one and for all are separate functions with the same fields, so the caller
  // chooses the path, whereas GuildYellApi chooses it by the length of the list. Inviting to a
  // chat group names the players target_uids, but kicking them target_uid. Blocking an empty list
  // still sends a request, without fields.
  Check({
      {"GET /friend/list?is_blocking=1 FriendList", FriendApi::ListAsync(true)},
      {"POST /friend/insulate" + targets + "Nocontent", FriendApi::InsulateAsync(ids)},
      {"POST /friend/arrange/insulate" + targets + "FriendArrangeInsulateResponse",
       FriendApi::ArrangeInsulateAsync(ids)},
      {"GET /friend/request/list FriendRequestList", FriendApi::RequestListAsync()},
      {"POST /friend/request/send" + targets + "FriendRequestResult", FriendApi::RequestSendAsync(ids)},
      {"POST /friend/request/send/all" + targets + "FriendRequestResult", FriendApi::RequestSendAllAsync(ids)},
      {"POST /friend/request/remove" + targets + "FriendRequestResult", FriendApi::RequestRemoveAsync(ids)},
      {"POST /friend/request/remove/all" + targets + "FriendRequestResult", FriendApi::RequestRemoveAllAsync(ids)},
      {"GET /friend/approval/list FriendApprovalList", FriendApi::ApprovalListAsync()},
      {"POST /friend/request/approve" + targets + "FriendRequestResult", FriendApi::RequestApproveAsync(ids)},
      {"POST /friend/request/approve/all" + targets + "FriendRequestResult", FriendApi::RequestApproveAllAsync(ids)},
      {"POST /friend/request/reject" + targets + "FriendRequestResult", FriendApi::RequestRejectAsync(ids)},
      {"POST /friend/request/reject/all" + targets + "FriendRequestResult", FriendApi::RequestRejectAllAsync(ids)},
      {"POST /yell/send" + targets + "YellResult", YellApi::SendAsync(ids)},
      {"POST /yell/send/all" + targets + "YellResult", YellApi::SendAllAsync(ids)},
      {"POST /yell/receive" + targets + "YellResult", YellApi::ReceiveAsync(ids)},
      {"GET /block/list BlockList", BlockApi::ListAsync()},
      {"POST /block/set Nocontent", BlockApi::SetAsync(none)},
      {"POST /block/remove" + targets + "Nocontent", BlockApi::RemoveAsync(ids)},
      {"GET /direct_message/list DirectMessageListResponse", DirectMessageApi::GetDirectMessage()},
      {"POST /direct_message/read?direct_message_id=1 Nocontent", DirectMessageApi::ReadDirectMessage(1)},

      {"GET /chat/messages?channel=guild_9&oldest_id=3&type=1&type=2 ChatMessageListResponse tells",
       ChatApi::GetMessagesAsync("guild_9", types, 3)},
      {"GET /chat/friends ChatFriendListResponse", ChatApi::GetFriendsAsync()},
      {"POST /chat/friend/delete?target_uid=7 ChatFriendListResponse", ChatApi::DeleteFriendMessageAsync(7)},
      {"GET /chat/directs ChatFriendListResponse", ChatApi::GetDirectsAsync()},
      {"POST /chat/direct/delete?target_uid=7 ChatFriendListResponse", ChatApi::DeleteDirectMessageAsync(7)},
      {"GET /chat/groups ChatGroupWithInviteResponse", ChatApi::GetGroupsAsync()},
      {"GET /chat/group/members?chat_group_id=1 PlayerOtherList", ChatApi::GetGroupMembersAsync(1)},
      {"GET /chat/group/invite/friends?chat_group_id=1 PlayerOtherList", ChatApi::GetGroupInvitableFriendsAsync(1)},
      {"POST /chat/group/create?name=n ChatGroupCreateResultResponse", ChatApi::CreateGroupAsync("n")},
      {"POST /chat/group/disband?chat_group_id=1 Nocontent", ChatApi::DisBandGroupAsync(1)},
      {"POST /chat/group/invite?chat_group_id=1&target_uids=20&target_uids=21 Nocontent",
       ChatApi::InviteGroupAsync(1, ids)},
      {"POST /chat/group/kick?chat_group_id=1&target_uid=20&target_uid=21 Nocontent", ChatApi::KickGroupAsync(1, ids)},
      {"POST /chat/group/join?chat_group_id=1 PlayerOtherList", ChatApi::JoinGroupAsync(1)},
      {"POST /chat/group/reject?chat_group_id=1 Nocontent", ChatApi::RejectGroupAsync(1)},
      {"POST /chat/group/leave?chat_group_id=1 Nocontent", ChatApi::LeaveGroupAsync(1)},
  });
}

TEST_F(EndpointTest, ShopPresentsAndEvents) {
  // BuyAsync(1, 2, 0, false) takes the quantity before the receiving player, but the form sends
  // to_player_id=0 before quantity=2, and the 0 isn't left out. The enum values are pinned here as
  // well: the Guild scene is 2 and DailyFreeSingle is 5. The two ways to receive presents send the
  // same ids and differ only in the path.
  Check({
      {"POST /shop/top?reason_type=2 ShopTopResponse", ShopApi::ShopTopAsync(ShopScene::Guild)},
      {"POST /shop/info UserShopItemList", ShopApi::ShopInfoAsync()},
      {"POST /shop/buy?shop_item_id=1&to_player_id=0&quantity=2&ad_flag=0 ShopItemReceiveList tells",
       ShopApi::BuyAsync(1, 2, 0, false)},
      {"POST /shop/special/receive?shop_item_id=1&special_seq_id=2 ShopSpecialItemReceiveList",
       ShopApi::ReceivePackAsync(1, 2)},
      {"POST /shop/special/receive/daily?shop_item_id=1 ShopSpecialItemReceiveList", ShopApi::ReceiveDailyPackAsync(1)},
      {"POST /shop/buff/info GuildShopItemList", ShopApi::BuffInfoAsync()},
      {"POST /shop/buff/up?shop_item_id=1&buff_lv=2 Nocontent", ShopApi::BuffUpAsync(1, 2)},
      {"POST /present/list PresentBoxList", PresentApi::ListAsync()},
      {"POST /present/receive?present_box_ids=20&present_box_ids=21 PresentBoxReceiveList",
       PresentApi::ReceiveAsync(ids)},
      {"POST /present/receive/account?present_box_ids=20&present_box_ids=21 PresentBoxReceiveList",
       PresentApi::ReceiveAccountAsync(ids)},
      {"POST /gacha/purchase?id=1&mode=5&count=2 GachaResult",
       GachaApi::Purchase(1, GachaDrawMode::DailyFreeSingle, 2)},
      {"POST /gacha/exchange?id=1&pool_id=2&pool_group_id=3&pool_seq=4 Nocontent", GachaApi::Exchange(1, 2, 3, 4)},
      {"POST /event/sugoroku/play?sugoroku_id=1&play_count=2 SugorokuPlay", EventApi::SugorokuPlayAsync(1, 2)},
      {"POST /event/roulette/play?roulette_id=1&play_count=2 RoulettePlay", EventApi::RoulettePlayAsync(1, 2)},
  });
}

// Both field requests are quiet, and only the entry to a holy beast tells the caller.
TEST_F(EndpointTest, BattlesAndRankings) {
  // The end of both field requests. The calls below set presentBoxRefresh and isRoriz; the two
  // flags they don't name appear as False, so all four are sent whatever their value.
  const std::string flags =
      "order_mission_refresh=False&present_box_refresh=True&skip_raid_history=False&is_roriz=True";
  // Without requiredPlayerIds the list is left out, but player_count=0 is sent.
  // GetRanking(ArenaRankingType::Friend, 50, 2, 3) takes the season last and sends it second, so
  // 50, 2 and 3 are limit, page and season_id. RiskSoloRankingAsync shares the path of ListAsync
  // and adds area_id=3 at the end, though the area is its second argument.
  // TeamFormationRegistration belongs to RankingApi but posts below /arena.
  Check({
      {"POST /battle/clear?room_id=r&debug_flag=0 BattleClear", BattleApi::Clear("r", false)},
      {"POST /battle/quit?room_id=r Nocontent", BattleApi::Quit("r")},
      {"POST /battle/scenario/clear?stage_id=1 Nocontent", BattleApi::ScenarioClear(1)},
      {"GET /battle/raid/history RaidHistoryResponse", BattleApi::RaidHistory()},
      {"POST /battle/background/quit Nocontent", BattleApi::BackgroundQuit()},
      {"GET /battle/background/abort Empty", BattleApi::BackgroundAbort()},
      {"POST /field/top?player_count=0&" + flags + " FieldTopResponse quiet",
       FieldApi::RequestFiledPlayerDetailsAsync({.presentBoxRefresh = true, .isRoriz = true})},
      {"POST /field/top?required_player_id=20&required_player_id=21&player_count=1&" + flags +
           " FieldTopResponse quiet",
       FieldApi::RequestFiledPlayerDetailsAsync(
           {.requiredPlayerIds = ids, .playerCount = 1, .presentBoxRefresh = true, .isRoriz = true})},
      {"POST /battle/purchasechallenge?stage_id=1&ad_flag=1 Nocontent", DungeonApi::ChargeChallengeRights(1, true)},
      {"POST /battle/hero/charge?area_id=1 Nocontent", DungeonApi::ChargeRewardAcquireRights(1)},
      {"POST /battle/skip?stage_id=1 BattleSkipResponse", DungeonApi::Skip(1)},
      {"POST /battle/purchaseskip?stage_id=1 BattlePurchaseSkipResponse", DungeonApi::ChargeAndSkipChallengeRights(1)},
      {"GET /holybeast/top HolyBeastInfo", DungeonHolyBeastApi::Top()},
      {"POST /holybeast/summon?stage_id=1 HolyBeastInfo", DungeonHolyBeastApi::Summon(1)},
      {"POST /holybeast/entry?stage_id=1&raid_id=2 HolyBeastInfo tells", DungeonHolyBeastApi::Entry(1, 2)},
      {"POST /risk_dungeon/get/risk?area_id=1&player_ids=20&player_ids=21 RiskDungeonGetRiskResponse",
       DungeonRiskApi::GetRisk(1, ids)},
      {"GET /tower/top TowerTopResult", DungeonTowerApi::Top()},
      {"POST /tower/ex/top?contents_id=1 TowerTopResult", DungeonTowerApi::ExtraTop(1)},
      {"POST /battle/tower/sweep TowerSweepResponse", DungeonTowerApi::Sweep()},
      {"POST /abyss/fever/charge?ad_flag=0 Nocontent", DungeonAbyssApi::ExtensionFever(false)},

      {"GET /arena/opponent ArenaOpponentResponse", ArenaApi::GetOpponentList()},
      {"GET /arena/history ArenaHistoryResponse", ArenaApi::GetBattleHistory()},
      {"GET /arena/ranking?type=2&season_id=3&limit=50&page=2 ArenaRankingResponse",
       ArenaApi::GetRanking(ArenaRankingType::Friend, 50, 2, 3)},
      {"GET /arena/season ArenaSeasonResponse", ArenaApi::GetSeason()},
      {"GET /arena/dummy/7 PlayerDetail", ArenaApi::GetDummy(7)},
      {"POST /arena/reward/daily/receive Nocontent", ArenaApi::ReceiveDailyReward()},
      {"POST /arena/jobdeck/set?job_deck_id=1 Nocontent", RankingApi::TeamFormationRegistration(1)},
      {"GET /ranking/list?type=1&limit=100&page=2 RankingList", RankingApi::ListAsync(1, 100, 2)},
      {"GET /ranking/list?type=1&limit=100&page=2&area_id=3 RankingList",
       RankingApi::RiskSoloRankingAsync(1, 3, 100, 2)},
      {"GET /contents_ranking/list?contents_ranking_id=1&limit=100&page=2 RankingList",
       ContentsRankingApi::ListAsync(1, 100, 2)},
  });
}

}  // namespace
}  // namespace net
