// Players who have entered a party only for a raid, by "Start" on its page or to answer a call for help, leave the
// party together with its lobby: it would close most other battles to them. PlayerProperty::IsForRaid marks them.

#pragma once

namespace social::party {

// Leaves such a party if the player has gone elsewhere. GrpcManager calls it on each screen.
void LeaveRaidPartyElsewhere();

}  // namespace social::party
