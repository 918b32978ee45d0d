#pragma once

namespace economy {

// Registers this area's scenes and the classes that its layouts name. Once, before the first scene.
void Register();

}  // namespace economy
