// Where widgets stand when no layout says it.

#pragma once

namespace engine {

class SceneObject;

// Shares the room of `root` among what it holds, in rows or columns, and so on inside these: every screen can be seen
// and touched. What has a place keeps it.
void PlaceByDefault(SceneObject& root);

}  // namespace engine
