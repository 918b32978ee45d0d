/*
 * Shows the shared guild missions, either all or only those that nobody has accepted. The choice
 * is kept in the save data. Both the filter button and new missions lead to ResetScrollList, which
 * filters a copy so that sharedList stays whole.
 */
#include "features/goals/missions/screen/guild_shared_mission_dialog.h"

#include "app/save_data/save_data.h"
#include "engine/scene/scene_object.h"

namespace goals {
namespace {

constexpr auto kFreeOnlyKey = app::SaveDataKey::MissionGuildSharedListFilter;

bool ShowsFreeOnly() { return app::SaveData::Instance().GetData(kFreeOnlyKey, false); }

}  // namespace

void GuildSharedMissionDialogView::Created() {
  InformationDialogView::Created();
  subscriptions << availableFilterButton->ObserveClick().Subscribe([this](auto) {
    app::SaveData::Instance().SetData(kFreeOnlyKey, !ShowsFreeOnly());
    ResetScrollList(false);
  });
}

void GuildSharedMissionDialogView::SetMissions(MissionList all) {
  sharedList = std::move(all);
  ResetScrollList(true);
}

void GuildSharedMissionDialogView::ResetScrollList(bool isForced) {
  availableFilterCheckObj->SetActive(ShowsFreeOnly());
  MissionList shown = sharedList;
  if (ShowsFreeOnly()) std::erase_if(shown, [](const auto& each) { return each->GetStatus() != MissionStatus::Init; });
  // The filter only removes missions, so after a tap an equal count means an equal list, and the
  // scroll list can stay as it is. A forced call resets it anyway, because the missions themselves
  // may be new.
  const bool hasChanged = std::exchange(lastListCount, shown.size()) != shown.size();
  if (isForced || hasChanged) missionScrollList->ResetMissionList(std::move(shown));
}

}  // namespace goals
