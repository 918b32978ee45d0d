// Connects the war server with the battles that a war starts, and with the players' records: who may fight and
// surrender, who pays for a respawn, and what a war changes.

#pragma once

namespace world {

class Battles;
class Database;
class WarHost;

// Call it once, before the first step. The functions that it sets refer to all three.
void ConnectWar(WarHost& wars, Battles& battles, Database& database);

}  // namespace world
