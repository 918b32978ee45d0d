/*
 * Builds the shared EntryServices on the first call and keeps it for later ones.
 */
#include "ui/title/entry_services.h"

namespace ui {

EntryServices& EntryServices::Current() {
  static EntryServices services;
  return services;
}

}  // namespace ui
