// What the screens of all modes do alike.

#pragma once

#include "features/dungeons/menu/area_detail/dungeon_area_detail_view.h"
#include "features/dungeons/stages/rules/dungeon_content.h"
#include "scene/args/dungeon_args.h"

namespace dungeons {

// The scene's argument, kept in the history. Without one it names the content of that type that is open now.
std::shared_ptr<scene::DungeonSceneParameter> DungeonArgOf(scene::Scene& scene, DungeonType type);

void PlayMusicOf(const DungeonContent& content);

// For as long as the scene: remembers the selected area and stage in `arg` and on the device, enters battles, goes on
// with a run of repeat battles, and shows what skips gave. Select the first area before.
void PlayStagesOf(DungeonAreaDetailView& view, scene::Scene& scene,
                  const std::shared_ptr<scene::DungeonSceneParameter>& arg);

}  // namespace dungeons
