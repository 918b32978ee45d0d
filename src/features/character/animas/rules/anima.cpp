/*
 * Builds the tree of anima categories, areas and animas from the master data and answers how far
 * each has come. FindAnimaCategories leaves out whatever lacks the rows it needs, so the
 * constructor and the level table can rely on them. Quantities, received rewards and the clock are
 * read again at each question, and areas and categories add up the answers of what they hold.
 * Progress is kept as whole tokens until it is shown, so sums and thresholds aren't rounded.
 */
#include "features/character/animas/rules/anima.h"

#include <algorithm>

#include "app/asset_names/resource_prefix.h"
#include "app/clock/app_date_time.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/unlocks/rules/monster_repository.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/presentation.h"
#include "pmaster/anima.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_data.pb.h"

namespace character {
namespace {

// Adds tokens, not percentages, so large animas weigh more: 5 of 10 and 0 of 90 make 5 of 100,
// which is 5% and not 25%.
AnimaProgress Add(const AnimaProgress& a, const AnimaProgress& b) {
  return {a.progress + b.progress, a.requirement + b.requirement};
}

std::vector<Anima> FindAnimas(uint32_t areaId) {
  std::vector<Anima> animas;
  for (const auto* page : master::AnimaPageMaster::FindAllByAnimaAreaId(areaId)) {
    // AnimaLevelTable::GetLevel steps back from the first level above, which needs at least one
    // level. Such pages are dropped without a log entry.
    if (master::MasterCache::GetAnimaPageLevels(page->id()).empty()) continue;
    if (master::Find<pmaster::Item>(page->item_id()))
      animas.emplace_back(*page);
    else
      engine::LogWarning(engine::Format("Item `{0}` is not found. (animaId: {1})", page->item_id(), page->id()));
  }
  // Stable, so pages of equal order stay as the master data lists them.
  std::ranges::stable_sort(animas, {}, &Anima::Order);
  return animas;
}

// Gives the first reward of each step's group. A step without one gets no entry, so an index here
// isn't an index into kAnimaAreaRewardSteps; each entry points to its step instead.
std::vector<AnimaAreaReward> FindRewards(const pmaster::AnimaArea& area) {
  std::vector<AnimaAreaReward> rewards;
  for (const AnimaAreaRewardStep& step : kAnimaAreaRewardSteps) {
    // An area_reward of 0 turns off all steps, whatever groups the area names.
    const uint32_t groupId = area.area_reward() == 0 ? 0 : (area.*step.rewardGroupId)();
    const auto group = groupId == 0 ? nullptr : common::RewardRepositoryByMaster::FindGroupById(groupId);
    if (group && !group->empty()) rewards.push_back({&step, group->front()});
  }
  return rewards;
}

}  // namespace

// ---- progress

float AnimaProgress::ToFloat() const {
  return requirement == 0 ? 0 : std::min(static_cast<float>(progress) / static_cast<float>(requirement), 1.f);
}

std::string AnimaProgress::ToPercentageString() const {
  // Whole division cuts the rest: 199 of 200 gives 19900 / 200 = 99. No requirement counts as 0%.
  return std::to_string(requirement == 0 ? 0 : progress * 100 / requirement) + "%";
}

// ---- one anima

Anima::Anima(const pmaster::AnimaPage& page)
    : page(&page), token(items::MasterItemRepository::Find(page.item_id())), levels(page.id()) {
  // Without a date the period stays unlimited. Here page is the parameter, which hides the member
  // pointer of that name.
  if (!page.open_date().empty()) period = app::Period::Since(app::AppDateTime::ParseDateTime(page.open_date()));
  const auto monster = common::MonsterRepositoryByMaster::Find(page.monster_id());
  // An anima takes name, picture and rarity from its monster, unless it is of the item type or the
  // monster isn't found; then all three come from the token, so they match each other.
  if (monster && page.type() != proto::AnimaPageType::Item) {
    name = monster->Name();
    picture = monster->AnimaThumbnailAssetPath();
    rarity = monster->Rarity();
  } else {
    name = token->name;
    // Keeps the last five digits of the token's id, such as 34567 of 1234567, to fit the five
    // places of the format.
    picture = engine::Format("{0}{1:00000}", int(app::ResourcePrefix::BannerAnima), token->id % 100000);
    rarity = token->rarityType;
  }
}

uint32_t Anima::Id() const { return page->id(); }
uint32_t Anima::Order() const { return page->ordinary(); }

master::RowPtr<pmaster::Stage> Anima::RelatedStage() const { return master::Find<pmaster::Stage>(page->stage_id()); }
master::RowPtr<pmaster::Stage> Anima::TriggerQuestStage() const {
  return master::Find<pmaster::Stage>(page->trigger_quest_stage_id());
}

uint32_t Anima::PutTokenQuantity() const {
  const auto record = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredAnima>(), page->id());
  // Nothing put yet means no record. The cap keeps a surplus out of the sums: 130 put where 100
  // are needed count as 100 and can't make up for another anima of the area.
  return record ? std::min(record->put(), levels.GetTotalRequiredToken()) : 0;
}

uint32_t Anima::OwnedTokenQuantity() const {
  return static_cast<uint32_t>(
      app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, token->id));
}

bool Anima::IsOpened() const { return period.Contains(app::AppDateTime::Now()); }

// ---- areas

const std::array<AnimaAreaRewardStep, 5> kAnimaAreaRewardSteps = {{
    {20, 1 << 0, &pmaster::AnimaArea::reward_group_id_20},
    {40, 1 << 1, &pmaster::AnimaArea::reward_group_id_40},
    {60, 1 << 2, &pmaster::AnimaArea::reward_group_id_60},
    {80, 1 << 3, &pmaster::AnimaArea::reward_group_id_80},
    {100, 1 << 4, &pmaster::AnimaArea::reward_group_id_100},
}};

bool AnimaAreaRewardStep::IsAchieved(const AnimaProgress& progress) const {
  // Compares by multiplying, so nothing is rounded. For the step at 60 with 7 tokens needed, 4
  // give 400 < 420 and 5 give 500 >= 420. Without the check for 0, an area that needs nothing
  // would reach every step.
  return progress.requirement != 0 && progress.progress * 100 >= progress.requirement * key;
}

AnimaProgress AnimaArea::Progress() const {
  AnimaProgress sum;
  for (const Anima& anima : animas) sum = Add(sum, {anima.PutTokenQuantity(), anima.Levels().GetTotalRequiredToken()});
  return sum;
}

AnimaRewardState AnimaArea::RewardState(const AnimaAreaRewardStep& step) const {
  const auto record = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredAnimaArea>(), id);
  // Each step has its own bit: an acquired value of 5 is 1 + 4, so the steps at 20 and 60 are
  // received. No record means none is.
  return {step.IsAchieved(Progress()), record && (record->acquired() & step.acquiredBit) != 0};
}

bool AnimaArea::IsOpened() const { return std::ranges::any_of(animas, &Anima::IsOpened); }
bool AnimaArea::CanPut() const { return std::ranges::any_of(animas, &Anima::CanPut); }

bool AnimaArea::HasBadge() const {
  // Goes through the area's rewards and not through all steps, so a reached step without a reward
  // raises no badge.
  return CanPut() || std::ranges::any_of(rewards, [this](const AnimaAreaReward& reward) {
           return RewardState(*reward.step).CanReceive();
         });
}

// ---- categories

AnimaProgress AnimaCategory::Progress() const {
  AnimaProgress sum;
  for (const AnimaArea& area : areas) sum = Add(sum, area.Progress());
  return sum;
}

bool AnimaCategory::IsOpened() const { return std::ranges::any_of(areas, &AnimaArea::IsOpened); }
bool AnimaCategory::HasBadge() const { return std::ranges::any_of(areas, &AnimaArea::HasBadge); }
bool AnimaCategory::HasRewards() const {
  return !std::ranges::all_of(areas, [](const AnimaArea& area) { return area.rewards.empty(); });
}

std::vector<AnimaCategory> FindAnimaCategories() {
  std::vector<AnimaCategory> categories;
  for (const auto* row : master::MasterRepository::Data().GetOrEmpty<pmaster::AnimaCategory>()) {
    AnimaCategory category{row->id(), row->text_name() == 0 ? "" : master::MasterUtil::GetText(row->text_name()), {}};
    for (const auto* area : master::AnimaAreaMaster::GetAll()) {
      // Areas are matched by their category's id, and keep the order of the master data within it.
      if (area->anima_category_id() != row->id()) continue;
      auto animas = FindAnimas(area->id());
      // An area without usable animas is skipped, which keeps the promise that animas is never
      // empty. A category left without areas is logged below and skipped as well.
      if (!animas.empty())
        category.areas.push_back(
            {area->id(), master::MasterUtil::GetText(area->text_name()), std::move(animas), FindRewards(*area)});
    }
    if (category.areas.empty())
      engine::LogWarning(engine::Format("No area is found. (category: {0})", row->id()));
    else
      categories.push_back(std::move(category));
  }
  return categories;
}

}  // namespace character
