#include "features/dungeons/menu/rules/dungeon_section.h"

#include "features/common/unlocks/rules/content_lock.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "schema/each_row.h"

namespace dungeons {

std::vector<ContentPtr> DungeonTopFinder::Find() {
  auto rows = master::ContentsMaster::FindAllInPeriod();
  std::erase_if(rows, [](const pmaster::Contents* row) {
    const auto* kind = FindDungeonType(TypeOf(*row));
    return !kind || kind->section == client::ContentType::Default;
  });
  auto contents = schema::MakeEach(
      rows, [](const pmaster::Contents* row) -> ContentPtr { return std::make_shared<DungeonContent>(*row); });
  std::ranges::stable_sort(contents, std::greater(), [](const ContentPtr& content) {
    const auto event = content->Event();
    return std::tuple(event.IsInEventArea(), event.IsInEventMonster(), content->Master().display_priority());
  });
  return contents;
}

std::vector<ContentPtr> FilterBySection(const std::vector<ContentPtr>& contents, DungeonSection section) {
  auto filtered = contents;
  std::erase_if(filtered, [section](const ContentPtr& content) { return content->Section() != section; });
  return filtered;
}

SectionMarks SectionMarks::Of(DungeonSection section, const std::vector<ContentPtr>& contents) {
  if (common::ContentLock::IsLock(section)) return {.isLocked = true};
  SectionMarks marks;
  for (const auto& content : FilterBySection(contents, section)) {
    if (!content->Lock()->AreConditionsMet()) continue;
    const auto event = content->Event();
    marks.hasBadge |= content->IsShowBadge();
    marks.isInEvent |= event.IsInEventMonster() || event.IsInEventArea() || event.IsInEventExtra();
    marks.isBoosted |= content->Boost().IsBoost();
  }
  return marks;
}

}  // namespace dungeons
