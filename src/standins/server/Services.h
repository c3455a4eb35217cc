#pragma once

namespace StandIns {

class Server;

/// Gives a server every back end that the game uses.
void AddServices(Server& server);

} // namespace StandIns
