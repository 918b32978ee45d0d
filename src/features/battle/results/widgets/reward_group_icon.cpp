#include "features/battle/results/widgets/reward_group_icon.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "ui/sounds/in_build_se.h"

namespace battle {
namespace {

using common::RewardFlagType;

constexpr struct RewardFlagLook {
  RewardFlagType type;
  const char* term;
  const char* color;
} kRewardFlagLooks[] = {
    {RewardFlagType::Entry, "BattleResult/FlagEntry", "control"},
    {RewardFlagType::Summon, "BattleResult/FlagSummon", "rarityHr"},
    {RewardFlagType::Help, "BattleResult/FlagHelp", "buff"},
    {RewardFlagType::Clear, "BattleResult/FlagClear", "control"},
    {RewardFlagType::Rank, "BattleResult/FlagRank", "rarityHr"},
    {RewardFlagType::Drop, "BattleResult/FlagDrop", "buff"},
    {RewardFlagType::PersonalEntry, "BattleResult/FlagEntry", "control"},
    {RewardFlagType::FirstClear, "BattleResult/FlagFirstClear", "accent"},
    {RewardFlagType::PersonalAbsent, "BattleResult/FlagAbsent", "control"},
    {RewardFlagType::Ranking, "BattleResult/FlagRanking", "rarityHr"},
    {RewardFlagType::Weekly, "BattleResult/FlagWeekly", "accent"},
    {RewardFlagType::Assist, "BattleResult/FlagAssist", "buff"},
    {RewardFlagType::Sweep, "BattleResult/FlagSweep", "control"},
};

}  // namespace

void RewardFlag::Setup(RewardFlagType type) {
  const auto* const look = std::ranges::find(kRewardFlagLooks, type, &RewardFlagLook::type);
  Object().SetActive(look != std::end(kRewardFlagLooks));
  if (look == std::end(kRewardFlagLooks)) return;
  label->SetText(app::Term(look->term));
  SetColor(engine::ThemeColor(look->color));
}

void RewardGroupIcon::Setup(RewardFlagType rewardType, const std::optional<common::Bonus>& reward, bool isClear,
                            bool isEvent) {
  rewardFlag->Setup(rewardType);
  eventFrame->SetActive(isEvent);
  clearBatch->SetActive(isClear);
  rewardIcon->Active(reward.has_value());
  if (!reward) return;
  rewardIcon->SetBonus(*reward);
  rewardIcon->OpenDetailsOnTap();
}

void RewardGroupIcon::Conceal() { icon->SetActive(false); }

void RewardGroupIcon::Reveal() {
  icon->SetActive(true);
  flash->Restart();
  ui::Play(ui::InBuildSe::RewardAppear);
}

}  // namespace battle
