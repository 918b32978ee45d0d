#include "features/guild/castle/guild_castle_view.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/guild/castle/dialogs/facility_detail_dialog.h"
#include "features/guild/castle/dialogs/facility_rush_dialog.h"
#include "features/guild/castle/dialogs/guild_castle_status_window_view.h"
#include "features/guild/hall/requests/own_guild.h"
#include "net/api/guild_api.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "ui/messages/general_message.h"
#include "ui/sounds/in_build_se.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;

constexpr double kTick = 0.2;

}  // namespace

Task<> GuildCastleView::StartAsync() {
  co_await LoadOwnGuild();
  co_await Load();
  TakeGrownFacilities();
  fightPower = character::TotalFightingPower();

  RunOn(rx::Observable<Work>(work), [](const Work& start) { return start(); });
  for (size_t i = 0; i < kFacilityCount; ++i) {
    subscriptions << facilities[i]->ObserveButtonTap().Subscribe(
        [this, i](auto) { work.OnNext([this, i] { return OpenFacility(FacilityAt(i)); }); });
    subscriptions << facilities[i]->ObserveCollectTap().Subscribe(
        [this](auto) { work.OnNext([this] { return CollectSkillPoints(); }); });
  }
  subscriptions << FollowOwnGuild([this] { return Reload(net::RequestOption::InBackground); });
  subscriptions << buttonFacilityEffectDetails->ObserveClick().Subscribe([this](auto) {
    subscriptions << GuildCastleStatusWindowView::Open(castle);
  }) << rx::Interval(kTick).Subscribe([this](auto) { Refresh(); });
  // Not one of the player's actions, which must not wait for a slow reply.
  RunOn(rx::Interval(kTick).Where([this](auto) { return HasGrownFacility(); }),
        [this] { return Reload(net::RequestOption::InBackground); });
}

void GuildCastleView::Refresh() {
  const pmisc::Guild& guild = castle->Guild();
  textCastleLv->SetText(Term("Guild/Level", castle->GetFacilityLv(proto::GuildFacilityType::Obelisk)));
  textGuildLv->SetText(Term("Guild/Level", castle->GetGuildLv()));
  materialWood->SetQuantity(guild.wood());
  materialStone->SetQuantity(guild.stone());
  materialMetal->SetQuantity(guild.iron());
  materialCrystal->SetQuantity(guild.crystal());
  materialTicket->SetQuantity(guild.facility_item_count());
  materialDodo->SetQuantity(guild.dodo());
  for (size_t i = 0; i < kFacilityCount; ++i) facilities[i]->Show(*castle, FacilityAt(i));
}

bool GuildCastleView::HasGrownFacility() const {
  for (size_t i = 0; i < kFacilityCount; ++i)
    if (castle->GetFacilityLv(FacilityAt(i)) > levels[i]) return true;
  return false;
}

std::vector<size_t> GuildCastleView::TakeGrownFacilities() {
  std::vector<size_t> grown;
  for (size_t i = 0; i < kFacilityCount; ++i) {
    const uint32_t level = castle->GetFacilityLv(FacilityAt(i));
    if (level > std::exchange(levels[i], level)) grown.push_back(i);
  }
  return grown;
}

Task<> GuildCastleView::Load(net::RequestOption option) {
  castle->SetFacilityList(*co_await net::GuildFacilityApi::ListAsync(/*isAllowNoMember=*/false).With(option));
  Refresh();
}

Task<> GuildCastleView::Reload(net::RequestOption option) {
  // Called before the request, or a refused one would be repeated at once.
  auto grown = TakeGrownFacilities();
  co_await Load(option);
  for (const size_t place : TakeGrownFacilities()) grown.push_back(place);
  if (grown.empty()) co_return;
  std::vector<Task<>> effects;
  for (const size_t place : grown) effects.push_back(facilities[place]->PlayLevelUp());
  co_await engine::WhenAll(std::move(effects));
  const uint32_t before = std::exchange(fightPower, character::TotalFightingPower());
  ui::GeneralMessage::Instance().ChangeFightingPower(static_cast<int>(before), static_cast<int>(fightPower));
}

Task<> GuildCastleView::OpenFacility(Facility facility) {
  auto result = co_await GuildCastleFacilityDetailDialogView::Ask(castle, facility);
  if (result == FacilityResult::Rush)
    result = co_await GuildCastleFacilityLvUpShortcutDialogView::Ask(castle, facility);
  if (result == FacilityResult::Changed) co_await Reload();
}

Task<> GuildCastleView::CollectSkillPoints() {
  ui::Play(ui::InBuildSe::SkillPoints);
  const uint32_t points = castle->GetTraining().points;
  const auto reply = co_await net::GuildFacilityApi::TrainingCompleteAsync();
  castle->SetMemberInfo(reply->guild_member());
  Refresh();
  ui::GeneralMessage::Instance().Post(Term("Guild/SkillPointsReceived", points));
}

}  // namespace guild
