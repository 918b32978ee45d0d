// The classes of this module that layouts name by "@type".

#pragma once

namespace ui {

// When the client starts; resident views do it by themselves.
void RegisterLayoutComponents();

}  // namespace ui
