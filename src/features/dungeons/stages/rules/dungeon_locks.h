// The locks of a content, its areas and their stages, as dungeon screens build them.

#pragma once

#include "features/common/unlocks/rules/lock_by_contents.h"
#include "master/master_data.h"

namespace dungeons {

using common::AreaLockPtr;
using common::LockPtr;

// Returns the area's lock, with one for each of its stages that is in period.
AreaLockPtr MakeAreaLock(const pmaster::Contents& contents, const pmaster::Area& area);

std::shared_ptr<common::LockByContents> MakeContentsLock(const pmaster::Contents& contents,
                                                         master::Rows<pmaster::Area> areas);
// Includes a lock for each of the content's areas that is in its period.
std::shared_ptr<common::LockByContents> MakeContentsLock(const pmaster::Contents& contents);

}  // namespace dungeons
