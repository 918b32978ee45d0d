#include "features/guild/hall/symbol/guild_symbol_edit_view.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/graphics/texture.h"
#include "engine/scene/scene_object.h"
#include "engine/text/blank.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_joining.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/lists/scroll_view.h"

namespace guild {
namespace {

using app::AppDateTime;
using app::Term;
using engine::Task;
using net::ApiErrorCode;

constexpr char kMoment[] = "yyyy/MM/dd HH:mm:ss";

template <class Rows>
std::vector<uint32_t> IdsOf(const Rows& rows) {
  std::vector<uint32_t> ids;
  for (const auto* const row : rows) ids.push_back(row->id());
  return ids;
}

// Empty if no picture could be loaded.
template <class Rows>
std::vector<uint32_t> IdsWithPicture(const Rows& rows) {
  const auto& loaded = assets::AsyncLoadingManager::Instance();
  std::vector<uint32_t> ids;
  for (const auto* const row : rows)
    if (loaded.GetData<engine::Texture>(common::kGuildSymbolBundle, std::to_string(row->resource())))
      ids.push_back(row->id());
  return ids;
}

assets::GuildSymbolData SymbolOf(const pmisc::Guild& guild) {
  return {guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()};
}

}  // namespace

GuildSymbolEditView::GuildSymbolEditView()
    : formedPrice(master::MasterUtil::GetConstantValue<uint32_t>("guild_require_dodo_create", 100)),
      changePrice(master::MasterUtil::GetConstantValue<uint32_t>("guild_require_star_update_symbol", 1)) {}
GuildSymbolEditView::~GuildSymbolEditView() = default;

Task<> GuildSymbolEditView::Initialize(GuildSymbolEditMode mode) {
  isNew = mode == GuildSymbolEditMode::Formed;
  nameRoot->SetActive(isNew);
  buttonFormed->Object().SetActive(isNew);
  buttonChange->Object().SetActive(!isNew);
  inputFieldGuildName->SetCharacterLimit(kNameMaxLength);
  inputFieldGuildName->SetSubmitButton(*buttonFormed);
  if (!isNew) current = SymbolOf((co_await LoadOwnGuild())->guild());

  const auto colors = common::GuildSymbolBGColorSettings::Colors();
  SetUpChoice(&Symbol::symbolId, IdsOf(master::GuildSymbolMaster::FindAll()), *symbolList);
  SetUpChoice(&Symbol::plateId, IdsOf(master::GuildSymbolFrameMaster::FindAll()), *frameList);
  SetUpChoice(&Symbol::bgColorRGBA, {colors.begin(), colors.end()}, *colorList);
  ShowChoices();
  Run(LeaveOutMissingPictures());
  ShowPrices();
  if (!isNew) subscriptions << ObserveOwnGuild().Subscribe([this](const auto&) { ShowPrices(); });
  RunOn(buttonFormed->ObserveClick(), [this] { return Found(); });
  RunOn(buttonChange->ObserveClick(), [this] { return ChangeSymbol(); });
}

void GuildSymbolEditView::ShowPrices() {
  const uint64_t owned =
      isNew ? app::StoredContext::Instance().Get<puser::Player>()->dodo() : GuildUtils::OwnGuild()->guild().star();
  const uint32_t needed = isNew ? formedPrice : changePrice;
  price->SetText(Term(isNew ? "Guild/PriceToFound" : "Guild/PriceToChange", app::ToCommaString(needed)));
  price->SetColor(engine::ThemeColor(owned < needed ? "bad" : "text"));
}

// ---- choosing

void GuildSymbolEditView::SetUpChoice(uint32_t Symbol::* part, std::vector<uint32_t> values, ui::ScrollView& list) {
  if (values.empty()) throw engine::InvalidOperation("A guild symbol has nothing to choose from.");
  choices.push_back({part, {}, Rows(list)});
  Offer(choices.back(), std::move(values));
}

void GuildSymbolEditView::Offer(Choice& choice, std::vector<uint32_t> values) {
  uint32_t& chosen = current.*choice.part;
  if (std::ranges::count(values, chosen) == 0) chosen = values.front();
  choice.values = std::move(values);
}

Task<> GuildSymbolEditView::LeaveOutMissingPictures() {
  using assets::Option;
  co_await assets::AsyncLoadingManager::Instance().Request(
      {.dataPath = common::kGuildSymbolBundle, .option = Option::Async | Option::AllRead | Option::Optional});
  for (Choice& choice : choices) {
    const auto ids = choice.part == &Symbol::symbolId  ? IdsWithPicture(master::GuildSymbolMaster::FindAll())
                     : choice.part == &Symbol::plateId ? IdsWithPicture(master::GuildSymbolFrameMaster::FindAll())
                                                       : choice.values;
    if (!ids.empty()) Offer(choice, ids);
  }
  ShowChoices();
}

void GuildSymbolEditView::Choose(uint32_t Symbol::* part, uint32_t value) {
  current.*part = value;
  ShowChoices();
}

void GuildSymbolEditView::ShowChoices() {
  preview->Load(current);
  rowSubscriptions.Clear();
  for (Choice& choice : choices) {
    choice.rows.SetList(
        choice.values,
        [this, part = choice.part](GuildSymbolEditNodeView& view, uint32_t value) {
          Symbol symbol = current;
          symbol.*part = value;
          view.Set(symbol, value == current.*part);
        },
        [this, &choice](GuildSymbolEditNodeView& view, uint32_t) {
          rowSubscriptions << view.ObserveTapEvent().Subscribe(
              [this, &choice, &view](auto) { Choose(choice.part, choice.rows.GetPair(view)->model); });
        });
  }
}

// ---- deciding

Task<> GuildSymbolEditView::Found() {
  const std::string name(engine::Trim(inputFieldGuildName->String()));
  if (const char* const fault = FindFaultInName(name)) co_return co_await ui::Inform(Term(fault, kNameMaxLength));
  if (app::StoredContext::Instance().Get<puser::Player>()->dodo() < formedPrice)
    co_return co_await ui::Inform(Term("Guild/GuildFormedDialogErrorNotEnough"));
  if (!co_await ui::AskForPrice({.body = Term("Guild/GuildFormedDialogConfirm", name),
                                 .payment = {.currency = app::Currency::Dodo, .price = formedPrice}}))
    co_return;

  const auto penalty = co_await net::GuildMemberApi::PenaltyAsync();
  if (const auto end = WaitsUntil(*penalty))
    co_return co_await ui::Inform(Term("Guild/GuildFormedDialogErrorNotYetPassTime", end->ToString(kMoment)));
  const auto reply = co_await net::GuildApi::CreateAsync(name, current.symbolId, current.plateId, current.bgColorRGBA);
  const auto code = ApiErrorCode::Get(reply->error());
  if (code == ApiErrorCode::DuplicateGuildNameError)
    co_return co_await ui::Inform(Term("Guild/GuildFormedDialogErrorAlreadyUseName", name));
  if (code != ApiErrorCode::None) co_return co_await ui::Inform(Term("Guild/GuildFormedDialogErrorOther"));

  const auto arg = std::make_shared<GuildJoinedTopArgs>();
  arg->isFromGuildBefore = true;
  arg->isOpenSettingDialog = true;
  scene::Transition::Next("guild_joined_top", arg);
}

Task<> GuildSymbolEditView::ChangeSymbol() {
  const auto detail = GuildUtils::OwnGuild();
  const pmisc::Guild& guild = detail->guild();
  if (guild.star() < changePrice) co_return co_await ui::Inform(Term("Guild/SymbolChangeDialogErrorNotEnough"));
  if (!current.IsDifference(SymbolOf(guild)))
    co_return co_await ui::Inform(Term("Guild/SymbolChangeDialogErrorNoChange"));
  const auto lockedUntil = AppDateTime::TryParseDateTime(detail->enable_update_symbol_at());
  if (lockedUntil && AppDateTime::Now() <= *lockedUntil)
    co_return co_await ui::Inform(Term("Guild/SymbolChangeDialogErrorNotYetPassTime", lockedUntil->ToString(kMoment)));

  const auto reply = co_await net::GuildApi::UpdateSymbolAsync(current.symbolId, current.plateId, current.bgColorRGBA);
  const auto code = ApiErrorCode::Get(reply->error());
  if (code == ApiErrorCode::GuildPermissionError)
    co_return co_await ui::Inform(Term("Guild/SymbolChangeDialogErrorPermission"));
  if (code == ApiErrorCode::GuildSymbolIntervalError) {  // another leader has just changed it
    const auto latest = co_await LoadOwnGuild();
    if (const auto end = AppDateTime::TryParseDateTime(latest->enable_update_symbol_at()))
      co_return co_await ui::Inform(Term("Guild/SymbolChangeDialogErrorNotYetPassTime", end->ToString(kMoment)));
  }
  if (code != ApiErrorCode::None) co_return co_await ui::Inform(Term("Guild/SymbolChangeDialogErrorOther"));
  co_await ui::Inform(Term("Guild/SymbolChangeDialogSuccess",
                           master::MasterUtil::GetConstantValue<std::string>("guild_update_symbol_interval")));
}

}  // namespace guild
