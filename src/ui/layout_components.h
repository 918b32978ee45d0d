// The classes that the layouts of this room name by "@type".

#pragma once

namespace ui {

// When the client starts; resident views do it by themselves.
void RegisterLayoutComponents();

}  // namespace ui
