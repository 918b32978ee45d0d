#include "features/common/icons/players/player_info_views.h"

#include "assets/resource_context.h"
#include "features/common/icons/parameter_icon.h"
#include "features/common/icons/rules/online_status.h"
#include "net/api/guild_api.h"

namespace common {

void CPView::SetValue(uint32_t value) { cpValue->SetText(engine::Format("{0:#,0}", value)); }
void GuildContributeView::SetValue(uint32_t points) { value->SetText(engine::Format("{0:#,0}", points)); }

void GuildMemberIconView::SetType(net::GuildMemberType type) {
  masterIcon->SetActive(type == net::GuildMemberType::Leader);
  subMasterIcon->SetActive(type == net::GuildMemberType::SubLeader);
}

void GuildInfoView::Setup(const std::string& name, const assets::GuildSymbolData& symbol, net::GuildMemberType type) {
  if (guildSymbol->IsNeedUpdate(symbol)) guildSymbol->Clear();  // a recycled row must not keep another guild's
  guildSymbol->Load(symbol);
  guildName->SetText(name);
  guildMemberIcon->SetType(type);
}

void OnlineStatusView::Setup(std::string_view lastLogin) { Show(OnlineStatus::GetStatus(lastLogin)); }
void OnlineStatusView::Setup(engine::DateTime lastLogin) { Show(OnlineStatus::GetStatus(lastLogin)); }

void OnlineStatusView::Show(const OnlineStatus& online) {
  icon->SetSprite(assets::ResourceContext::Instance().Icon(OnlineStatus::ToSpriteName(online.status)));
  onlineText->SetText(online.text);
}

void JobMIconView::Setup(uint32_t job, uint64_t level) {
  icon->SetSprite(assets::ResourceContext::Instance().JobIconL(job));
  lv->SetText(engine::Format("{0:#,0}", level));
}

void PassiveParameterView::Setup(character::Parameter kind, double bonus) {
  icon->SetSprite(ParameterIcon(kind));
  icon->SetEnabled(icon->Sprite() != nullptr);
  parameterName->SetText(character::Localize(kind));
  value->SetText("+" + character::FormatValue(kind, bonus));
  Object().SetActive(true);
}

void ElixirSNodeView::Setup(uint32_t elixirRank, uint32_t level) {
  rank->SetText(engine::Format("{0:#,0}", elixirRank));
  lv->SetText(engine::Format("{0:#,0}", level));
}

}  // namespace common
