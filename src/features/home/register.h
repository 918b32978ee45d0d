#pragma once

namespace home {

// Registers this area's scenes and the classes that its layouts name. Once, before the first scene.
void Register();

}  // namespace home
