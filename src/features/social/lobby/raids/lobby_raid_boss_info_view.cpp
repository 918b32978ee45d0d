#include "features/social/lobby/raids/lobby_raid_boss_info_view.h"

#include "app/text/number_text.h"

namespace social {

void LobbyRaidBossInfoView::SetBoss(const RaidBoss& boss) {
  raidBossName->SetText(boss.name);
  raceIcon->SetRace(boss.race, true);
  raidInfoHp->SetupSplitGauge(boss.hpSplit);
  UpdateHp(boss.hp, boss.hp);
}

void LobbyRaidBossInfoView::UpdateHp(int32_t current, int32_t max) {
  hpText->SetText(app::ToCommaString(current) + " / " + app::ToCommaString(max));
  raidInfoHp->SetRatio(max > 0 ? static_cast<float>(current) / static_cast<float>(max) : 0, true);
}

void LobbyRaidBossInfoView::SetRemainTime(const std::string& label, const std::string& time) {
  timeLimit->SetActive(!time.empty());
  timeText->SetText(label);
  remainTimeText->SetText(time);
}

void LobbyRaidBossInfoView::SetJoinNumber(std::optional<uint32_t> count) {
  joinMember->SetActive(count.has_value());
  joinNumber->SetText(std::to_string(count.value_or(0)));
}

void LobbyRaidBossInfoView::SetProgress(std::span<const guild::DungeonGuildBossStatus> bosses) {
  guildDungeonProgress->SetActive(!bosses.empty());
  for (size_t i = 0; i < bosses.size() && i < bossIcons.size(); ++i) bossIcons[i]->SetBossStatus(bosses[i]);
}

}  // namespace social
